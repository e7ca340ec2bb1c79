import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { type App, button, expect, field, heading, says, test, webPage } from "./app.ts";

const { pin } = nusratsWallet;

test.beforeEach(async ({ app }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
});

/** On the gateway's page. */
const agree = (page: Page) => webPage(page).getByText("Yes, go on").click();

/** Among the mobile wallets that can be linked. */
async function chooseNagad(page: Page): Promise<void> {
  await button(page, "Nagad").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
}

/** From the amount to the slide, which is done. */
async function confirm(app: App, page: Page, amount: string): Promise<void> {
  await field(page, "Amount").fill(amount);
  await button(page, "Next").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Confirm").click();
  await expect(page.getByRole("slider")).toBeVisible();
  await app.slideToConfirm();
}

/** ৳500 from a new card, up to the receipt. */
async function addFromCard(app: App, page: Page): Promise<void> {
  await field(page, "Card").first().fill("4111111111111111");
  await field(page, "Expiry date").fill("1229");
  await field(page, "Security Code").fill("123");
  await field(page, "Card holder name").fill("Nusrat Jahan");
  await button(page, "Next").click();
  await confirm(app, page, "500");
  await agree(page);
  await expect(page.getByText("Add Money successful")).toBeVisible();
}

test("money comes from a card, which is kept for the next time", async ({ app, page }) => {
  await button(page, "Add Money").first().click();
  await expect(button(page, "VISA")).toBeVisible();
  await button(page, "VISA").click();
  await expect(page.getByText("Card (1)")).toBeVisible();
  await button(page, "Add new").click();
  await field(page, "Card").first().fill("5555555555554444");
  await expect(page.getByText("Card type must be VISA")).toBeVisible();
  await addFromCard(app, page);
  await button(page, "Save and go home").click();
  await says(page, "Account linked successfully");
  await expect(button(page, /Add Money/).last()).toContainText("৳495.00");
});

test("whoever was signed out behind a receipt hears that the card isn't kept", async ({ app, page }) => {
  await button(page, "Add Money").first().click();
  await button(page, "VISA").click();
  await button(page, "Add new").click();
  await addFromCard(app, page);
  await app.fault({ path: "linked-account", status: 403, times: 99, body: {} });
  await button(page, "Save and go home").click();
  await says(page, "Account link failed");
  await expect(heading(page, "Session Expired Please Login")).toBeVisible();
});

test("a bank account is linked on the bank's page, and money comes from it", async ({ app, page }) => {
  await app.fault({ path: "feature-source", status: 500 });
  await button(page, "Add Money").first().click();
  await expect(button(page, "Try Again")).toBeVisible();
  await app.fault({ path: "/source-gateway", status: 500 });
  await button(page, "Try Again").click();
  // Banks, cards and mobile wallets are asked for at once: it hits whichever arrives first.
  await expect(page.getByText("These couldn't be loaded")).toHaveCount(1);
  await expect(button(page, /^(VISA|Nagad)$/).first()).toBeVisible();
  await button(page, "Try Again").click();
  await app.fault({ path: "linked-account", status: 500, times: 2 });
  await button(page, "MTB Bank").click();
  await button(page, "Try Again").click();
  await button(page, "Edit").click();
  await button(page, "Close").click();
  await button(page, "Add new").click();
  await button(page, "Next").click();
  await expect(page.getByText("Routing number cannot be empty")).toBeVisible();
  await field(page, "Account holder name").fill("Nusrat Jahan");
  await field(page, "Account number").fill("1301000999999");
  await field(page, "Routing number").fill("145260434");
  await app.fault({ path: "/wallet/pages/", status: 500 });
  await button(page, "Next").click();
  await button(page, "Try Again").click();
  await agree(page);
  await expect(page.getByText("Account link success")).toBeVisible();
  await button(page, "OK").click();
  await confirm(app, page, "1,000");
  await agree(page);
  await expect(page.getByText("Add Money successful")).toBeVisible();
  await app.back();
  await expect(button(page, /Add Money/).last()).toContainText("৳995.00Charge: ৳5.00");
});

test("a mobile wallet is linked, however often the answer is lost, and gets a name", async ({ app, page }) => {
  await button(page, "Add Money").first().click();
  await button(page, "Nagad").click();
  await button(page, "Add new").click();
  await app.fault({ path: "verify-link", status: 500, afterwards: true });
  await app.fault({ path: "linked-account/migrate", status: 500, afterwards: true });
  await agree(page);
  await expect(page.getByText("Is 01712345678 the account that you want to link?")).toBeVisible();
  await button(page, "Yes").click();
  await expect(page.getByText("This account is already linked or something went wrong")).toBeVisible();
  await button(page, "Try Again").click();
  await expect(page.getByText("01712345678 is your MFS account number")).toBeVisible();
  await app.back();
  await button(page, "OK").click();
  await field(page, "Write account name").fill("My Nagad");
  await button(page, "Save and next").click();
  await button(page, "OK").click();
  await expect(page.getByText("My Nagad").last()).toBeVisible();
  await button(page, "৳500").click();
  await expect(button(page, "Next")).toBeEnabled();
});

async function openTransfer(page: Page): Promise<void> {
  await button(page, "See others").click();
  await page.getByRole("dialog").getByRole("button", { name: "Transfer Money" }).click();
}

