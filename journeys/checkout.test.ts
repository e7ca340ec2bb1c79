/*
 * Takes a filled cart through prices, promotions, slots and sign-in to the payment, and checks at
 * each stop that nothing else is ordered than what is shown. A test fills the cart on the server
 * first, then opens the app as the customer and changes something behind its back: a price, a
 * clock, a connection, the cart itself. The screen is then compared with what the cart service
 * holds. Two deep cleanings and a gas stove are the usual load, so the same sums come up again and
 * again.
 */
import type { Page, Route } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, deepClean, expect, field, gasStove, heading, type Line, placeOf, says, tab, test } from "./app.ts";

/**
 * Finds any named section, not only a category: Promo and Payment summary are looked up with it as
 * well.
 */
const category = (page: Page, name: string) => page.getByRole("region", { name });
/**
 * Just the amount; the group around it can say more, such as that a price is still to come.
 */
const total = (page: Page) => page.getByRole("group", { name: "Total" }).getByRole("strong");
/**
 * Mostly counted: 0 means that the customer was held back, 1 that a double tap opened no second
 * payment.
 */
const payment = (page: Page) => page.locator('[data-entry="OrderPaymentView"]');

/**
 * A date in Dhaka as YYYY-MM-DD, the form that en-CA gives, ready to be joined with a time. At
 * 20:00 UTC on 1 May it is 02:00 on the 2nd there, so day(1) is the 3rd.
 */
const day = (fromToday: number) =>
  new Intl.DateTimeFormat("en-CA", { timeZone: "Asia/Dhaka" }).format(Date.now() + fromToday * 86_400_000);

/** Nusrat comes back to the cart she filled earlier, with a slot tomorrow at nine. */
async function openCart(app: App, page: Page, ...items: Line[]): Promise<void> {
  // Cart and customer have to be there before the app opens, or it would start without them.
  await app.fillCart({ customer_id: nusrat.id }, ...items);
  await app.rememberCustomer(nusrat);
  // Home would ask her to rate her last order.
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  await app.open();
  await page.getByRole("navigation", { name: "Main" }).getByRole("button", { name: "Cart" }).click();
  // Counts lines, not units: two deep cleanings and a gas stove make 2.
  await expect(heading(page, `My cart (${items.length})`)).toBeVisible();
}

/** Puts two deep cleanings into the cart and looks at it. */
async function chooseDeepClean(app: App, page: Page): Promise<void> {
  await app.open({ link: "https://zelvo.example/sub-category/7" });
  const card = page.getByRole("article", { name: "Deep Clean", exact: true });
  await card.getByRole("button", { name: "ADD" }).click();
  // Takes the time that is chosen beforehand.
  await button(page, "Continue").click();
  await card.getByRole("button", { name: "Increase" }).click();
  await button(page, /^View cart/).click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
}

/** What the cart service would order now. */
async function ordered(app: App): Promise<string[]> {
  // Asks the server directly, past the app, so that the tests see what was saved and not just what
  // is shown.
  const reply = await fetch(`${app.url}/cart/api/v1/carts/?customer_id=${nusrat.id}&status=created`);
  const [cart] = (await reply.json()) as { cart_items: (Line & { status: string })[] }[];
  // There may be no such cart at all, which counts as nothing ordered. A deselected line stays in
  // the cart but no longer has this status.
  const items = cart?.cart_items.filter(({ status }) => status === "created") ?? [];
  return items.map(({ service_id, quantity }) => `${service_id} x${quantity}`);
}

test("what is ordered is what the checkout shows as ordered", async ({ app, page }) => {
  await openCart(app, page, deepClean(2), gasStove);
  // 2 x 500 + 400 for the services and 60 on top, less 100 for the promotion.
  await expect(total(page)).toHaveText("৳1,360");
  await page.getByRole("checkbox", { name: "Select Gas Stove & Geyser" }).click();
  await expect(total(page)).toHaveText("৳960");
  // Whoever taps twice gets one payment.
  await button(page, "Check out").dblclick();
  await expect(payment(page)).toHaveCount(1);
  expect(await ordered(app)).toEqual(["12 x2"]);
  // Deselected isn't deleted: both lines must still be there on the way back, one of them without
  // its tick.
  await app.back();
  await expect(heading(page, "My cart (2)")).toBeVisible();
  await expect(page.getByRole("checkbox", { name: "Select Gas Stove & Geyser" })).not.toBeChecked();
});

