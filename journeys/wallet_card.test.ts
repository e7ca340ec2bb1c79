/*
 * Takes a customer through a whole card application: colour, personal data, addresses, pictures,
 * nominee, payment and the bank's code, then a refusal and a second submission. A shorter test
 * looks at an active card and its purchases. The application is one long chain in which each page
 * must be accepted before the next one opens, and the final checks on the requests look back at
 * choices made at its beginning. The helpers fill fields by label, supply a picture with the text
 * to be read on it, and enter the code that was sent last.
 */
import type { Page } from "@playwright/test";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { type App, button, expect, field, heading, test } from "./app.ts";

/**
 * Where a label fits several fields, the last one is filled. The fields are filled one after
 * another, in the order given.
 */
const fill = async (page: Page, texts: Record<string, string>) => {
  for (const [label, text] of Object.entries(texts)) await field(page, label).last().fill(text);
};
const goOn = (page: Page) => button(page, "Save & continue").click();

/** Takes a picture on which the phone reads this text. */
async function addPicture(page: Page, label: string, text = ""): Promise<void> {
  // The function runs in the page and can't see the variables here, so the text is passed in as an
  // argument. Picture and text are set together before the gallery is opened. Without a text the
  // empty one is written, so nothing remains from an earlier picture.
  await page.evaluate(async (written) => {
    const canvas = new OffscreenCanvas(320, 200);
    canvas.getContext("2d")!.fillRect(0, 0, 320, 200);
    const picture = { name: "picture.jpg", data: await canvas.convertToBlob({ type: "image/jpeg" }) };
    Object.assign((window as any).phone, { picture, textOnPictures: written });
  }, text);
  await button(page, label).click();
  await button(page, "Gallery").click();
  await button(page, "Done").click();
}

async function typeBankCode(app: App, page: Page): Promise<void> {
  // It comes once the code has been sent.
  await expect(heading(page, "OTP verification")).toBeVisible();
  await field(page, "OTP code").fill(await app.lastCode());
  await button(page, "Verify OTP").click();
}

