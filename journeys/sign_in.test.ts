/*
 * Follows people through signing in: by phone, by Google, as a guest, at the checkout and with
 * credentials that are refused. The usual path is number, code from the SMS, then personal details
 * for those who are new. Faults set on single paths make the services slow or unwilling, and have
 * to be set before the step that sends the request. The outcome is read from the screen, from what
 * the app has stored and from the requests that the services received.
 */
import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { type App, button, expect, gulshan, heading, says, tab, test } from "./app.ts";

async function typeNumber(page: Page, number: string): Promise<void> {
  await page.getByLabel("Mobile Number").fill(number);
  await button(page, "CONTINUE").click();
}

/** The code in the last SMS, once it has been sent. */
async function sentCode(app: App, page: Page): Promise<string> {
  // The heading shows that the app has moved on to the code; read earlier, the last SMS might be
  // missing or belong to a previous attempt.
  await expect(heading(page, "Mobile Number Verification")).toBeVisible();
  return app.lastCode();
}

async function typeCode(page: Page, code: string): Promise<void> {
  await page.getByLabel("OTP code").fill(code);
  await button(page, "CONTINUE").click();
}

test("a new customer signs in by phone, tells who they are and is asked for the place", async ({ app, page }) => {
  await app.open();
  await button(page, "Continue with Phone").click();
  await typeNumber(page, "01711000000");
  await expect(page.getByText("Resend code in 02:00")).toBeVisible();
  await typeCode(page, await sentCode(app, page));

  await expect(heading(page, "Confirm your information")).toBeVisible();
  await page.getByLabel("Full Name*").fill("ab");
  await expect(page.getByText("Please enter at least 3 characters")).toBeVisible();
  // With the blank that keyboards leave behind what they offer.
  await page.getByLabel("Full Name*").fill("Rahim ");
  await page.getByLabel("Email").fill("rahim@example.com ");
  // The date of birth is still missing, so this first attempt has to be stopped by the form.
  await button(page, "CONTINUE").click();
  await expect(page.getByText("Please enter a value")).toBeVisible();

  await page.getByLabel("Date of birth*").click();
  await button(page, /choose a year/).click();
  await button(page, "2000").click();
  // The same button shows month and year. The locator is resolved anew on each turn, so the loop
  // sees the month change as it steps back.
  const month = button(page, /choose a year/);
  while (!(await month.textContent())?.startsWith("March")) await button(page, "Previous month").click();
  await button(page, "5 March 2000").click();
  await button(page, "OK").click();
  await expect(page.getByLabel("Date of birth*")).toHaveValue("05-03-2000");
  await button(page, "CONTINUE").click();

  await expect(heading(page, "Confirm your information")).toBeHidden();
  await expect(button(page, "Back")).toBeHidden();
  const [sent] = await app.requests("/v3/customers/", "PUT");
  // The blanks are gone, and 05-03-2000 on the screen has become 2000-03-05. The gender was never
  // touched: it is what the form starts with.
  expect(sent?.body).toEqual({ name: "Rahim", gender: "Male", email: "rahim@example.com", dob: "2000-03-05", is_old_user: 0 });
  expect(await app.stored("user_name")).toBe("Rahim");
});

test("trouble with the code is told, and a way on is left", async ({ app, page }) => {
  await app.open();
  await button(page, "Continue with Phone").click();
  // The service's own waiting time replaces the usual two minutes: 95 seconds are shown as 01:35.
  await app.fault({ path: "/shoot-otp", status: 429, body: { message: "Wait", retry_after: 95 } });
  await typeNumber(page, "01711000000");
  await expect(page.getByText("Resend code in 01:35")).toBeVisible();

  await app.fault({ path: "/validate-otp", status: 406, body: { message: "That is not the code", left_try: 2 } });
  await typeCode(page, "1234");
  await says(page, "That is not the code");
  // A wrong code stays in the field to be corrected, so the next attempt can press the button
  // without typing.
  await expect(page.getByLabel("OTP code")).toHaveValue("1234");

  // Too many attempts end this code for good: after the dialog the app is back at the number,
  // which is typed again below.
  await app.fault({ path: "/validate-otp", status: 429, body: {} });
  await button(page, "CONTINUE").click();
  await expect(heading(page, "Invalid OTP")).toBeVisible();
  await button(page, "Ok, I Understand").click();

  // With nothing to wait for, the button to resend is there at once instead of a countdown.
  await app.fault({ path: "/shoot-otp", status: 429, body: { retry_after: 0 } });
  await typeNumber(page, "01711000000");
  // A reply that has no failing status but doesn't confirm the sending must not start the
  // countdown. The next press gets through and does.
  await app.fault({ path: "/shoot-otp", body: { message: "Nothing sent" } });
  await button(page, "Resend code").click();
  await says(page, "An Error Has Occurred!");
  await button(page, "Resend code").click();
  await expect(page.getByText("Resend code in 02:00")).toBeVisible();
});

