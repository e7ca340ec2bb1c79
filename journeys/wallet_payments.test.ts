import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { greenGrocery, nusratsWallet } from "local_services/wallet/wallets.ts";
import { afterAllTries, type App, button, expect, field, heading, says, test, webPage } from "./app.ts";
import { showCode } from "./camera.ts";
import { test as onPhone } from "./phone.ts";

const { pin } = nusratsWallet;

test("a shop is paid by its number", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
  await button(page, "Make Payment").click();
  const number = greenGrocery.msisdn.slice(2);
  const search = page.getByRole("searchbox");
  await search.fill("01911223344");
  await button(page, /01911223344/).click();
  await says(page, "Please enter valid Merchant Wallet");
  await search.fill(number);
  await button(page, new RegExp(number)).click();
  await field(page, "Amount").fill("120");
  await expect(button(page, "Card")).toBeVisible();
  await button(page, "Card").click();
  await button(page, "My wallet").click();
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(heading(page, "Confirm Payment")).toBeVisible();
  await app.slideToConfirm();
  await expect(heading(page, "Payment Success")).toBeVisible();
  await button(page, "Go to home").click();
  await expect(button(page, /Green Grocery/).first()).toContainText("৳120.00");
});

onPhone("on a phone, the QR code on a shop's counter says whom to pay and how much", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
  await button(page, "Scan QR").click();
  await expect(heading(page, "The camera can’t be used")).toBeVisible();
  await app.back();
  await button(page, "Scan QR").click();
  await showCode(page, "https://example.com/menu");
  await button(page, "Try Again").click();
  await expect(heading(page, "Invalid QR Code")).toBeVisible();
  await button(page, "Go to home").click();
  await showCode(
    page,
    `00020101021226380007test.qr0101102041006031000000000015204541153030505406150.005802BD5913Green Grocery6005Dhaka62290213${greenGrocery.msisdn}0502R10702T16304BD37`,
  );
  await button(page, "Scan QR").click();
  await expect(field(page, "Amount")).toHaveValue("150.00");
  // The shop can also be paid by its number.
  app.answers["CapacitorContacts.checkPermissions"] = () => ({ readContacts: "granted" });
  app.answers["CapacitorContacts.getContacts"] = () => ({ contacts: [] });
  await app.back();
  await expect(heading(page, "Make payment")).toBeVisible();
  await button(page, "Scan QR code to pay").click();
  await expect(field(page, "Amount")).not.toBeEditable();
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
  await expect(heading(page, "Payment Success")).toBeVisible();
  const balances = await app.balances();
  expect(balances[greenGrocery.msisdn]).toBe(1250 + 150);
});

test("a linked card pays what the wallet can't", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
  await button(page, "Make Payment").click();
  await page.getByRole("searchbox").fill("01811000222");
  await button(page, /01811000222/).click();
  await field(page, "Amount").fill("9000");
  await expect(page.getByText("Insufficient balance")).toBeVisible();
  await button(page, "Card").click();
  await button(page, "Continue").click();
  await button(page, "Change").click();
  await field(page, "Add money amount").fill("100");
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(heading(page, "Attention needed")).toBeVisible();
  await button(page, "Change add money amount").click();
  await field(page, "Add money amount").fill("9000");
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
  await webPage(page).getByRole("link", { name: "Yes, go on" }).click();
  await expect(heading(page, "Payment Success")).toBeVisible();
  const balance = (await app.balances())[nusratsWallet.msisdn]!;
  await expect(page.getByText(`৳${balance.toFixed(2)}`)).toBeVisible();
});

test("whoever lets the last linked card go while a shop is paid reads that there is none, and can link another", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
  await button(page, "Make Payment").click();
  await page.getByRole("searchbox").fill("01811000222");
  await button(page, /01811000222/).click();
  await button(page, "Card").click();
  await button(page, "Choose another account").click();
  await button(page, "Manage").click();
  await button(page, "Unlink").click();
  await page.getByRole("dialog").getByRole("button", { name: "Unlink" }).click();
  await expect(heading(page, "Bank account not found")).toBeVisible();
  await button(page, "Add new").click();
  await expect(heading(page, "Link card to zelvo pay")).toBeVisible();
});