test("what another phone does to the cart is seen when the app comes to the front, and what is being typed stays", async ({ app, page }) => {
  await openCart(app, page, deepClean(2), gasStove);
  // Only the event is sent. The page isn't loaded again, so whatever changes on it is the app's
  // own doing.
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  // The ids are needed to delete from the cart as another phone would.
  const [cart] = await app.get(`/cart/api/v1/carts/?customer_id=${nusrat.id}&status=created`);
  // Stops in the middle of a word, with the field still in use.
  await field(page, "Add notes").pressSequentially("Ring tw");
  await app.call("DELETE", `/cart/api/v1/carts/${cart.id}/items/${cart.cart_items[1].id}`);
  await comeBack();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  // Goes to whatever has the focus. If the update had built the field anew, these letters would be
  // lost.
  await page.keyboard.type("ice");
  await expect(field(page, "Add notes")).toHaveValue("Ring twice");
  await app.call("DELETE", `/cart/api/v1/carts/${cart.id}`);
  await comeBack();
  await expect(heading(page, "Your cart is empty")).toBeVisible();
});

test("who goes on hears of prices that have changed since the cart was opened, and decides", async ({ app, page }) => {
  await openCart(app, page, deepClean(3));
  // 3 x 500 + 60 - 100.
  await expect(total(page)).toHaveText("৳1,460");
  // Raised on the server only, so the app still shows the old sum when Check out is tapped.
  await app.control("catalogue", { service: 12, price: 980 });
  await button(page, "Check out").click();
  await expect(heading(page, "The price has gone up")).toBeVisible();
  await button(page, "Not now").click();
  await expect(payment(page)).toHaveCount(0);
  // 3 x 980 + 60 - 100 = 2,900. The new price is shown although the customer has declined.
  await expect(total(page)).toHaveText("৳2,900");

  // Seen, and wanted.
  await button(page, "Check out").click();
  await expect(payment(page)).toHaveCount(1);
  // Withdrawn after the payment has opened, so confirming has to check once more.
  await app.control("catalogue", { service: 12, offered: false });
  await page.getByRole("radio", { name: /Cash/ }).click();
  await button(page, "Confirm order").click();
  await says(page, "Deep Clean is no longer available. Please check your cart again.");
  await expect(category(page, "Home Cleaning").getByText("No longer available")).toBeVisible();
  await expect(payment(page)).toHaveCount(0);
});

test("a cart that couldn't be loaded isn't called empty, and comes with another try", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  await app.rememberCustomer(nusrat);
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  // The cart itself can be read, but not the services that its lines refer to. So many failures
  // that no retry gets through.
  await app.fault({ path: "/categories/7/services", status: 502, times: 1000 });
  await app.open();
  await page.getByRole("navigation", { name: "Main" }).getByRole("button", { name: "Cart" }).click();
  await expect(heading(page, "Your cart couldn’t be loaded")).toBeVisible();
  // The page looks once more by itself.
  await button(page, "Try Again").click({ trial: true });
  // From here on the services can be read again, and the next tap has to bring the cart.
  await app.call("DELETE", "/_control/faults");
  await button(page, "Try Again").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
});

test("an order must be neither too small nor too large", async ({ app, page }) => {
  // One cleaning costs 500, which is below the least order.
  await openCart(app, page, deepClean(1));
  await button(page, "Check out").click();
  await expect(heading(page, "Order more than ৳1,000")).toBeVisible();
  await button(page, "Add More").click();
  await expect(payment(page)).toHaveCount(0);

  // Eleven taps, from 1 to 12. The message may come only with the last one, as an open sheet would
  // be in the way of the next tap.
  for (let quantity = 1; quantity < 12; quantity++) await button(page, "Increase").click();
  await expect(heading(page, "Order less than ৳5,000")).toBeVisible();
  await button(page, "Okay, I understand").click();
  // The twelfth unit wasn't taken, neither on the screen nor, as the next check shows, by the cart
  // service.
  await expect(page.getByRole("status").filter({ hasText: "11" })).toBeVisible();
  await expect.poll(() => ordered(app)).toEqual(["12 x11"]);
  await expect(page.getByText("EMI Available")).toBeHidden();
  await expect(heading(page, "Order less than ৳5,000")).toBeHidden();
});

