/*
 * Walks through what lies behind the menu and the inbox: the profile, signing out, a guest's
 * social sign-in, help, the code for friends and messages. A test puts a session into the app's
 * storage, opens the app and goes on from the menu or the inbox. Results are checked on the screen
 * and, where the screen could mislead, in the requests that the services received or in what the
 * app has stored. Faults are set just before the step that is meant to meet them.
 */
import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { type App, button, expect, gulshan, heading, test, webPage } from "./app.ts";

const openMenu = (page: Page) => page.getByRole("navigation", { name: "Main" }).getByRole("button", { name: "Menu" }).click();

async function signedIn(app: App, customer = tanvir): Promise<void> {
  // The session is written straight into storage, so no sign-in runs. It has to be there before
  // app.open, which starts the app with it. The id is turned into text like the other values.
  await app.remember({
    is_logged_in: "true",
    location_data: gulshan,
    user_id: String(customer.id),
    user_name: customer.name!,
    phone: customer.mobile,
    remember: customer.rememberToken,
    jwt: customer.jwt,
    referral: customer.referral,
  });
  await app.open();
}

test("a customer changes the profile: what is sent is what the dialog shows", async ({ app, page }) => {
  await signedIn(app);
  await openMenu(page);
  await button(page, "Your Profile").click();
  await button(page, "Name: Tanvir Ahmed").click();
  await page.getByRole("textbox", { name: "Enter New Name" }).fill("Tanvir A. Karim");
  // Cancelling must throw the typed name away: the dialog opened next starts from the saved one
  // again.
  await button(page, "CANCEL").click();
  await button(page, "Name: Tanvir Ahmed").click();
  await expect(page.getByRole("textbox", { name: "Enter New Name" })).toHaveValue("Tanvir Ahmed");
  // Nothing was changed, so the dialog stays open and no PUT goes out.
  await button(page, "UPDATE").click();
  await expect(page.getByRole("textbox", { name: "Enter New Name" })).toBeVisible();
  expect(await app.requests("/edit", "PUT")).toEqual([]);
  await page.getByRole("textbox", { name: "Enter New Name" }).fill(" ");
  await button(page, "UPDATE").click();
  await expect(page.getByText("Please enter a value")).toBeVisible();
  // A keyboard leaves a blank behind the word that it offers.
  await page.getByRole("textbox", { name: "Enter New Name" }).fill("Tanvir Karim ");
  await button(page, "UPDATE").click();
  await expect(button(page, "Name: Tanvir Karim")).toBeVisible();
  // One entry in the list means one PUT so far, so the blank name wasn't sent either. "Tanvir
  // Karim " went out without its last blank.
  expect(await app.requests("/edit", "PUT")).toMatchObject([{ query: { value: "Tanvir Karim" } }]);

  await button(page, "Date of Birth: 1990-04-14").click();
  const birthday = page.getByRole("dialog", { name: "Select Date of Birth" });
  await expect(birthday.getByRole("button", { name: "14 April 1990", exact: true })).toHaveAttribute("aria-pressed", "true");
  await birthday.getByRole("button", { name: "CANCEL" }).click();
  await button(page, "Date of Birth: 1990-04-14").click();
  // Choosing a year keeps day and month: 14 April 1990 becomes 14 April 1954, a Wednesday.
  await button(page, /choose a year/).click();
  await button(page, "1954").click();
  await expect(birthday.getByText("Wed, 14 Apr 1954")).toBeVisible();
  await birthday.getByRole("button", { name: "UPDATE" }).click();
  await expect(button(page, "Date of Birth: 1954-04-14")).toBeVisible();

  await button(page, "Change profile picture").click();
  // The wait starts before the tap and is awaited after it. Begun later, it could miss the
  // chooser.
  const chooser = page.waitForEvent("filechooser");
  await button(page, "Gallery").click();
  const picture = Buffer.from("<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>");
  await (await chooser).setFiles({ name: "me.svg", mimeType: "image/svg+xml", buffer: picture });
  // The upload ends some time after the file is chosen, so the stored address is polled.
  await expect.poll(() => app.stored("profile_picture")).toContain("/uploads/");

  await button(page, "Back").click();
  // The menu behind the profile has to show the new name too.
  await expect(button(page, /^Tanvir Karim/)).toBeVisible();
});

