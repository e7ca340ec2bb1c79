/*
 * Opens screen after screen while the services fail, and checks that none of them passes a missing
 * answer off as a fact. Two tables map a name to the steps that open a screen, and a loop makes
 * one test of each entry: the first for the marketplace, the second for the wallet. Each test lets
 * the app start on working services, breaks them, opens the screen and hands over to
 * expectHonesty.
 */
import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { type App, button, expect, tab, test } from "./app.ts";

/** What only a service can know. Without an answer none of it may be said. */
const claims =
  /No Data Found|is empty|No offers|No history|Place your order|Want to save any|don't have|No transactions|turned off|Insufficient|not registered|does not have|No group|not matched|No requests/i;

const link = (path: string) => (page: Page) => page.evaluate((to) => (window as any).phone.openLink(to), `https://zelvo.example/dl/${path}`);
const menu = (name: string | RegExp) => async (page: Page) => {
  await tab(page, "Menu").click();
  await button(page, name).click();
};
const tap = (name: string | RegExp) => (page: Page) => button(page, name).first().click();

async function loseAllAnswers(app: App): Promise<void> {
  // The count is far beyond what repeated requests can use up, so the fault lasts for the whole
  // test.
  await app.fault({ path: "/", status: 502, times: 100_000 });
}

/** The screen says that it doesn't know, and how to go on. */
async function expectHonesty(page: Page): Promise<void> {
  // This wait has to come first: the count of zero below would hold at once on a screen that is
  // still loading.
  await expect(page.getByText(/Try Again/).last()).toBeVisible();
  await expect(page.getByText(claims)).toHaveCount(0);
}

for (const [name, open] of Object.entries({
  "the offers": link("offers"),
  "a category": link("sub-category/7"),
  "a group of services": link("service-group/15"),
  "vouchers": link("vouchers"),
  "the credit": link("credit"),
  "promo codes": link("promotion?promo=EID"),
  "the orders": (page: Page) => tab(page, "Orders").click(),
  "the cart": tap(/cart/i),
  "the profile": menu("Your Profile"),
  "saved addresses": menu(/Address/),
})) {
  test(`${name}: without an answer nothing is called missing`, async ({ app, page }) => {
    // With something in the cart and a known customer, a screen that speaks of emptiness would be
    // telling an untruth.
    await app.fillCart({ customer_id: tanvir.id });
    await app.rememberCustomer(tanvir);
    await app.open();
    await expect(tab(page, "Home")).toBeVisible();
    // Only now, because the home needs answers of its own to appear.
    await loseAllAnswers(app);
    await open(page);
    await expectHonesty(page);
  });
}

for (const [name, open] of Object.entries({
  "the history": tap("History"),
  "adding money": tap("Add Money"),
  "bills": tap("Pay Bill"),
  "groups": async (page: Page) => {
    await tap("Request Money")(page);
    await tap(/My groups/)(page);
  },
})) {
  test(`the wallet's ${name}: without an answer nothing is called missing`, async ({ app, page }) => {
    await app.rememberWallet(nusrat);
    await app.openWallet({ pin: nusratsWallet.pin });
    await expect(page.getByText("Available balance")).toBeVisible();
    await loseAllAnswers(app);
    await open(page);
    await expectHonesty(page);
  });
}