test("work that is priced after an inspection can be ordered, and isn't called free", async ({ app, page }) => {
  // A price of 0.0 stands for one that isn't known yet. What can be charged already is 40.
  await openCart(app, page, { service_id: 3103, category_id: 31, quantity: 1, price: "0.0" });
  await expect(category(page, "Plumber").getByText("Price after inspection")).toBeVisible();
  const summary = category(page, "Payment summary");
  await expect(summary).toContainText("Pipe Leak in the Wall x1After inspection");
  await expect(summary).toContainText("Amount to be paid৳40+ price after inspection");
  await expect(page.getByRole("group", { name: "Total" })).toHaveText("৳40+ price after inspection");
  await button(page, "Check out").click();
  // The credit covers the known 40. The rest can't be reckoned yet, so it has to be named as due
  // and not left out.
  const credit = payment(page).getByRole("button", { name: /My Zelvo Credit/ });
  await expect(credit).toContainText("৳40 will be used, only the price after inspection stays due");
  await button(page, "Order summary").click();
  await expect(page.getByRole("dialog")).toContainText("From Zelvo Credit৳40Stays duePrice after inspection");
  await button(page, "Close").click();
  await app.back();
  // The offer of this category takes nothing off: there is nothing yet.
  await expect(category(page, "Promo")).toHaveText("Add promo & offer");

  // Nor is it once it is placed.
  await button(page, "Check out").click();
  await page.getByRole("radio", { name: /Cash/ }).click();
  await button(page, "Confirm order").click();
  await expect(payment(page)).toContainText("Total amount৳40 + price after inspection");
  await button(page, "View orders").click();
  await expect(heading(page, "Order Details")).toBeVisible();
  await expect(page.getByText("৳40 + price after inspection").last()).toBeVisible();
  // Starts the app again, to see that the home page says the same of the order.
  await app.open();
  await expect(page.getByRole("button", { name: /^Plumber ?৳40 \+ price after inspection/ })).toBeVisible();
});

test("a few services are ordered at once with what is added to them, and a link leads back to the whole cart", async ({ app, page }) => {
  const fridge = { service_id: 702, category_id: 7, quantity: 2, price: "390.0" };
  // Three lines wait in the cart, of which only some will be ordered.
  await app.fillCart({ customer_id: nusrat.id }, deepClean(2), gasStove, fridge);
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://zelvo.example/sub-category/7" });
  await page.getByRole("article", { name: "Deep Clean", exact: true }).getByText("Deep Clean").click();
  // Takes this service alone to the checkout; the other two lines stay in the cart unseen.
  await button(page, "Order now").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await button(page, /^Fridge Inside Cleaning/).click();
  await button(page, "ADD").click();
  // As many as have waited in the cart.
  await expect(page.getByRole("group", { name: "Quantity" }).last()).toContainText("2");
  await app.back();
  await expect(heading(page, "My cart (2)")).toBeVisible();
  // The gas stove isn't among them, though it is still in the cart.
  await expect.poll(() => ordered(app)).toEqual(["12 x2", "702 x2"]);

  // Opens the link in the running app. A fresh start could hide it if the choice of a few lines
  // had stuck.
  await page.evaluate(() => (window as any).phone.openLink("https://zelvo.example/sub-category/22"));
  await button(page, "View cart (3)").click();
  await expect(heading(page, "My cart (3)")).toBeVisible();
});

