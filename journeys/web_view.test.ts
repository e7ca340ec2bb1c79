/*
 * Plays push messages that name a web page and checks where that page ends up: in the app's web
 * view or handed to the phone. Tests go through openPage first, so what they block or answer
 * themselves must be set up before it. What is inside the opened page is looked up through
 * webPage(page), what the app draws around it through page, and what went to other apps in the
 * phone's launcher.opened list.
 */
import type { Page } from "@playwright/test";
import { type App, expect, test, webPage } from "./app.ts";

/** Opens a page from the web as a push message does that names it. */
async function openPage(app: App, page: Page, address: string): Promise<void> {
  await app.rememberGuest();
  await app.open();
  // Waits for the app to be up before the message is delivered.
  await expect(page.getByRole("navigation", { name: "Main" })).toBeVisible();
  await page.evaluate((openURL) => {
    const { push } = (window as any).phone;
    push.deliver({ title: "Offer", body: "", data: { event_type: "ExternalProject", openURL } });
  }, address);
  // The notification has to be shown before there is one to tap.
  await expect.poll(() => page.evaluate(() => (window as any).phone.notifications.shown.length)).toBe(1);
  await page.evaluate(() => (window as any).phone.notifications.tap());
}

test("a campaign page shows its messages in the app; calls and videos leave it where it is", async ({ app, page }) => {
  await openPage(app, page, `${app.url}/pages/campaign`);
  const web = webPage(page);
  await web.getByLabel("Your name").fill("Nusrat Jahan");
  await web.getByLabel("Mobile number").fill("01712345678");
  await web.getByRole("button", { name: "Call me back" }).click();
  await expect(page.getByRole("alert")).toHaveText("Thank you. We call you back today.");

  await web.getByRole("link", { name: "Call 17347" }).click();
  await web.getByRole("link", { name: "See how we clean" }).click();
  const opened = () => page.evaluate(() => (window as any).phone.launcher.opened);
  // The list keeps both taps in order, so the call must come before the video.
  await expect.poll(opened).toEqual(["tel:17347", "https://www.youtube.com/watch?v=spring"]);
  await expect(web.getByRole("heading", { name: "Spring cleaning, 20% off" })).toBeVisible();

  // An ordinary link, unlike those two, is followed inside the web view.
  await web.getByRole("link", { name: "Terms of this offer" }).click();
  await expect(web.getByRole("heading", { name: "Terms of this offer" })).toBeVisible();
});

test("a page opens other apps only when it is tapped, and never with what is on the phone", async ({ app, page }) => {
  await openPage(app, page, `${app.url}/pages/campaign`);
  const web = webPage(page);
  const call = web.getByRole("link", { name: "Call 17347" });
  await call.evaluate((link: HTMLAnchorElement) => {
    // A click made by script, not by a tap: it must open nothing, though the same link works when
    // tapped below.
    link.click();
    link.insertAdjacentHTML("afterend", "<a href='content://contacts/people/1'>Somebody</a>");
  });
  await web.getByRole("link", { name: "Somebody" }).click();
  await call.click();
  // Three clicks, one entry: neither the scripted click nor the content: link may add to the list.
  await expect.poll(() => page.evaluate(() => (window as any).phone.launcher.opened)).toEqual(["tel:17347"]);
});

test("a page without encryption opens outside the app", async ({ app, page }) => {
  // Answers on the whole browser context, so the made-up host needs no network.
  await page.context().route("http://shop.example/**", (route) => route.fulfill({ body: "A shop" }));
  await openPage(app, page, "http://shop.example/eid");
  await expect.poll(() => page.evaluate(() => (window as any).phone.launcher.opened)).toEqual(["http://shop.example/eid"]);
  await expect(page.getByRole("navigation", { name: "Main" })).toBeVisible();
});

test("a field of the campaign page comes out from under the keyboard", async ({ app, page }) => {
  await openPage(app, page, `${app.url}/pages/campaign`);
  // A picture that comes later moves the field.
  await expect(webPage(page).locator("img")).toHaveJSProperty("complete", true);
  // What the keyboard leaves of the screen.
  await page.setViewportSize({ width: 375, height: 420 });
  const note = webPage(page).getByLabel("Anything we should know?");
  // Focusing alone would let the browser scroll; with preventScroll something else has to bring
  // the field into view.
  await note.evaluate((field) => field.focus({ preventScroll: true }));
  await expect(note).toBeInViewport({ ratio: 1 });
});

test("a page that can't be reached can be tried again", async ({ app, page }) => {
  // Only the first load is aborted, so the second one, after "Try Again", gets through.
  await page.route("**/pages/campaign", (route) => route.abort(), { times: 1 });
  await openPage(app, page, `${app.url}/pages/campaign`);
  await expect(page.getByRole("heading", { name: "This couldn’t be loaded" })).toBeVisible();
  await page.getByRole("button", { name: "Try Again" }).click();
  await expect(webPage(page).getByRole("heading", { name: "Spring cleaning, 20% off" })).toBeVisible();
});