test("a customer applies for a card; the bank asks for more, gets it and sends the card", async ({ app, page }) => {
  test.setTimeout(90_000);
  // Installed before the app opens, so that the countdowns for a new code can be skipped below.
  await page.clock.install();
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin: nusratsWallet.pin });
  await button(page, "Zelvo Card").click();
  await button(page, "Start card request").click();
  await expect(page.getByText("Midnight")).toBeVisible();
  // Scrolling a colour into view is what chooses it; nothing is pressed. The requests at the end
  // must carry Magenta.
  await page.getByText("Magenta").scrollIntoViewIfNeeded();
  await button(page, "Apply card").click();

  // Sent on empty first, to see that the page names what is missing and stays.
  await goOn(page);
  await expect(page.getByText("Father's name is required")).toBeVisible();
  await fill(page, { "Father's name": "Abdul Karim", "Mother's name": "Rokeya Begum", "Monthly income": "5000" });
  await page.getByLabel("Occupation").selectOption("Teacher");
  await page.getByLabel("Marital status").selectOption("Married");
  await page.getByLabel("Religion").selectOption("Islam");
  await goOn(page);

  await field(page, "Full address").first().fill("House 4, Road 2, Bogura");
  await field(page, "Postal code").first().fill("5800");
  await page.getByRole("checkbox", { name: "Same as permanent address" }).click();
  await goOn(page);
  await expect(page.getByText("Digital Signature is required")).toBeVisible();
  await addPicture(page, "Digital signature");
  await expect(page.getByText("Digital Signature is required")).toBeHidden();
  await goOn(page);

  const { idNumber } = nusratsWallet;
  // The number on the picture is the customer's own without its first four characters, and the
  // card must still be recognised as hers.
  await addPicture(page, "Nominee front side of NID", `Name\nNUSRAT JAHAN\nDate of Birth 14 Aug 1993\nID NO: ${idNumber.slice(4)}`);
  await expect(page.getByText("You Cannot make yourself as nominee")).toBeVisible();
  await button(page, "OK").click();
  // The month reads Qct, as a camera might misread it. A date that can't be made out has to reject
  // the front as a whole.
  await addPicture(page, "Nominee front side of NID", "Name\nRAFIQ HASAN\nDate of Birth 12 Qct 1990\nNID No 123 456 7890");
  await expect(page.getByText("We could not read the data on the front of your card")).toBeVisible();
  await button(page, "OK").click();
  const rafiq = "Name\nRAFIQ HASAN\nDate of Birth 12 Oct 1990\nNID No 123 456 7890";
  // Here the text is readable and only the upload fails, so the same picture is taken again
  // further down.
  await app.fault({ path: "image-upload", status: 503 });
  await addPicture(page, "Nominee front side of NID", rafiq);
  await button(page, "OK").click();
  // The front has been read, and its back may come first.
  await addPicture(page, "Nominee back side of NID", "Issue Date 03 Mar 2019\nI<BGD1234567890<<<");
  // Only then has it been read: the next picture brings its own text.
  await expect(button(page, "Nominee back side of NID")).not.toContainText("Take photo");
  await addPicture(page, "Nominee front side of NID", rafiq);
  await expect(button(page, "Nominee front side of NID")).not.toContainText("Take photo");
  // A card whose picture got lost isn't the nominee's.
  await app.fault({ path: "image-upload", status: 503 });
  await addPicture(page, "Nominee front side of NID", "Name\nSALMA BEGUM\nDate of Birth 02 Jan 1985\nNID No 555 666 7777");
  await button(page, "OK").click();
  await addPicture(page, "Nominee photo");
  await goOn(page);
  await fill(page, { "Phone number": "01911000000", "Nominee Father's name": "Abdul Hasan", "Nominee Mother's name": "Salma Hasan" });
  await page.getByLabel("Relation").selectOption("Spouse");
  await goOn(page);

  await page.getByRole("checkbox", { name: "Same as present address" }).click();
  await goOn(page);
  await button(page, "Save & Continue").click();

  await field(page, "PIN").fill(nusratsWallet.pin);
  await goOn(page);
  // The card's 500 and the fee of 5 make 505.
  for (const sum of ["500.0", "5.0", "505.0"]) await expect(page.getByText(sum, { exact: true })).toBeVisible();
  await app.slideToConfirm();
  // The countdown must be running before the clock jumps, or there would be nothing to skip. 121
  // seconds are enough to run it out and bring up Resend OTP.
  await expect(page.getByText("Resend code in 0")).toBeVisible();
  await page.clock.fastForward(121_000);
  await field(page, "OTP code").fill("000000");
  await button(page, "Verify OTP").click();
  await button(page, "OK").click();
  // A new code can be asked for more than once, and each time the countdown starts afresh. The
  // code entered afterwards is the last one sent.
  for (let times = 0; times < 2; times++) {
    await button(page, "Resend OTP").click();
    await button(page, "OK").click();
    await expect(page.getByText("Resend code in 0")).toBeVisible();
    await page.clock.fastForward(121_000);
  }
  await typeBankCode(app, page);
  await expect(page.getByText("Application Submitted Successfully!")).toBeVisible();
  await button(page, "Track status").click();

  // The income of 5000 given at the start is below the bank's 10000. The next line makes sure that
  // no other state of the application is shown beside the refusal.
  await expect(page.getByText("MTB Bank asks for a monthly income of ৳10000 or more.")).toBeVisible();
  await expect(page.getByText(/is verifying|issued successfully|In progress/)).toHaveCount(0);
  await button(page, "Retry Bank Submission").click();
  await field(page, "Monthly income").fill("45000.50");
  // Apart from the income nothing is entered again, so the earlier answers must still be there for
  // five pages to be accepted as they are.
  for (let step = 0; step < 5; step++) await goOn(page);
  await button(page, "Submit").click();
  await button(page, "OK").click();
  await typeBankCode(app, page);
  // Back leads past everything that has been paid and sent.
  await expect(page.getByText("Application Submitted Successfully!")).toBeVisible();
  await app.back();
  await expect(page.getByText("MTB Bank is verifying your documents and information")).toBeVisible();
  // Two submissions but one payment: the retry must not charge again.
  expect(await app.requests("subscription-transaction")).toHaveLength(1);
  // Not every post carries userInfo, so the others are left out before the first two are compared.
  // The income typed as 45000.50 has to arrive as the number 45000.5.
  const [first, second] = await app.requests("zelvo-card-onboarding", "POST").then((all) => all.filter(({ body }) => body.userInfo));
  expect(first!.body.userInfo).toMatchObject({ cardColor: "Magenta", gender: "female", isSubscriptionPaymentComplete: true });
  expect(second!.body.userInfo).toMatchObject({ cardColor: "Magenta", applicationStatus: "submitted", monthlyIncome: 45000.5 });
});

test("an active card can be looked at, and what was paid with it", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.openWallet({ pin: tanvirsWallet.pin });
  await button(page, "Zelvo Card").click();
  await expect(button(page, /Purchase/)).toHaveCount(2);
  await button(page, "Card details").click();
  await button(page, "Freeze Card").click();
  await button(page, "Ok").click();
  await button(page, "See all").click();
  await button(page, /Dhaka Books/).last().click();
  // The same sum is expected in two writings, with and without the comma. The exact match keeps
  // one from standing in for the other.
  await expect(page.getByText("৳1234.50", { exact: true })).toBeVisible();
  await expect(page.getByText("৳1,234.50", { exact: true })).toBeVisible();
});