test("a slot that passes while the checkout is open is not ordered", async ({ app, page }) => {
  await openCart(app, page, deepClean(2), gasStove);
  // Half an hour after the slot has begun. Only the page's clock moves for now, so the app has to
  // notice by itself.
  await page.clock.setSystemTime(`${day(1)}T09:30:00+06:00`);
  await button(page, "Check out").click();
  await expect(page.getByRole("alert")).toHaveText("Some services are unavailable, Reschedule.");
  await expect(payment(page)).toHaveCount(0);
  await expect(button(page, "Check out")).toBeDisabled();
  // Both lines had the slot that has passed, so nothing is left to order.
  expect(await ordered(app)).toEqual([]);

  // Now the server follows, or the times it offers wouldn't fit the day that the page sees.
  await app.control("clock", { now: `${day(1)}T09:30:00+06:00` });
  await button(page, "Reschedule now").first().click();
  await page.getByRole("radio", { name: "1 pm - 3 pm" }).click();
  await button(page, "Continue").click();
  await expect(category(page, "Home Cleaning").getByText("1 - 3 PM")).toBeVisible();
  // What was given a new time is wanted, and the promotion that applied by itself is back, too.
  await expect(category(page, "Promo").getByText("CLEAN100", { exact: true })).toBeVisible();
  // Deep Clean alone: 2 x 500 + 60 - 100. The gas stove was given no new time and stays out.
  await expect(page.getByRole("group", { name: "Total" })).toContainText("৳960");
  await button(page, "Check out").click();
  await expect(payment(page)).toHaveCount(1);
  expect(await ordered(app)).toEqual(["12 x2"]);
});

test("times that were left open overnight are those of today in the morning", async ({ app, page }) => {
  // Sets both clocks but sends no event. Whether the app is told that it has come to the front is
  // up to each step below.
  const sleepUntil = async (now: string) => {
    await app.control("clock", { now });
    await page.clock.setSystemTime(now);
  };
  await sleepUntil("2026-01-05T10:00:00+06:00");
  await app.rememberGuest();
  await app.open({ link: "https://zelvo.example/sub-category/7" });
  await page.getByRole("article", { name: "Deep Clean", exact: true }).getByRole("button", { name: "ADD" }).click();
  await expect(page.getByRole("radio", { name: "Today 05" })).toBeChecked();
  await sleepUntil("2026-01-06T08:00:00+06:00");
  // The phone is picked up in the morning with the sheet still open.
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await expect(page.getByRole("radio", { name: "Today 06" })).toBeChecked();
  // Nobody gets a time that they haven't chosen. The times are read anew then.
  const read = page.waitForResponse(/v3\/times/);
  await button(page, "Continue").click();
  await says(page, "Please choose a time.");
  // The next choice has to be made from the new times, not from those about to be replaced.
  await read;
  await page.getByRole("radio", { name: "9 am - 11 am" }).click();

  // Or the phone lay open on the table.
  await sleepUntil("2026-01-06T12:30:00+06:00");
  // No event was sent this time, so only this tap can bring to light that 9 to 11 is over.
  await button(page, "Continue").click();
  await says(page, "This time has passed. Please choose another.");
  await expect(page.getByRole("radio", { name: "9 am - 11 am" })).toHaveCount(0);
  await page.getByRole("radio", { name: "1 pm - 3 pm" }).click();
  await button(page, "Continue").click();
  await expect(page.getByRole("article", { name: "Deep Clean", exact: true }).getByText("6 Jan, 1 - 3 PM")).toBeVisible();
});

test("times that load slowly don't come up over another tab", async ({ app, page }) => {
  await openCart(app, page, deepClean(2));
  // Replaced on the next line: the function given to a promise runs at once, so the real one is in
  // place before it is called below.
  let answer = () => {};
  const hasLeft = new Promise<void>((resolve) => (answer = resolve));
  // Holds the requests for times until answer() is called, then lets them go on their way.
  await page.route(/v3\/times/, (route) => hasLeft.then(() => route.fallback()));
  const loaded = page.waitForResponse(/v3\/times/);
  await category(page, "Home Cleaning").getByRole("button", { name: "9 - 11 AM" }).click();
  // Leaves the cart while the times are still held back.
  await tab(page, "Menu").click();
  answer();
  await loaded;
  await button(page, "Your Profile").click();
  await expect(heading(page, "Your Profile")).toBeVisible();
  // The times have arrived by now, and another page has opened since, so a sheet that comes late
  // would be seen here.
  await expect(page.getByText("Available slots")).toHaveCount(0);
});

