import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { button, expect, field, says, test } from "./app.ts";

const { pin } = nusratsWallet;

test.beforeEach(async ({ app }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
});

async function openBiller(page: Page, category: string, biller: string): Promise<void> {
  await button(page, category).click();
  await button(page, biller).click();
}

/** On the keys of the payment's own sheet. */
async function typePin(page: Page): Promise<void> {
  for (const digit of pin) await button(page, digit).click();
  await page.getByRole("dialog").getByRole("button", { name: "Next" }).click();
}

test("a meter is charged, and its token can be copied", async ({ app, page }) => {
  await button(page, "Pay Bill").click();
  await openBiller(page, "Electricity", "Palli Bidyut (Prepaid)");
  await field(page, "Meter Number").fill("01-234");
  await field(page, "Amount (Taka)").fill("19");
  await button(page, "Next").click();
  await expect(page.getByText("Minimum amount is 20 Taka")).toBeVisible();
  await field(page, "Amount (Taka)").fill("500");
  await button(page, "Next").click();
  // On a small phone, too, it is all to be seen.
  await page.setViewportSize({ width: 320, height: 568 });
  await expect(page.getByRole("dialog").getByRole("button", { name: "Next" })).toBeInViewport({ ratio: 1 });
  await typePin(page);
  for (const text of ["৳500", "৳5.0", "৳505.0", "BREB", "01234"]) await expect(page.getByText(text, { exact: true })).toBeVisible();
  await button(page, "Confirm").click();
  await expect(page.getByText("505 Taka has been paid successfully.")).toBeVisible();
  await button(page, "OK").click();
  await button(page, "Copy Meter Token").click();
  await says(page, "successfully copied");
  await app.back();
  await expect(page.getByText("Available balance")).toBeVisible();

  await button(page, "Pay Bill").click();
  await button(page, "Bill payment history").click();
  await button(page, /BREB.* [AP]M/).click();
  await expect(page.getByText("Meter Token")).toBeVisible();
});

test("a bill is paid and kept, and asked for again it has been paid", async ({ app, page }) => {
  await button(page, "Pay Bill").click();
  await openBiller(page, "Electricity", "DPDC (Postpaid)");
  const fill = async () => {
    await field(page, "Account Number").fill("55512345");
    await field(page, "Bill Year-Month").click();
    await button(page, "Previous year").click();
    await button(page, /^March/).click();
    await button(page, "Select").click();
  };
  await fill();
  await app.back();
  await button(page, "DPDC (Postpaid)").click();
  await expect(field(page, "Bill Year-Month")).toHaveValue("");
  await fill();
  await page.getByRole("checkbox").click();
  await field(page, "Reference name").fill("Office");
  await button(page, "Next").click();
  await typePin(page);
  await button(page, "Confirm").click();
  await expect(page.getByText("Bill Paid Successfully")).toBeVisible({ timeout: 10_000 });
  await button(page, "Go to home").click();

  await button(page, "Pay Bill").click();
  await button(page, "Manage (3)").click();
  await button(page, /Office/).click();
  await field(page, "Bill Year-Month").click();
  await button(page, "Previous year").click();
  await button(page, /^March/).click();
  await button(page, "Select").click();
  await button(page, "Next").click();
  await expect(page.getByText("Bill Has been Paid")).toBeVisible();
});

test("a postpaid electricity bill and the bill of a credit card are paid", async ({ app, page }) => {
  await button(page, "Pay Bill").click();
  await openBiller(page, "Electricity", "Palli Bidyut (Postpaid)");
  await field(page, "Account Number").fill("123456");
  await field(page, "Bill Year-Month").click();
  await button(page, "Select").click();
  await button(page, "Next").click();
  await expect(page.getByText("28 December 2026")).toBeVisible();
  await field(page, "PIN").fill(pin);
  await button(page, "Confirm").click();
  await app.slideToConfirm();
  await expect(page.getByText("Payment Successful")).toBeVisible();
  await button(page, "Go to Home").click();

  await button(page, "Pay Bill").click();
  await openBiller(page, "Credit Card", "Visa Credit Card");
  await button(page, /1111/).click();
  await field(page, "Amount").fill("9999");
  await expect(page.getByText("Insufficient balance")).toBeVisible();
  await field(page, "Amount").fill("500");
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(page.getByText("৳510.00")).toBeVisible();
  await app.slideToConfirm();
  await expect(page.getByText("Payment success")).toBeVisible();
});

test("a saved bill gets another name and a reminder, and is let go", async ({ app, page }) => {
  await button(page, "Pay Bill").click();
  await button(page, "Manage (2)").click();
  await button(page, "Edit").first().click();
  await expect(field(page, "Reference name")).toHaveValue("Home");
  await field(page, "Reference name").fill("Our flat");
  await app.fault({ method: "PATCH", status: 500 });
  await button(page, "Save").click();
  await says(page, "Failed");
  await button(page, "Save").click();
  await says(page, "Update Success");
  await page.getByRole("switch", { name: "Reminder for Our flat" }).click();
  await expect(page.getByRole("switch", { name: "Reminder for Our flat" })).toBeChecked();
  await button(page, "Delete").first().click();
  await button(page, "Unlink").click();
  await says(page, "Delete Successful");
  await expect(page.getByText("Our flat")).toHaveCount(0);
  await app.back();
  await expect(button(page, "Manage (1)")).toBeVisible();
});

test("older payments follow where ten don't fill the screen", async ({ app, page }) => {
  const paymentsOf = (month: number) =>
    Array.from({ length: 10 }, (_, at) => ({ Id: `${month}-${at}`, full_nm: `Bill ${month}-${at}`, Status: 1, CreatedAt: `2026-0${month}-1${at}T10:00:00` }));
  for (const month of [9, 8]) await app.fault({ path: "get-billhistory", body: { issuccess: true, payload: paymentsOf(month) } });
  await page.setViewportSize({ width: 412, height: 1100 });
  await button(page, "Pay Bill").click();
  await button(page, "Bill payment history").click();
  await expect(button(page, /Bill 9-9/)).toBeVisible();
  await expect(button(page, /^Bill 8-0/)).toBeAttached();
});

test("a phone is recharged", async ({ app, page }) => {
  await button(page, "See others").click();
  await button(page, "Mobile Recharge").click();
  await page.getByRole("searchbox").fill("01911223344");
  await button(page, /01911223344/).click();
  await button(page, "Banglalink").click();
  await field(page, "Amount").fill("19");
  await expect(page.getByText("The amount have to be equal or more than 20.")).toBeVisible();
  await field(page, "Amount").fill("50");
  await button(page, "Continue").click();
  await page.getByRole("radio", { name: "Prepaid" }).check();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
  await expect(page.getByText("Request received successfully")).toBeVisible();
  await button(page, "Go to home").click();
  await expect(button(page, /Banglalink/).first()).toContainText("৳50.00");
});
