import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { greenGrocery, nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { type App, button, expect, heading, says, tab, test } from "./app.ts";
import { test as onPhone } from "./phone.ts";

const number = (msisdn: string) => msisdn.slice(2);

async function typeCode(app: App, page: Page): Promise<void> {
  await expect(heading(page, "OTP Verification").last()).toBeVisible();
  await page.getByLabel("OTP code").fill(await app.lastCode());
  await button(page, "Continue").click();
}

async function typePin(page: Page, pin: string): Promise<void> {
  await page.getByRole("textbox", { name: "PIN", exact: true }).fill(pin);
  await button(page, "Continue").click();
}

test("a typed PIN isn't told to apps that read the screen", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.open({ link: "https://www.zelvo.example/dl/zelvo-pay" });
  const field = page.getByLabel("PIN");
  await field.pressSequentially(tanvirsWallet.pin);
  await expect(field).toHaveValue(tanvirsWallet.pin);
  const browser = await page.context().newCDPSession(page);
  const told = JSON.stringify(await browser.send("Accessibility.getFullAXTree"));
  expect(told.includes(tanvirsWallet.pin)).toBe(false);
});

test("a customer signs in to the wallet on this phone: number, code, PIN; the next time the PIN is enough", async ({ app, page }) => {
  await app.rememberCustomer(tanvir);
  await app.open();
  await button(page, "Zelvo Pay Beta").click();
  await button(page, "Log In/Create Zelvopay Wallet").click();
  await page.getByLabel("Mobile Number").fill("01211223344");
  await expect(button(page, "Next")).toBeDisabled();
  await page.getByLabel("Mobile Number").fill(number(greenGrocery.msisdn));
  await button(page, "Next").click();
  await expect(page.getByText("Sorry, your number is already registered as a merchant.")).toBeVisible();
  await button(page, "OK").click();

  await button(page, "Zelvo Pay Beta").click();
  await button(page, "Log In/Create Zelvopay Wallet").click();
  await page.getByLabel("Mobile Number").fill(number(tanvirsWallet.msisdn));
  await button(page, "Next").click();
  await expect(page.getByText("880191****344")).toBeVisible();
  await expect(page.getByText("Resend code in 0")).toBeVisible();
  await page.getByLabel("OTP code").fill("00000");
  await button(page, "Continue").click();
  await expect(page.getByText("OTP must be 6 digit")).toBeVisible();
  await typeCode(app, page);

  await typePin(page, "11111");
  await expect(page.getByText("Pin must be 6 digits")).toBeVisible();
  await button(page, "OK").click();
  await typePin(page, "111111");
  await expect(page.getByText("PIN or user not matched")).toBeVisible();
  await button(page, "OK").click();
  await typePin(page, tanvirsWallet.pin);
  await expect(page.getByText("PIN Verification")).toBeHidden();
  await expect.poll(() => app.requests("account/balance/8801911223344")).toHaveLength(1);

  // Who doesn't know the PIN gets to see nothing, also when little is known of the wallet: the way back leads out of it.
  await page.reload();
  await app.fault({ path: "user_app_config", status: 500, times: 99 });
  await button(page, "Zelvo Pay Beta").click();
  await expect(button(page, "Try Again")).toBeVisible();
  await expect(button(page, "Account & Settings")).toBeHidden();
  await app.call("DELETE", "/_control/faults");
  await button(page, "Try Again").click();
  await expect(page.getByText("Enter your 6 digit pin")).toBeVisible();
  await app.back();
  await expect(heading(page, "Popular Near You")).toBeVisible();
  expect(await app.requests("account/balance")).toHaveLength(1);
});

test("a wallet that is open on another phone is set free with its PIN, which isn't asked for again", async ({ app, page }) => {
  await app.control("wallet", { msisdn: tanvirsWallet.msisdn, deviceId: "another phone" });
  await app.rememberCustomer(tanvir);
  await app.open({ link: "https://www.zelvo.example/dl/zelvo-pay" });
  await button(page, "Logout from other devices").click();
  await typePin(page, "111111");
  await says(page, "Wallet disconnect failed, Please try again later. Your PIN is wrong.");
  await typePin(page, tanvirsWallet.pin);
  await button(page, "Login").click();
  await typeCode(app, page);
  await expect.poll(() => app.requests("account/balance")).toHaveLength(1);
  await expect(page.getByText("Enter your 6 digit pin")).toBeHidden();
});