test("a lost connection at any step says so and loses nothing", async ({ app, page }) => {
  // Installed before the app opens, so that its timers can be driven below.
  await page.clock.install();
  await openCart(app, page, deepClean(2), gasStove);
  await page.getByRole("checkbox", { name: "Select Gas Stove & Geyser" }).click();
  // The change must have been saved before the connection goes, or a wrong order at the end could
  // have another cause.
  await expect.poll(() => ordered(app)).toEqual(["12 x2"]);
  // First writing to the cart fails, then reading it. Each round has to leave the cart as it was
  // and the next try open.
  for (const method of ["PATCH", "GET"]) {
    // Kept in a variable, because unroute has to be given the very same function.
    const lose = (route: Route) => (route.request().method() === method ? route.abort() : route.fallback());
    await page.route("**/cart/**", lose);
    await page.getByRole("textbox", { name: "Add notes" }).fill("Ring twice");
    await button(page, "Check out").click();
    await expect(page.getByRole("alert")).toBeVisible();
    await expect(payment(page)).toHaveCount(0);
    await expect(heading(page, "My cart (2)")).toBeVisible();
    await expect(page.getByRole("textbox", { name: "Add notes" })).toHaveValue("Ring twice");
    await page.unroute("**/cart/**", lose);
    // The alert goes by itself; the five seconds are skipped instead of waited for.
    await page.clock.fastForward(5000);
    await expect(page.getByRole("alert")).toBeHidden();
  }
  await button(page, "Check out").click();
  await expect(payment(page)).toHaveCount(1);
  expect(await ordered(app)).toEqual(["12 x2"]);
});

test("who goes back while the cart is being checked is left alone", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await chooseDeepClean(app, page);
  // Waits for the offers, so that they aren't what Check out is held up by.
  await expect(page.getByText("CLEAN100", { exact: true }).first()).toBeVisible();
  // Leaves a second to go back before the cart has been read.
  await app.fault({ path: "/cart/", method: "GET", waitMs: 1000 });
  await button(page, "Check out").click();
  await app.back();
  await expect(heading(page, /^My cart/)).toBeHidden();
  // Looks at the cart once more: a late answer must not open the payment from here either.
  await button(page, /^View cart/).click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await expect(payment(page)).toHaveCount(0);
});

test("the quantity doesn't wait for the offers, and who goes on is asked about them once", async ({ app, page }) => {
  // This request gets no answer. It may hold up only what depends on the offers.
  await app.fault({ path: "/orders/promotions", fail: "hang" });
  await openCart(app, page, deepClean(2));
  // Makes sure that the hanging request is under way before anything is tapped.
  await expect.poll(() => app.requests("/orders/promotions")).toHaveLength(1);
  // Three seconds at most: the button has to work while the offers are still pending.
  await button(page, "Increase").click({ timeout: 3000 });
  // 3 x 500 + 60, with no promotion taken off.
  await expect(total(page)).toHaveText("৳1,560");
  // Meets the requests that follow the hanging one, so the app fails to get the offers in another
  // way.
  await app.fault({ path: "/orders/promotions", status: 503, times: 2 });
  await button(page, "Check out").click();
  await expect(heading(page, "Offers couldn’t be loaded")).toBeVisible({ timeout: 10_000 });
});

test("who leaves while the offers are loading hears no more of them", async ({ app, page }) => {
  await page.clock.install();
  await app.fault({ path: "/orders/promotions", fail: "hang" });
  await openCart(app, page, deepClean(2));
  await button(page, "Check out").click();
  await tab(page, "Offers").click();
  // Runs the timers that fall due within these six seconds, so a message that comes late would be
  // there by the end.
  await page.clock.runFor(6000);
  await expect(heading(page, "Offers For You")).toBeVisible();
  await expect(page.getByRole("dialog").or(page.getByRole("alert"))).toBeHidden();
});

test("offers that can't be loaded stand in the way of the order until the customer has decided", async ({ app, page }) => {
  await app.fault({ path: "/orders/promotions", status: 503, times: 2 });
  await openCart(app, page, deepClean(2));
  // 2 x 500 + 60: the cart can be used, but the promotion is missing from the sum.
  await expect(total(page)).toHaveText("৳1,060");
  await button(page, "Check out").click();
  const sheet = page.getByRole("dialog");
  await sheet.getByRole("button", { name: "Try Again" }).click();
  await expect(sheet).toBeHidden();
  // The sheet is gone but the section still offers a try of its own, which brings the promotion
  // back: 1,060 - 100 = 960.
  await category(page, "Promo").getByRole("button", { name: "Try Again" }).click();
  await expect(total(page)).toHaveText("৳960");
});

