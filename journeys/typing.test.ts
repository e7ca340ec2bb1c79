/*
 * Enters phone numbers, sums and card digits as people write them, and checks what the field then
 * holds and what the form makes of it. Text arrives by fill, by single keys, by insertText or
 * through an input method's composition, since these reach a field by different events.
 * Corrections in the middle begin with goBehind, and the whole value is compared afterwards, so a
 * caret that jumped shows up as a digit in the wrong place.
 */
import type { Page } from "@playwright/test";
import { nusrat } from "local_services/seed/people.ts";
import { greenGrocery, nusratsWallet } from "local_services/wallet/wallets.ts";
import { button, expect, field, test } from "./app.ts";

/** Puts the caret behind so many characters. */
async function goBehind(page: Page, count: number): Promise<void> {
  // Home makes the count a position from the start, wherever the caret was. The field must already
  // have the focus, as the keys go to whatever has it. Spaces shown between groups count as
  // characters too.
  await page.keyboard.press("Home");
  for (let step = 0; step < count; step++) await page.keyboard.press("ArrowRight");
}

test("a number may be pasted as it is written anywhere, typed in Bangla and corrected in its middle", async ({ app, page }) => {
  const { keyboard } = page;
  await app.open();
  await button(page, "Continue with Phone").click();
  const number = field(page, "Mobile Number");
  await number.click();
  await keyboard.insertText("+880 1711-000000");
  await expect(number).toHaveValue("01711000000");
  await expect(button(page, "CONTINUE")).toBeEnabled();

  // From 0171|1000000 Backspace leaves 017|1000000, the Bangla nine gives 0179|1000000, Delete
  // takes the 1 behind the caret, and the Bangla eight gives 01798|000000.
  await goBehind(page, 4);
  await keyboard.press("Backspace");
  await keyboard.insertText("৯");
  await keyboard.press("Delete");
  await keyboard.insertText("৮");
  await expect(number).toHaveValue("01798000000");
  // There is no room for another.
  await keyboard.insertText("5");
  await expect(number).toHaveValue("01798000000");

  // Nor does the field put anything back that is being corrected.
  await goBehind(page, 3);
  // The three Backspaces turn 017|98000000 into 98000000. A zero put back at that moment would end
  // up in the number beside the typed 0, 1 and 8.
  for (const key of ["Backspace", "Backspace", "Backspace", "0", "1", "8"]) await keyboard.press(key);
  await expect(number).toHaveValue("01898000000");

  // What an input method is at stays as it has written it until that is done, and counts already.
  await number.clear();
  // The composition command belongs to the DevTools protocol, so this step needs a Chromium
  // browser. Each call replaces the text composed so far, and nothing commits it until the blur,
  // which is when the Bangla digits become 01711000000.
  const phone = await page.context().newCDPSession(page);
  const compose = (text: string) => phone.send("Input.imeSetComposition", { text, selectionStart: text.length, selectionEnd: text.length });
  for (const text of ["০", "০১", "০১৭১১০০০০০০"]) await compose(text);
  await expect(number).toHaveValue("০১৭১১০০০০০০");
  await expect(button(page, "CONTINUE")).toBeEnabled();
  await number.blur();
  await expect(number).toHaveValue("01711000000");
});

test("a friend is found however the number is written, and a sum may have its sign and commas", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet(nusratsWallet);
  await button(page, "See others").click();
  await button(page, "Mobile Recharge").click();
  const search = page.getByRole("searchbox");
  // The second writing is only the first nine digits, 017152044, in Bangla with a hyphen and a
  // space, so a part of the number has to be enough.
  for (const written of ["01715204417", "০১৭১৫-২০৪ ৪", "0088 01715204417"]) {
    await search.fill(written);
    await expect(button(page, /Ammu/)).toBeVisible();
    await expect(button(page, /Imran/)).toBeHidden();
  }
  await search.fill("01911-223 344");
  await button(page, "01911223344").click();
  await button(page, "Banglalink").click();
  await field(page, "Amount").fill("৳১,০০০");
  await button(page, "Continue").click();
  await expect(page.getByText("৳1000")).toBeVisible();
});

test("a sum counts as it is written, and one with paisa is refused where only whole taka go", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet(nusratsWallet);
  await button(page, "Make Payment").click();
  await page.getByRole("searchbox").fill(greenGrocery.msisdn.slice(2));
  await button(page, new RegExp(greenGrocery.msisdn.slice(2))).click();
  const amount = field(page, "Amount");
  const { keyboard } = page;
  // Each row holds what is typed, what remains after the blur, and the text shown meanwhile.
  // Commas are accepted as grouping but not as a decimal point, and paisa of zero are dropped. The
  // last row must stay last: its 150 is what Continue sends on below.
  for (const [typed, left, fault] of [
    ["12.50", "12.50", "Whole taka only"],
    ["150,50", "150,50", "Please enter a valid amount"],
    ["12 50", "12 50", "Please enter a valid amount"],
    ["1,00,000.00", "100000", "Insufficient balance"],
    ["0150.00", "150", "Minimum: ৳1"],
  ] as const) {
    // Both methods are taken off the keyboard, so call has to hand it back to them. The first
    // writes character by character, the second all at once.
    for (const write of [keyboard.type, keyboard.insertText]) {
      await amount.clear();
      await write.call(keyboard, typed);
      await expect(page.getByText(fault)).toBeVisible();
      await amount.blur();
      await expect(amount).toHaveValue(left);
    }
  }
  await button(page, "Continue").click();
  await expect(page.getByText("৳150", { exact: true })).toBeVisible();
});

test("digits that are shown in groups can be corrected in their middle", async ({ app, page }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet(nusratsWallet);
  await button(page, "Linked Accounts").click();
  await button(page, "Link Cards").click();
  await button(page, "Add New Account").click();
  const number = field(page, "Card Number");
  await number.fill("4111 1111 1111 4242");
  // The groups are shown with two spaces between them, so this is eight characters and six digits.
  // Backspace removes the sixth digit and the 2 takes its place; the 3 then finds sixteen digits
  // and is refused. Delete makes room behind the 2, and the next 3 fits.
  await goBehind(page, "4111  11".length);
  await page.keyboard.press("Backspace");
  for (const digit of "23") await page.keyboard.insertText(digit);
  await expect(number).toHaveValue("4111  1211  1111  4242");
  await page.keyboard.press("Delete");
  await page.keyboard.insertText("3");
  await expect(number).toHaveValue("4111  1231  1111  4242");
  const expiry = field(page, "Valid till");
  await expiry.fill("12/2029");
  await expect(expiry).toHaveValue("12/29");
  // The caret stands in 1|2/29, so Delete takes the 2 and the new 1 makes the month 11.
  await goBehind(page, 1);
  await page.keyboard.press("Delete");
  await page.keyboard.insertText("1");
  await expect(expiry).toHaveValue("11/29");
});