test("a right code that signed nobody in makes way for a new one", async ({ app, page }) => {
  await app.open();
  await app.fault({ path: "/continue-with-kit", status: 502 });
  await app.signInByPhone("01711000000");
  await says(page, "An Error Has Occurred!");
  // The code was accepted and only the step after it failed, so it is taken away, unlike a wrong
  // one, which stays.
  await expect(page.getByLabel("OTP code")).toHaveValue("");
  await button(page, "Resend code").click();
  await expect(page.getByText("Resend code in 02:00")).toBeVisible();
  await typeCode(page, await app.lastCode());
  await expect(heading(page, "Confirm your information")).toBeVisible();
});

test("a sign-in that was left signs nobody in", async ({ app, page }) => {
  await app.open();
  await button(page, "Continue with Phone").click();
  await typeNumber(page, "01712345678");
  await app.fault({ path: "/continue-with-kit", waitMs: 700 });
  // Listening starts before the code is typed, or the answer could pass unheard.
  const answered = page.waitForResponse(/continue-with-kit/);
  await typeCode(page, await sentCode(app, page));
  // Going back counts only while the request is on its way; earlier, there would be no sign-in to
  // abandon.
  await expect.poll(() => app.requests("/continue-with-kit")).toHaveLength(1);
  await app.back();
  // The late answer has to arrive first. Checked sooner, the store would be empty even if the app
  // went on to sign the customer in.
  await answered;
  await expect(button(page, "CONTINUE")).toBeVisible();
  expect(await app.stored("is_logged_in")).toBeNull();
});

test("its last step can't be left while it is sent", async ({ app, page }) => {
  await app.open();
  await app.signInByPhone("01711000000");
  await page.getByLabel("Full Name*").fill("Rahim");
  await page.getByLabel("Date of birth*").click();
  // No day is picked: the calendar opens with one that can be confirmed.
  await button(page, "OK").click();
  await app.fault({ path: "/v3/customers/", waitMs: 700 });
  await button(page, "CONTINUE").click();
  await expect.poll(() => app.requests("/v3/customers/", "PUT")).toHaveLength(1);
  // Pressed within the 700 milliseconds that the answer takes. The app goes on to the question of
  // the place, not back, and keeps the name.
  await app.back();
  await expect(heading(page, "Location access is Important")).toBeVisible();
  expect(await app.stored("user_name")).toBe("Rahim");
});

test("the code in the SMS signs in by itself, and once", async ({ app, page }) => {
  // With a place already known, a returning customer lands on the home page without being asked
  // for one.
  await app.remember({ location_data: gulshan });
  await app.open();
  await button(page, "Continue with Phone").click();
  // Stored numbers begin with +88, while the field takes them from the 0 on, so three characters
  // are cut.
  await typeNumber(page, nusrat.mobile.slice(3));
  const code = await sentCode(app, page);
  // The wait keeps the first check open while the same SMS arrives again; a second check would
  // then show in the count below.
  await app.fault({ path: "/validate-otp", waitMs: 300, afterwards: true });
  // The function runs in the page, where variables of the test don't exist, so the text is handed
  // over as an argument.
  await page.evaluate((text) => {
    const { phone } = globalThis as unknown as { phone: { receiveSms(text: string): void } };
    phone.receiveSms(text);
    phone.receiveSms(text);
  }, `Your Zelvo code is ${code}. Tell it to nobody.`);
  await expect(tab(page, "Home")).toBeVisible();
  expect(await app.requests("/validate-otp")).toHaveLength(1);
  expect(await app.requests("/continue-with-kit")).toHaveLength(1);
});