test("promo codes: what fits is applied, what doesn't says why", async ({ app, page }) => {
  await openCart(app, page, deepClean(2), gasStove);
  const promo = category(page, "Promo");
  await expect(promo.getByText("CLEAN100", { exact: true })).toBeVisible();
  await expect(total(page)).toHaveText("৳1,360");
  await promo.getByRole("button", { name: "Remove" }).click();
  await expect(total(page)).toHaveText("৳1,460");

  await promo.getByRole("button", { name: /offers?$/ }).click();
  await button(page, "Add New Promo").click();
  const code = field(page, "Promo Code");
  await code.fill("WINTER01");
  await button(page, "Apply").click();
  // Read from the description tied to the field, as a screen reader finds it, and not from text
  // somewhere on the page.
  await expect(code).toHaveAccessibleDescription("Invalid promo code.");
  // What was typed is still there to be mended.
  await expect(code).toHaveValue("WINTER01");
  await code.fill("WINTER10");
  await expect(code).toHaveAccessibleDescription("");
  await button(page, "Apply").click();
  await expect(code).toHaveAccessibleDescription("This promo code has expired.");

  // A code for one category only. It needs more than is left of that category after a change of mind.
  await code.fill("CLEAN100");
  await button(page, "Apply").click();
  await expect(code).toBeHidden();
  await expect(total(page)).toHaveText("৳1,360");
  // One cleaning is left: 500 + 400 + 60 = 960, with nothing taken off.
  await category(page, "Home Cleaning").getByRole("button", { name: "Decrease" }).click();
  await says(page, "Promo CLEAN100 no longer applies");
  await expect(total(page)).toHaveText("৳960");
  // The code wasn't forgotten: with two cleanings it applies again without being typed.
  await category(page, "Home Cleaning").getByRole("button", { name: "Increase" }).click();
  await expect(total(page)).toHaveText("৳1,360");
});

test("a promotion grows with the order, and nobody is stopped for it", async ({ app, page }) => {
  await openCart(app, page, deepClean(2));
  const promo = category(page, "Promo");
  await promo.getByRole("button", { name: "Remove" }).click();
  await promo.getByRole("button", { name: /offers$/ }).click();
  await page.getByRole("article", { name: "FRESH10" }).getByRole("button", { name: "Apply" }).click();
  // 10% of 1,000 is 100. With three cleanings it is 150, so the next sum is 1,500 + 60 - 150 =
  // 1,410.
  await expect(total(page)).toHaveText("৳960");
  await button(page, "Increase").click();
  await expect(total(page)).toHaveText("৳1,410");
  await button(page, "Increase").click();
  // Tapped without waiting for the new total. The payment must have it nonetheless: 2,000 + 60 -
  // 200 = 1,860.
  await button(page, "Check out").click();
  await expect(payment(page)).toContainText("৳1,860");
});

test("the notes stay above the keyboard of a small phone", async ({ app, page }) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await openCart(app, page, deepClean(2));
  const notes = field(page, "Add notes");
  await notes.fill("Please call from the gate");
  // Stands in for the keyboard: the width stays, and 270 pixels of height are taken away.
  await page.setViewportSize({ width: 320, height: 370 });
  await expect(notes).toBeInViewport({ ratio: 1 });
  await notes.press("Enter");
  await expect(button(page, "Check out")).toBeInViewport();
});

test("a double tap takes one service out of the cart, and fast fingers are followed", async ({ app, page }) => {
  // The second line is a copy of the first with another service, so that three different ones are
  // in the cart.
  await openCart(app, page, deepClean(1), { ...deepClean(1), service_id: 101, category_id: 15 }, gasStove);
  const tap = async (name: string, times = 1) => {
    // Measured once, so that all taps go to the same point, even if the next row has moved up
    // under the finger.
    const { x, y, width, height } = await placeOf(button(page, name).first());
    for (let n = 0; n < times; n++) await page.touchscreen.tap(x + width / 2, y + height / 2);
  };
  // After the first tap another Delete may stand at this place, and the second tap must not set it
  // off.
  await tap("Delete", 2);
  await expect(heading(page, "My cart (2)")).toBeVisible();
  // No step waits for the cart to be saved: 1 + 1 + 1 - 1 + 1 = 3.
  for (const name of ["Increase", "Increase", "Decrease", "Increase"]) await tap(name);
  await expect(page.getByRole("group", { name: "Quantity" }).getByRole("status").first()).toHaveText("3");
});