test("signing out ends the session even when the outside services fail", async ({ app, page }) => {
  await signedIn(app);
  await openMenu(page);
  // The connection to this service breaks off during the sign-out, which must reach its end all
  // the same.
  await app.fault({ path: "/help-desk", fail: "drop" });
  await button(page, "Log out").click();
  // The first question is declined and the customer stays signed in, so "Log out" can be pressed
  // again.
  await button(page, "Not Now").click();
  await button(page, "Log out").click();
  await button(page, "Logout").click();
  await expect(button(page, "Continue with Phone")).toBeVisible();
  // Storage is read only after the sign-in button is back, when the sign-out is through.
  expect(await app.stored("remember")).toBeNull();
  expect(await app.stored("location_data")).toBeNull();
});

test("a guest whose social sign-in fails stays a guest and can try again", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await openMenu(page);
  await expect(page.getByText("Guest User")).toBeVisible();
  await expect(button(page, "Log out")).toBeHidden();
  await button(page, "Your Profile").click();
  // The same steps run twice below, once into the fault and once without it.
  const signIn = async () => {
    await button(page, "Login Now").click();
    await button(page, "Continue with Google").click();
    await button(page, /Nusrat Jahan/).click();
  };
  await button(page, "Login Now").click();
  await button(page, "Continue with Google").click();
  await expect(button(page, /Nusrat Jahan/)).toBeVisible();
  // Going back closes the choice of accounts without signing in, and leaves "Login Now" within
  // reach for signIn.
  await app.back();
  await expect(button(page, /Nusrat Jahan/)).toBeHidden();
  // The fault is spent on the first try. The second one has to succeed without anything being
  // reset.
  await app.fault({ path: "/login/gmail", status: 500 });
  await signIn();
  await expect(page.getByRole("status").filter({ hasText: "An Error Has Occurred!" })).toBeVisible();
  await signIn();
  await expect(button(page, "Name: Nusrat Jahan")).toBeVisible();
});

test("who has no code for friends has nothing to share", async ({ app, page }) => {
  // The same customer as in the next test, where signedIn also stores the referral and the code is
  // shown. Here sharing has to stay disabled.
  await app.rememberCustomer(tanvir);
  await app.open();
  await openMenu(page);
  await button(page, "Refer & Get Discount").click();
  await expect(page.getByText("Error")).toBeVisible();
  await expect(button(page, "SHARE NOW")).toBeDisabled();
});

test("help and the code for friends are at hand", async ({ app, page }) => {
  await signedIn(app);
  await openMenu(page);
  await button(page, "Refer & Get Discount").click();
  await expect(page.getByText(tanvir.referral)).toBeVisible();
  await button(page, "SHARE NOW").click();
  // The phone object of the page keeps the shared texts in a list, so no real share sheet is
  // needed.
  const shared = await page.evaluate(() => (globalThis as unknown as { phone: { shared: string[] } }).phone.shared);
  expect(shared.join()).toContain(`To accept, use MY CODE: ${tanvir.referral} as a promo code after SignIn.`);
  await button(page, "Back").click();

  await button(page, "Help").click();
  await button(page, /Let's Chat/).click();
  const chat = webPage(page);
  await chat.getByRole("textbox", { name: "Message" }).fill("Where is my order?");
  await chat.getByRole("button", { name: "Send" }).click();
  await expect(chat.getByText("Let me look at your order.")).toBeVisible();
  // One press leaves the chat and lands on the help screen it was opened from.
  await app.back();
  await expect(heading(page, "Tell us how we can help you?")).toBeVisible();
});

test("the inbox tells of campaigns that lead on and of the customer's orders", async ({ app, page }) => {
  await signedIn(app, nusrat);
  // She is asked how her last order was.
  await button(page, "Close").click();
  await button(page, "Inbox").click();
  // Every card's button has the same name, so the card is found by its title first.
  const openCampaign = (title: string) =>
    page.getByRole("article").filter({ hasText: title }).getByRole("button", { name: "View Details" }).click();
  await openCampaign("Cool rooms before the heat");
  await expect(heading(page, "AC Servicing").first()).toBeVisible();
  await app.back();
  // Of a single service it doesn't say the category.
  await openCampaign("A deep clean for every corner");
  // Without exact, "Deep Clean" would also match a heading such as "A deep clean for every
  // corner", as names are compared by part and without regard to case.
  await expect(page.getByRole("banner").getByRole("heading", { name: "Deep Clean", exact: true })).toBeVisible();
  await app.back();
  // The page that was left may still be on its way to ask.
  await app.fault({ path: "/v3/services/12", body: { code: 404, message: "Not found" }, times: 2 });
  await openCampaign("A deep clean for every corner");
  await expect(heading(page, "Unavailable Service")).toBeVisible();
  await app.back();
  await page.getByRole("tab", { name: "Notifications" }).click();
  await button(page, /Home Cleaning is done/).click();
  await expect(page.locator('[data-entry="orderDetail"]')).toBeVisible();
});