test("a guest signs in at the checkout and goes on with the same cart and place", async ({ app, page }) => {
  // Set before the page's own scripts run. It has to equal the guest_id of the cart, or the app
  // would look for another guest's cart.
  await page.addInitScript(() => localStorage.setItem("device.id", "phone-of-a-guest"));
  await app.fillCart({ customer_id: 0, guest_id: "phone-of-a-guest" });
  await app.rememberGuest();
  await app.open();
  await expect(tab(page, "Cart")).toContainText("1");
  await tab(page, "Cart").click();
  await expect(heading(page, "My cart (1)")).toBeVisible();
  await button(page, "Check out").click();
  await expect(heading(page, "Sign up or login")).toBeVisible();
  await button(page, "Continue with Phone").click();
  await typeNumber(page, nusrat.mobile.slice(3));
  await typeCode(page, await sentCode(app, page));
  // The way leads back to the cart that asked for the sign-in, not to the home page.
  await expect(heading(page, "My cart (1)")).toBeVisible();
  expect(await app.stored("location_data")).toBe(gulshan);
  expect(await app.stored("is_guest_logged_in")).toBeNull();
  // Asked of the service directly, under the customer's id: what the screen shows could still be
  // the guest's cart. The list must hold exactly this one item.
  const reply = await fetch(`${app.url}/cart/api/v1/carts/?customer_id=${nusrat.id}&status=created`);
  const [cart] = (await reply.json()) as { cart_items: { service_id: number; quantity: number }[] }[];
  expect(cart?.cart_items).toMatchObject([{ service_id: 12, quantity: 2 }]);
});

test("a customer without a number gives one on the way to the order", async ({ app, page }) => {
  await app.fillCart({ customer_id: tanvir.id });
  await app.remember({
    is_logged_in: "true",
    location_data: gulshan,
    user_id: String(tanvir.id),
    user_name: tanvir.name!,
    remember: tanvir.rememberToken,
  });
  // The home page would learn his number from the profile.
  await app.fault({ path: `/v1/customers/${tanvir.id}`, method: "GET", status: 500, times: 9 });
  await app.open();
  await tab(page, "1 Cart").click();
  await typeNumber(page, "01611000000");
  // Long enough for the step back below to fall within the sending.
  await app.fault({ path: "/edit/mobile", waitMs: 1500 });
  await typeCode(page, await sentCode(app, page));
  // What is on its way can't be left.
  await expect(page.getByText("Please wait...")).toBeVisible();
  await app.back();
  await expect(tab(page, "1 Cart")).toBeVisible();
  // Typed as 01611000000, stored with the country's prefix.
  expect(await app.stored("phone")).toBe("+8801611000000");
  // Only the remember token was stored at the start, so the app must have obtained this one itself
  // before changing the number.
  expect((await app.requests("/edit/mobile"))[0]?.headers.authorization).toBe(`Bearer ${tanvir.jwt}`);
});

test("an unknown Google account registers with a verified number", async ({ app, page }) => {
  await app.open();
  await app.fault({ path: "/login/gmail", body: { code: 403, message: "This account is blocked" } });
  // Two quick taps must not open the choice of accounts twice: the next click fails if it finds
  // two buttons of that name.
  await button(page, "Continue with Google").dblclick();
  await button(page, /Rafiq Hasan/).click();
  await says(page, "This account is blocked");

  // This time the service answers for itself. It doesn't know the account, so a number is asked
  // for.
  await button(page, "Continue with Google").click();
  await button(page, /Rafiq Hasan/).click();
  await typeNumber(page, "01811000000");
  await typeCode(page, await sentCode(app, page));
  await expect(heading(page, "Confirm your information")).toBeVisible();
  // The address comes from the Google account; nobody typed it.
  await expect(page.getByLabel("Email")).toHaveValue("rafiq.hasan@example.com");
  const [sent] = await app.requests("/v2/register/gmail");
  expect(sent?.body).toMatchObject({ email: "rafiq.hasan@example.com", from: "customer-app" });
});

test("someone new looks around as a guest", async ({ app, page }) => {
  await app.open();
  await expect(button(page, "Skip")).toBeVisible();
  await page.context().setOffline(true);
  await button(page, "Skip").click();
  await says(page, "Internet Connection Unavailable");
  // A failed attempt may leave no mark of a guest, or the next start would take the newcomer for
  // one.
  expect(await app.stored("is_guest_logged_in")).toBeNull();
  await page.context().setOffline(false);
  await button(page, "Skip").click();
  await expect(button(page, "Skip")).toBeHidden();
  expect(await app.stored("is_guest_logged_in")).toBe("true");
});

test("a token that the services refuse makes nobody look like a newcomer", async ({ app, page }) => {
  await app.fillCart({ customer_id: nusrat.id });
  // The outdated token comes after the spread, so it replaces the valid one while the rest of the
  // customer stays.
  await app.rememberCustomer({ ...nusrat, rememberToken: "outdated" });
  await app.open();
  await says(page, "Some orders and bills couldn’t be loaded");
  await tab(page, "Orders").click();
  await expect(heading(page, "This couldn’t be loaded")).toBeVisible();
  await expect(page.getByText("You are not authorised to see this.")).toBeVisible();
  await tab(page, "Cart").click();
  // The cart still offers the checkout although the orders were refused.
  await expect(button(page, "Check out")).toBeVisible();
});