test("the last line leaves the cart only after a question, also where the marketplace takes none for a quantity", async ({ app, page }) => {
  const path = "/marketplace/v3/categories/22/services";
  const offered: any = await app.get(`${path}?lat=23.798&lng=90.4048`);
  // By this list a step down from 1 to 0 would be an ordinary change of quantity. The app has to
  // ask all the same.
  for (const service of offered.category.services) service.min_quantity = 0;
  // Lasts for 99 readings, so that a later one doesn't bring the real least quantity back.
  await app.fault({ path, body: offered, times: 99 });
  await openCart(app, page, gasStove);
  const remove = button(page, "Delete");
  await remove.click();
  await button(page, "Not Now").click();
  await expect(page.getByRole("group", { name: "Quantity" }).getByRole("status")).toHaveText("1");
  await remove.click();
  await button(page, "Yes, Sure").click();
  await expect(heading(page, "Your cart is empty")).toBeVisible();
  await expect.poll(() => ordered(app)).toEqual([]);
});

test("a guest signs in on the way, and the order is ready to be paid", async ({ app, page }) => {
  await app.rememberGuest();
  await chooseDeepClean(app, page);
  await expect(page.getByText("Guest User")).toBeVisible();
  await button(page, "Check out").click();

  // The number is typed without its first three characters.
  await app.signInByPhone(nusrat.mobile.slice(3));

  // Signing in leads back to the cart, with the line that the guest had put there.
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await expect(total(page)).toHaveText("৳960");
  await button(page, "Check out").click();
  // The guest had chosen no address, so signing in alone isn't enough to go on.
  await says(page, "Please select a valid address");
  await button(page, /No Address Selected/).click();
  await page.getByRole("radio", { name: /Gulshan 2/ }).click();
  await button(page, "Continue").click();
  await expect(button(page, /Gulshan 2/)).toBeVisible();
  await button(page, "Check out").click();
  await expect(payment(page)).toHaveCount(1);
  expect(await ordered(app)).toEqual(["12 x2"]);
});

test("what was ordered at once and never arrived is shown again alone, for whom and where it was", async ({ app, page }) => {
  await page.clock.install();
  // Home is opened more than once here, so the answer has to last.
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" }, times: 9 });
  await app.fillCart({ customer_id: nusrat.id }, deepClean(2), gasStove);
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://zelvo.example/sub-category/22" });
  // Takes the gas stove alone; the deep cleaning stays behind in the cart.
  await button(page, /^Order now/).click();
  const receiver = button(page, /^Nusrat Jahan/);
  await receiver.click();
  // Another address than the one the customer started with, so that it can be told later whether
  // the choice was kept.
  await page.getByRole("radio", { name: /^Ammu’s place/ }).click();
  await button(page, "Continue").click();
  await expect(receiver).toContainText("Dhanmondi");
  await field(page, "Add notes").fill("Knock loudly");
  await button(page, "Check out").click();
  await page.getByRole("radio", { name: /^Cash on Delivery/ }).click();
  // No attempt gets through, however often the order is sent.
  await app.fault({ path: "/checkout", method: "POST", fail: "drop", times: 99 });
  await button(page, "Confirm order").click();
  await says(page, "Failed to place order");

  // The app is ended. Some minutes later it is sure that nothing arrives any more.
  await page.clock.setSystemTime(Date.now() + 12 * 60_000);
  await app.open();
  await button(page, "Go to cart").click();
  // Just the line that was to be ordered, not the whole cart.
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await expect(receiver).toContainText("Dhanmondi");
  await expect(field(page, "Add notes")).toHaveValue("Knock loudly");
  await app.back();
  // Outside of that order the cart is whole again, with both lines.
  await expect(tab(page, "Cart")).toContainText("2");
});