test("money goes to a bank account that is typed, and to a mobile wallet", async ({ app, page }) => {
  await openTransfer(page);
  await expect(button(page, "See more")).toBeVisible();
  await button(page, "See more").click();
  await page.getByRole("searchbox").fill("mdb");
  await page.getByRole("dialog").getByRole("button", { name: "MDB Bank" }).click();
  await field(page, "Account Holder Name").fill("Rahim Uddin");
  await field(page, "Account Number").fill("1234-1234567890");
  await field(page, "Bank Routing Number").fill("145260434");
  await button(page, "Next").click();
  await expect(page.getByRole("radio", { name: "Instant Transfer" })).toBeDisabled();
  await expect(page.getByRole("radio", { name: "Regular Transfer" })).toBeChecked();
  await button(page, "Next").click();
  await confirm(app, page, "500");
  await expect(heading(page, "Success")).toBeVisible();
  await expect(page.getByText("৳505.0").last()).toBeVisible();
  await button(page, "Save and go home").click();
  await says(page, "Account saved successfully");

  await app.control("moves", { status: "pending" });
  await openTransfer(page);
  await button(page, "bKash").click();
  await button(page, /Mother/).click();
  await app.fault({ path: "account/balance", status: 500, times: 99 });
  await confirm(app, page, "100");
  await expect(page.getByText("Request successful")).toBeVisible();
  await expect(page.getByText("৳…")).toBeVisible();
  await app.call("DELETE", "/_control/faults");
  await button(page, "Hide balance").click();
  await button(page, "Show balance").click();
  await expect(page.getByText("৳5885.0")).toBeVisible();
});

test("cards and mobile wallets are linked with the PIN, and let go again", async ({ app, page }) => {
  await button(page, "Linked Accounts").click();
  await button(page, "Link Cards").click();
  // Linked for payments, where its number was hidden.
  await expect(page.getByText("**** **** **** 1111")).toBeVisible();
  await button(page, "Unlink card 1111").click();
  await page.getByRole("dialog").getByRole("button", { name: "Unlink" }).click();
  await expect(page.getByText("You don’t have linked")).toBeVisible();
  await button(page, "Add New Account").click();
  await field(page, "Full Name").fill("Nusrat Jahan");
  await field(page, "Card Number").fill("4111111111114242");
  // Whether a card has expired is for its bank to say.
  await field(page, "Valid till").fill("1220");
  await button(page, "Link a Card").click();
  await expect(page.getByText("Please fill all the fields")).toBeVisible();
  await button(page, "OK").click();
  const [number, code] = [field(page, "Card Number"), page.getByLabel("CVV")];
  await number.fill("378282246310005");
  await code.pressSequentially("12345");
  await expect(code).toHaveValue("1234");
  await number.fill("4111111111114242");
  await expect(code).toHaveValue("");
  await code.fill("123");
  await button(page, "Link a Card").click();
  await field(page, "PIN").fill("111111");
  await button(page, "Continue").click();
  await expect(page.getByText("PIN or user not matched")).toBeVisible();
  await button(page, "OK").click();
  expect(await app.requests("create-card")).toHaveLength(0);
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await expect(page.getByText("You just added a new card")).toBeVisible();
  await app.back();
  await expect(page.getByText("**** **** **** 4242")).toBeVisible();
  await button(page, "Unlink card 4242").click();
  await button(page, "Cancel").click();
  // The same behind the row, when it is pushed aside.
  await button(page, "Unlink").click();
  await page.getByRole("dialog").getByRole("button", { name: "Unlink" }).click();
  await expect(page.getByText("You don’t have linked")).toBeVisible();
  await app.back();

  await button(page, "Link MFS Accounts").click();
  await button(page, "Add New Account").click();
  await chooseNagad(page);
  await agree(page);
  await expect(page.getByText("You just added a new MFS account")).toBeVisible();
  await app.back();
  await expect(page.getByText("01712345678", { exact: true })).toBeVisible();

  // What is linked here can be used, and what goes here is gone everywhere.
  await app.back();
  await app.back();
  await button(page, "Add Money").first().click();
  await button(page, "Nagad").click();
  await expect(page.getByText("01712345678", { exact: true })).toBeVisible();
  await app.back();
  await app.back();
  await button(page, "Linked Accounts").click();
  await button(page, "Link MFS Accounts").click();
  await button(page, "Unlink 01712345678").click();
  await page.getByRole("dialog").getByRole("button", { name: "Unlink" }).click();
  await expect(page.getByText("You don’t have linked")).toBeVisible();
  await app.back();
  await app.back();
  await button(page, "Add Money").first().click();
  await button(page, "Nagad").click();
  await expect(page.getByText("MFS account not found")).toBeVisible();
});

test("a mobile wallet that can't be linked says why, in the gateway's words where it has some", async ({ app, page }) => {
  await button(page, "Linked Accounts").click();
  await button(page, "Link MFS Accounts").click();
  await button(page, "Add New Account").click();
  await app.fault({ path: "mfsinapi/link-account/link-list", body: { issuccess: true, payload: [] }, times: 9 });
  for (const [path, message] of [["create-link"], ["verify-link", "This wallet is blocked"]] as const) {
    await app.fault({ path, body: { issuccess: false, message } });
    await chooseNagad(page);
    if (path === "verify-link") await agree(page);
    await expect(page.getByText(message ?? "Account Link Failed", { exact: true })).toBeVisible();
    await button(page, "OK").click();
  }
});
