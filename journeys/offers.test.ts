/*
 * Follows vouchers, offers and promo codes from where a customer meets them to where they take
 * effect. The journeys start on the home, on a tab or from a link, as a customer or as a guest who
 * signs in on the way. Several first silence the question about the last order, which would
 * otherwise lie over the home. Faults answer the next matching request, so they are placed right
 * before the tap that is to meet them.
 */
import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { type App, button, deepClean, expect, heading, says, tab, test } from "./app.ts";

async function signIn(app: App, page: Page): Promise<void> {
  // Starts from a screen that shows "Login Now" and leaves the page on that screen's signed-in
  // form, so the caller can go straight on.
  await button(page, "Login Now").click();
  await app.signInByPhone(nusrat.mobile.slice(3));
}

test("a voucher on the home leads to its offer, and the offer to an applied promo", async ({ app, page, context }) => {
  const now = "2025-01-18T06:30:00+06:00";
  await page.clock.setFixedTime(now);
  // Page and services get the same instant, or the offer's dates and the time left would disagree.
  // From 18 January, 06:30, the 2d 5h 30m shown below end on 20 January at 12:00. The page's time
  // stands still, so the text can't tick on.
  await app.control("clock", { now });
  await app.fault({ path: "settings/review", body: { code: 200, settings: [] } });
  await app.rememberCustomer(nusrat);
  await app.open();
  await button(page, "15% off AC care").click();
  await expect(page.getByText("5 Jan - 20 Jan")).toBeVisible();
  await expect(page.getByText("2d 5h 30m")).toBeVisible();
  await expect(page.getByText("15%", { exact: true })).toBeVisible();
  // The home asks for the list once, and the tap asks for offer 12 alone.
  expect((await app.requests("/v1/offers")).map(({ path }) => path)).toEqual(["/marketplace/v1/offers", "/marketplace/v1/offers/12"]);

  // Only the first "APPLY NOW" is refused. The button has to stay usable for the second.
  await app.fault({ path: "/promotions", body: { code: 400, message: "Not for you" } });
  await button(page, "APPLY NOW").click();
  await says(page, "Not for you");
  await button(page, "APPLY NOW").click();
  await says(page, "Promo code added successfully.");
  await button(page, "BOOK NOW").click();
  await expect(heading(page, /AC Servicing/).first()).toBeVisible();

  // The first press leads from the service to the offer, the second to the home.
  await app.back();
  await app.back();
  await context.setOffline(true);
  await button(page, "15% off AC care").click();
  await says(page, "Internet Connection Unavailable");
});

test("whoever books an offer finds its promotion in the cart, though they had chosen another one before", async ({ app, page }) => {
  await app.fault({ path: "settings/review", body: { code: 200, settings: [] } });
  await app.fillCart({ customer_id: nusrat.id }, deepClean(4));
  await app.rememberCustomer(nusrat);
  await app.open();
  const promo = page.getByRole("region", { name: "Promo" });
  await tab(page, "Cart").click();
  // The cart comes with a promo already applied. It has to go before FRESH10 can be chosen.
  await promo.getByRole("button", { name: "Remove" }).click();
  await promo.getByRole("button", { name: /offers$/ }).click();
  await page.getByRole("article", { name: "FRESH10" }).getByRole("button", { name: "Apply" }).click();
  await expect(promo.getByText("FRESH10", { exact: true })).toBeVisible();

  await tab(page, "Offers").click();
  await button(page, /a clean home/).first().click();
  await button(page, "BOOK NOW").click();
  // Booking replaces FRESH10, the customer's own choice, with the promo of the offer.
  await expect(page.getByText("Promo Applied. Promo CLEAN100")).toBeVisible();
  await button(page, /^View cart/).click();
  await expect(promo.last().getByText("CLEAN100", { exact: true })).toBeVisible();
});

test("an offer that is opened without a network is still the voucher's after the retry", async ({ app, page }) => {
  await app.fault({ path: "settings/review", body: { code: 200, settings: [] } });
  await app.rememberCustomer(nusrat);
  await app.open();
  // The voucher has to be loaded before the network is tampered with.
  await expect(button(page, "15% off AC care")).toBeAttached();
  // The network goes between the tap and the offer.
  await page.evaluate(() => {
    const isThere = () => document.body.innerText.includes("Offer Details");
    // The browser counts as online until the words "Offer Details" are on the page, so the tap
    // works and the offer's own request doesn't. Without configurable the second defineProperty
    // below would throw.
    Object.defineProperty(navigator, "onLine", { configurable: true, get: () => !isThere() });
  });
  await button(page, "15% off AC care").click();
  await expect(heading(page, "Oops! No Network!")).toBeVisible();
  await page.evaluate(() => Object.defineProperty(navigator, "onLine", { value: true }));
  await button(page, "Try Again").click();
  await expect(button(page, "Copy the promo code SAVE15")).toBeVisible();
});

test("a guest signs in on the offers and sees them", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await tab(page, "Offers").click();
  await expect(heading(page, "Oh no! Not logged in?")).toBeVisible();
  await signIn(app, page);
  await button(page, /^Save 15%/).click();
  await expect(heading(page, "Offer Details")).toBeVisible();
});

test("a link brings a promo code; the customer's own are listed the newest first", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://zelvo.example/promotion?promo=WINTER10" });
  const field = page.getByLabel("Promo Code");
  await expect(field).toHaveValue("WINTER10");
  // The link only fills the field in. Nothing is applied until the customer says so.
  await button(page, "Apply").click();
  await expect(field).toHaveAccessibleDescription("This promo code has expired.");

  await button(page, "Close").click();
  await button(page, "add promo").click();
  await expect(field).toHaveValue("WINTER10");
  await field.fill("  ");
  await expect(button(page, "Apply")).toBeDisabled();
  await field.fill("EID300");
  await button(page, "Apply").click();
  // The list of patterns demands exactly three entries in this order, with the ৳300 just added on
  // top.
  await expect(page.getByRole("listitem")).toHaveText([/৳300 OFF/, /10% OFF/, /৳100 OFF/]);
});

test("a screen that can't be drawn says so and leaves the way back", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  // Taken as seconds, 9e12 makes 9e15 milliseconds, more than the 8.64e15 that a Date can hold.
  // The date is invalid, and formatting it throws.
  const unreadable = { code: 200, promotions: [{ id: 1, valid_till_timestamp: 9e12, voucher: { title: "Never ends" } }] };
  await app.fault({ path: "settings/review", body: { code: 200, settings: [] } });
  await app.fault({ path: "/promotions", body: unreadable });
  await app.open();
  await tab(page, "Menu").click();
  await button(page, "Promo Codes").click();
  await expect(page.getByText("This can’t be shown right now")).toBeVisible();
  await button(page, "Go back").click();
  await expect(tab(page, "Menu")).toBeVisible();
});

test("a guest who follows a link with a promo code signs in first", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open({ link: "https://zelvo.example/promotion?promo=EID300" });
  await expect(heading(page, "Oh no! Not logged in?")).toBeVisible();
  await signIn(app, page);
  // The code from the link has to outlast the sign-in.
  await expect(page.getByLabel("Promo Code")).toHaveValue("EID300");
  await button(page, "Apply").click();
  await expect(page.getByRole("listitem").first()).toHaveText(/৳300 OFF/);
});