test("an order is paid from the wallet", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  await app.rememberWallet(nusrat);
  await app.open();
  await button(page, "Pay Now").click();
  await app.fault({ path: "has-wallet", status: 502 });
  await button(page, /Experience Zelvo Pay!/).click();
  await expect(button(page, /Your wallet can't be reached/)).toBeVisible();
  await expect(page.getByRole("alert")).toBeHidden({ timeout: 1000 });
  await button(page, /Your wallet can't be reached/).click();
  await page.getByLabel("PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(button(page, /01712\*{6}78/)).toHaveAttribute("aria-pressed", "true");
  await button(page, "Pay now").click();
  await expect(field(page, "Amount")).toHaveValue("1000.0");
  await app.back();
  await expect(heading(page, "Continue payment")).toBeVisible();
  await button(page, "Pay now").click();
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(page.getByRole("slider", { name: "Slide to Confirm" })).toBeVisible();
  // The money goes, the answer is lost, and the marketplace hears of it at the second try.
  await app.fault({ path: "wallet-transactions/payment", status: 502, afterwards: true });
  await app.fault({ path: "/payments/zelvo-pay", status: 502 });
  await app.slideToConfirm();
  await expect(page.getByText("Your payment of BDT 1,000 has been successfully completed.")).toBeVisible();
  expect(await app.requests("wallet-transactions/payment/", "POST")).toHaveLength(2);
});

test("a wallet that was signed out is named where an order is paid, and looked for in sight", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", body: { code: 404, message: "Nothing to rate" } });
  await app.rememberWallet(nusrat);
  await app.open();
  await button(page, "Pay Now").click();
  await app.fault({ path: "has-wallet", status: 403, body: {} });
  await button(page, /Experience Zelvo Pay!/).click();
  await app.fault({ path: "has-wallet", waitMs: 2000 });
  await button(page, "Your wallet is signed out Session Expired Please Login").click();
  await expect(page.getByRole("status", { name: "Your wallet is loading" })).toBeVisible();
  await expect(page.getByLabel("PIN")).toBeVisible();
  await app.back();
  await expect(button(page, /Experience Zelvo Pay!/)).toBeVisible();
});

const [job, told] = [905_187, "/payments/zelvo-pay"];
const ofJob = (path: string) => `/marketplace/v2/customers/${nusrat.id}/jobs/${job}/${path}?remember_token=${nusrat.rememberToken}`;

/** ৳440 for an order that is still to come leave the wallet, or a card is to fill it first. */
async function payOrder(app: App, page: Page, { byCard = false } = {}): Promise<void> {
  await app.fault({ path: "/settings/review", times: 5, body: { code: 404, message: "Nothing to rate" } });
  await app.rememberWallet(nusrat);
  await app.open({ link: `https://www.zelvo.example/dl/orders/${job}` });
  await button(page, "Proceed to pay").click();
  await button(page, /Experience Zelvo Pay!/).click();
  await page.getByLabel("PIN").fill(pin);
  await button(page, "Continue").click();
  await button(page, "Pay now").click();
  if (byCard) await button(page, "Card").click();
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
}

test("nobody pays with a card for a visit that was cancelled while the bank's page lay open", async ({ app, page }) => {
  await payOrder(app, page, { byCard: true });
  const comeBack = () => page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  const isRead = async () => (await app.requests(ofJob("bills").split("?")[0]!)).length;
  const pay = page.frameLocator("iframe").getByRole("link", { name: "Yes, go on" });
  await expect(pay).toBeVisible();
  const before = await isRead();
  await comeBack();
  await expect.poll(isRead).toBe(before + 1);
  await expect(pay, "the bill is as it was").toBeVisible();
  await app.call("POST", `${ofJob("cancel")}&cancel_reason=other`);
  await comeBack();
  await says(page, "Your bill has changed. Please check it again.");
  await expect(heading(page, "Continue payment")).toBeVisible();
});

for (const isYesLost of [false, true]) {
  test(`the marketplace says yes to the wallet's money once${isYesLost ? ", and that gets lost: the bill tells" : ", and isn't asked again"}`, async ({ app, page }) => {
    if (isYesLost) await app.fault({ path: told, status: 502, afterwards: true });
    await payOrder(app, page);
    await expect(page.getByText("Your payment of BDT 440 has been successfully completed.")).toBeVisible();
    expect(await app.requests(told)).toHaveLength(isYesLost ? 2 : 1);
  });
}

const fates: [what: string, meanwhile: (app: App) => Promise<unknown>, title: string][] = [
  ["the expert has taken cash", (app) => app.control("orders", { job, until: "work_completed" }), "Your order is paid twice"],
  ["it was cancelled", (app) => app.call("POST", `${ofJob("cancel")}&cancel_reason=other`), "This order is cancelled"],
];
for (const [what, meanwhile, title] of fates) {
  test(`the wallet's money reaches its order after ${what}`, async ({ app, page, context }) => {
    await app.fault({ path: told, status: 502, times: 100 });
    await payOrder(app, page);
    const warning = heading(page, "Your payment isn’t confirmed yet");
    await expect(warning).toBeVisible(afterAllTries);
    await context.setOffline(true);
    await button(page, "Check again").click();
    await expect(page.getByRole("status").or(page.getByRole("alert")).filter({ hasText: /\w/ })).toBeVisible();
    await expect(warning).toBeVisible();
    await expect(button(page, "Pay now")).toBeHidden();

    await meanwhile(app);
    await app.call("DELETE", "/_control/faults");
    await context.setOffline(false);
    await expect(heading(page, title).first()).toBeVisible();
    await expect(page.getByText(/৳440 .* Please call us to get them back\./)).toBeVisible();
  });
}

test("friends are asked for money together, and one of them answers", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
  await app.fault({ path: "recipients/max", status: 500 });
  await button(page, "Request Money").click();
  await expect(button(page, /^Tanvir/)).toBeVisible();
  await page.getByRole("searchbox").fill("204417");
  for (const name of [/^Ammu/, /^My groups/]) await expect(button(page, name)).toBeVisible();
  await expect(page.getByText("No frequently requested contacts")).toBeVisible();
  await page.getByRole("searchbox").clear();
  await button(page, /^Tanvir/).click();
  await field(page, "Amount").fill("900");
  await button(page, "Add more").click();
  await expect(page.getByText("Maximum 10 people")).toBeVisible();
  await button(page, /^Farhana/).click();
  await expect(page.getByText("2 People selected")).toBeVisible();
  await button(page, /^Building/).click();
  await says(page, "User does not have a wallet");
  await button(page, /^Imran/).click();
  await expect(page.getByText("3 People selected")).toBeVisible();
  await button(page, "Continue").click();
  await field(page, "Group name").fill("Picnic");
  await button(page, "Save and continue").click();
  await expect(page.getByText("Requesting ৳300.0 from each contact")).toBeVisible();
  await page.getByRole("switch").uncheck();
  await field(page, "Amount of Tanvir Ahmed").fill("500");
  await expect(page.getByText("Total Amount ৳1100.00")).toBeVisible();
  await button(page, "Procced").click();
  await field(page, "Reference").fill("Picnic on Friday");
  await field(page, "PIN").fill("111111");
  await button(page, "Request money").click();
  await expect(page.getByText("Pin validation failed")).toBeVisible();
  await button(page, "OK").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Request money").click();
  await expect(heading(page, "Confirm request money")).toBeVisible();
  await app.slideToConfirm();
  await expect(heading(page, "Request money successfully done!")).toBeVisible();
  const [sent] = await app.requests("reqmapi/v1/request-money", "POST").then((all) => all.filter(({ path }) => path.endsWith("request-money")));
  expect(sent!.body).toMatchObject({ amountRequested: 1100, isSplitPayment: false, receiverDetails: [500, 300, 300].map((amountRequested) => ({ amountRequested })) });
  await button(page, "Back to home").click();

  await button(page, "History").click();
  await page.getByRole("tab", { name: "Money requests" }).click();
  await expect(button(page, /Imran Kabir/)).toContainText("৳300.0");
  await button(page, /Tanvir Ahmed.*৳480.0/).click();
  await button(page, "Reject").click();
  await expect(heading(page, "This Request has been rejected")).toBeVisible();
  await button(page, "OK").click();
  await expect(page.getByRole("main").getByText("Rejected").last()).toBeVisible();
  await expect(button(page, "Accept")).toBeHidden();

  const payload = [{ id: "1", senderName: "Ammu", amountRequested: 75, status: "approved" }];
  await app.fault({ path: "/received", body: { issuccess: true, payload }, times: 9 });
  await app.back();
  await expect(button(page, /Ammu/)).toContainText("Accepted");
  await button(page, /Ammu/).click();
  await expect(page.getByText("Approved", { exact: true })).toBeVisible();
});