test("a forgotten PIN is replaced for the number that the code has proved", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.open({ link: "https://www.zelvo.example/dl/zelvo-pay" });
  await button(page, "Reset PIN").click();
  await page.getByLabel("Mobile Number").fill(number(nusratsWallet.msisdn));
  await button(page, "Continue").click();
  await expect(page.getByText("880171****678")).toBeVisible();
  await typeCode(app, page);
  await page.getByLabel("Create new PIN").fill("928374");
  await button(page, "Continue").click();
  await page.getByLabel("Confirm new PIN").fill("928375");
  await button(page, "Confirm").click();
  await expect(page.getByText("This PIN doesn’t match. Please retry.")).toBeVisible();
  await page.getByLabel("Confirm new PIN").fill("928374");
  await button(page, "Confirm").click();
  await button(page, "Ok, login in").click();
  const [sent] = await app.requests("setNewPin");
  expect(sent?.body.msisdn).toBe(nusratsWallet.msisdn);
  // Tanvir's own PIN is what it was.
  await typePin(page, tanvirsWallet.pin);
  await expect.poll(() => app.requests("account/balance")).toHaveLength(1);
});

test("a PIN is changed by whoever knows it", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.openWallet(tanvirsWallet);
  await button(page, "Account & Settings").click();
  await button(page, "Change pin").click();
  const change = async (current: string) => {
    await page.getByLabel("Enter your current 6 digit PIN").fill(current);
    await button(page, "Continue").click();
    await page.getByLabel("Create new PIN").fill("928374");
    await button(page, "Continue").click();
    await page.getByLabel("Confirm new PIN").fill("928374");
    await button(page, "Confirm").click();
  };
  await change("111111");
  await expect(page.getByText("Your PIN is wrong.")).toBeVisible();
  await button(page, "OK").click();
  await change(tanvirsWallet.pin);
  await expect(page.getByText("PIN changed successfully")).toBeVisible();
});

test("whoever is signed out in the middle of something reads why, and signs in again", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.openWallet(tanvirsWallet);
  await button(page, "Send Money").click();
  await page.getByRole("searchbox").fill(number(nusratsWallet.msisdn));
  await app.fault({ path: "has-cust-wallet", status: 403, body: { message: "Your phone has been signed out." } });
  await button(page, new RegExp(number(nusratsWallet.msisdn))).click();
  await expect(heading(page, "Your phone has been signed out.")).toBeVisible();
  await expect(page.getByRole("alert")).toBeHidden();
  await button(page, "Log In/Create Zelvopay Wallet").click();
  await page.getByLabel("Mobile Number").fill(number(tanvirsWallet.msisdn));
  await button(page, "Next").click();
  await typeCode(app, page);
  await typePin(page, tanvirsWallet.pin);
  await expect(button(page, "Send Money")).toBeVisible();
});

test("a new customer opens a wallet", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  await app.open({ link: "https://www.zelvo.example/dl/zelvo-pay" });
  await button(page, "Log In/Create Zelvopay Wallet").click();
  await page.getByLabel("Mobile Number").fill("01811223344");
  await button(page, "Next").click();
  await typeCode(app, page);

  const refused = async (text: string) => {
    await button(page, "Confirm").click();
    await expect(page.getByText(text)).toBeVisible();
    await button(page, "OK").click();
  };
  await refused("Please agree to the terms and conditions");
  await page.getByRole("checkbox").click();
  await refused("Please enter a valid first name");
  await page.getByLabel("First Name").fill("Nusrat");
  await page.getByLabel("Last Name").fill("Jahan");
  await page.getByLabel("New PIN", { exact: true }).fill("928374");
  await page.getByLabel("Confirm PIN", { exact: true }).fill("928375");
  await refused("PINs do not match");
  await page.getByLabel("Confirm PIN", { exact: true }).fill("928374");
  await refused("Please select your date of birth");
  await button(page, "Date Of Birth").click();
  await button(page, "Confirm").last().click();
  await button(page, "Confirm").click();
  await expect(page.getByText("Verify your identity")).toBeVisible();
  const [sent] = await app.requests("open-account");
  expect(sent?.body).toMatchObject({ msisdn: "8801811223344", gender: "o", keyword: "regn", walletType: "111", platformMsisdn: "8801712345678" });

  // The new PIN counts as given.
  await app.back();
  await expect(button(page, "Complete eKYC")).toBeVisible();
});

onPhone("the wallet opens on a phone, and leaves it with the customer", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.openWallet(tanvirsWallet);
  await expect.poll(() => app.requests("account/balance")).toHaveLength(1);
  const [sent] = await app.requests("pin-check");
  expect(sent).toMatchObject({ headers: { "platform-name": "android" }, body: { deviceId: app.deviceId, platformMsisdn: tanvirsWallet.msisdn } });
  expect(app.preferences.get("msisdn")).toBe(tanvirsWallet.msisdn);

  for (const method of ["initialize", "logout"]) app.answers[`SocialLogin.${method}`] = () => undefined;
  await app.back();
  await tab(page, "Menu").click();
  await button(page, "Log out").click();
  await button(page, "Logout").click();
  await expect.poll(() => app.requests("unbind-platform")).toHaveLength(1);
  await expect(button(page, "Continue with Phone")).toBeVisible();
  expect([await app.stored("token"), app.preferences.get("msisdn")]).toEqual([null, undefined]);
});
