/*
 * Walks a signed-in customer through the credit history and then a voucher purchase, first
 * declined on the payment page and then paid. The steps share one app state: each starts on the
 * page the last one left, and the closing balance and purchase count rest on both attempts.
 */
import { nusrat } from "local_services/seed/people.ts";
import { button, expect, heading, tab, test, webPage } from "./app.ts";

const gateway = webPage;

test("credit: its history, and a voucher that fills it", async ({ app, page }) => {
  // This customer has a job waiting to be rated, and its question would come up on the home. The
  // answer must be in place before the app opens and asks.
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  await app.rememberCustomer(nusrat);
  await app.open();
  await tab(page, "Menu").click();
  await button(page, /Credit/).click();
  await expect(page.getByText("350", { exact: true })).toBeVisible();
  await expect(button(page, /^(Zelvo Credit Added|Paid for)/)).toHaveCount(3);

  await button(page, "View All: Recent Transactions").click();
  await expect(button(page, /Paid for order D-598432/)).toBeVisible();
  await page.getByRole("tab", { name: "+ In" }).click();
  await button(page, /Zelvo Credit Added/).first().click();
  await expect(heading(page, "Transaction Details")).toBeVisible();
  await app.back();
  await expect(heading(page, "Transactions History")).toBeVisible();
  await app.back();

  await button(page, "Purchase Voucher").click();
  await expect(heading(page, "Available Vouchers")).toBeVisible();
  await button(page, "Voucher of 500 taka").click();
  await expect(page.getByText("500 Bonus Credit")).toBeVisible();
  await button(page, /bKash/).click();
  await gateway(page).getByRole("link", { name: "Decline the payment" }).click();
  await expect(gateway(page).getByText("Payment declined")).toBeVisible();
  await app.back();
  await expect(page.getByText("You get your voucher once it is paid.")).toBeVisible();
  await button(page, "Exit payment").click();

  await button(page, /bKash/).dblclick();
  await gateway(page).getByRole("button", { name: /^Pay/ }).click();
  await expect(page.getByText("You have successfully purchased Zelvo Voucher. Start using it now!")).toBeVisible();
  // One purchase for the declined try and one for the paid one. The double tap above has to count
  // as a single tap, or this would be three.
  expect(await app.requests("purchase-gift-card")).toHaveLength(2);
  await button(page, "View bonus credit").click();
  // 350 at the start plus the voucher's 500.
  await expect(page.getByRole("main").getByText("850", { exact: true })).toBeVisible();
});
