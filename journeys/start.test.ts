/*
 * Opens the app in different starting states and checks which screen it reaches: welcome,
 * location, home, an error, or an update that blocks the way. What the app should find is mostly
 * prepared before app.open, because the start itself reads the remembered values and asks for the
 * version. The later tests go on into the shell, to the back presses that close the app and to a
 * link that replaces one shell by another. Results are read from the page, from the list of
 * requests and from the phone object on the page's global scope.
 */
import { tanvir } from "local_services/seed/people.ts";
import { expect, gulshan, test } from "./app.ts";

/**
 * The values are all strings, even the flag and the id. The place is left out, so a test that
 * needs one adds location_data itself.
 */
const signedIn = {
  is_logged_in: "true",
  jwt: "none",
  remember: "r1",
  user_id: "1234",
  user_name: "Rahim",
  phone: "+8801711000000",
};

test.describe("the splash leads to", () => {
  test("the welcome screen for a newcomer", async ({ app, page }) => {
    await app.open();
    await expect(page.getByRole("button", { name: "Continue with Phone" })).toBeVisible();
    // Before the launcher exists this yields undefined, which differs from the empty list, so the
    // poll goes on. It passes only with a launcher that has opened nothing.
    await expect.poll(() => page.evaluate(() => (globalThis as any).phone.launcher?.opened)).toEqual([]);
    const [asked] = await app.requests("/v1/versions");
    expect(asked?.query).toEqual({ app: "customer_app_android", version: "100" });
    // With no request at all this would pass too; the query check above has already ruled that
    // out.
    expect(asked?.headers["content-type"]).toBeUndefined();
  });

  test("the location screen for a guest without a place", async ({ app, page }) => {
    await app.remember({ is_guest_logged_in: "true" });
    await app.open();
    await expect(page.getByRole("button", { name: /my current location/i })).toBeVisible();
  });

  test("the home for a customer with a place", async ({ app, page }) => {
    await app.remember({ ...signedIn, location_data: gulshan });
    await app.open();
    await expect(page.getByRole("navigation", { name: "Main" }).getByText("Home")).toBeVisible();
  });
});

test("the home is seen from its first frame on", async ({ app, page }) => {
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await app.rememberGuest();
  // Under a fade everything is there and nothing can be seen: looking for a text wouldn't notice.
  await page.addInitScript(() => {
    // An init script runs before the page's own scripts, so the observer is there when the
    // navigation is inserted. It stops at the first sighting and judges once, in the next
    // animation frame, so a home that fades in later can't turn "unseen" into "seen".
    new MutationObserver((_, watcher) => {
      const home = document.querySelector("nav[aria-label=Main]");
      if (!home) return;
      watcher.disconnect();
      const look = () => (document.title = home.checkVisibility({ opacityProperty: true }) ? "seen" : "unseen");
      requestAnimationFrame(look);
    }).observe(document, { childList: true, subtree: true });
  });
  await app.open();
  // The pattern matches "unseen" as well, so this only waits for a verdict. The exact title on the
  // next line decides which one it was.
  await expect(page).toHaveTitle(/seen/);
  await expect(page).toHaveTitle("seen");
});

test("a failed version check can be tried again", async ({ app, page }) => {
  // The retry below has to succeed, so this fault must be used up by the first check.
  await app.fault({ path: "/v1/versions", status: 500 });
  await app.open();
  await expect(page.getByText("This couldn’t be loaded")).toBeVisible();
  await page.getByRole("button", { name: "Try Again" }).click();
  await expect(page.getByRole("button", { name: "Continue with Phone" })).toBeVisible();
});

test("an app that starts offline comes up once there is a network", async ({ app, page }) => {
  await app.open();
  await expect(page.getByRole("button", { name: "Continue with Phone" })).toBeVisible();
  // An init script takes effect only from the next load, hence the reload. The connect function
  // flips the value without firing an online event, and the test then presses Try Again.
  await page.addInitScript(() => {
    let online = false;
    Object.defineProperty(navigator, "onLine", { get: () => online });
    Object.assign(globalThis, { connect: () => (online = true) });
  });
  await page.reload();
  await expect(page.getByText("Oops! No Network!")).toBeVisible();
  await page.evaluate(() => (globalThis as unknown as { connect(): void }).connect());
  await page.getByRole("button", { name: "Try Again" }).click();
  await expect(page.getByRole("button", { name: "Continue with Phone" })).toBeVisible();
});

test("a mandatory update leaves no way round it", async ({ app, page }) => {
  await app.fault({
    path: "/v1/versions",
    body: { code: 200, data: { title: "A safer app", body: "Please update.", has_update: 1, is_critical: 1 } },
  });
  await app.open();
  const notice = page.getByRole("dialog");
  await expect(notice.getByText("A safer app")).toBeVisible();
  // A list demands exactly these buttons, so a second one for closing or postponing would fail
  // here.
  await expect(notice.getByRole("button")).toHaveText(["Update Now"]);
  await notice.getByRole("button", { name: "Update Now" }).click();
  await expect(page.getByText("The app is closed")).toBeVisible();
  expect(await page.evaluate(() => (globalThis as any).phone.launcher.opened)).toHaveLength(1);
});

test("leaving the shell takes two presses within two seconds", async ({ app, page }) => {
  await page.clock.install();
  await app.rememberGuest();
  await app.open();
  await expect(page.getByRole("navigation", { name: "Main" })).toBeVisible();
  const hint = page.getByText("Press again to exit the program");
  // One press ends a wait.
  await app.fault({ path: "/v1/carts", method: "GET", fail: "hang", times: 9 });
  // While the cart's answer hangs, the first back is spent on that wait. It must not count towards
  // leaving, so the hint stays hidden.
  await page.getByRole("button", { name: "Cart" }).click();
  await app.back();
  await page.getByRole("button", { name: "Menu" }).click();
  await expect(hint).toBeHidden();
  await app.back();
  await expect(hint).toBeVisible();
  // 2500 ms is past the two seconds. The next back therefore counts as a first press and shows the
  // hint again, and only the one right after it closes the app.
  await page.clock.runFor(2500);
  await expect(hint).toBeHidden();
  await app.back();
  await expect(hint).toBeVisible();
  await app.back();
  await expect(page.getByText("The app is closed")).toBeVisible();
});

test("the cart is still there when a fresh shell takes the place of the old one", async ({ app, page }) => {
  // With its transition the old shell goes only after the new one has read the cart.
  await page.emulateMedia({ reducedMotion: "no-preference" });
  await app.rememberCustomer(tanvir);
  await app.fillCart({ customer_id: tanvir.id });
  await app.open();
  const cart = page.getByRole("navigation", { name: "Main" }).getByRole("button", { name: "Cart" });
  await expect(cart).toHaveText(/1/);
  await page.evaluate(() => (globalThis as any).phone.openLink("https://www.zelvo.example/dl/offers"));
  await expect(page.getByRole("heading", { name: "Offers For You" })).toBeVisible();
  const readings = async () => (await app.requests("/v1/carts", "GET")).length;
  // Counted before going back, so that the poll proves a new reading and isn't satisfied by those
  // made at the start.
  const before = await readings();
  await app.back();
  await expect.poll(readings).toBeGreaterThan(before);
  // One navigation means that the old shell has gone, so the count read next belongs to the fresh
  // one.
  await expect(page.getByRole("navigation")).toHaveCount(1);
  await expect(cart).toHaveText(/1/);
});
