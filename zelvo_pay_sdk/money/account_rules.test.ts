/*
 * Pins down the rules for cards and bank accounts as tables of an input and the result it must
 * give. The functions under test take text and return text or faults without touching any state,
 * so the rows need no setup and can stand in any order. A fault is the very message that the
 * customer reads, so a change of wording has to be made here too.
 */
import { expect, test } from "vitest";
import { bankAccountValidator } from "./bank_account.ts";
import { cardBrand, cardFaults, expiryOf, groupCardNumber } from "./bank_card.ts";

// The rows sit at the edges of the patterns: 2720 is the last beginning of "master", so 2721 must
// fall through to "invalid".
test.each([
  ["2720", "master"],
  ["2721", "invalid"],
  ["6500", "verve"],
  ["6011", "discover"],
  ["3095", "dinersclub"],
  ["3528", "jcb"],
  ["", "invalid"],
])("a card that begins with %o is %s", (number, brand) => expect(cardBrand(number)).toBe(brand));

const card = { number: "4111111111111111", expiry: "12/29", cvv: "123", holder: "Nusrat Jahan" };
// `cardFaults` returns all four keys, with undefined for a field that is right. `toEqual` ignores
// such keys, so {} stands for a card without faults.
test.each([
  ["VISA", {}, {}],
  ["VISA", { number: "5555555555554444" }, { number: "Card type must be VISA" }],
  ["VISA", { number: "411111111111111" }, { number: "Card number should be 16 digits" }],
  ["AMEX", { number: "378282246310005" }, {}],
  ["VISA", { expiry: "13/29" }, { expiry: "month should be between 01 to 12" }],
  ["VISA", { expiry: "12/9" }, { expiry: "Expiry date (MM/YY)" }],
  ["VISA", { expiry: "12/20" }, {}],
])("a card for %s with %o", (brand, typed, faults) => expect(cardFaults({ ...card, ...typed }, brand)).toEqual(faults));

test("a card's number is shown in groups", () => expect(groupCardNumber("4111111111111111")).toBe("4111  1111  1111  1111"));

test.each([
  ["1229", "12/29"],
  ["12 / 2029", "12/29"],
  ["122029", "12/29"],
  ["1/29", "01/29"],
  ["১-২০২৯", "01/29"],
  ["129", "12/9"],
])("a card that is valid till %j is so till %s, be that pasted or typed key by key", (typed, expiry) => {
  // Pasted: the whole text goes through `expiryOf` at once.
  expect(expiryOf(typed)).toBe(expiry);
  // Typed: each key is added to what the field kept of the earlier ones. "122029" grows by "12",
  // "12/2", "12/20" and "12/202" to "12/29".
  expect(expiryOf([...typed].reduce((field, key) => expiryOf.keeps(field + key), ""))).toBe(expiry);
});

test("the month of a card's validity can be written anew", () => {
  // These are the steps of deleting a month and typing it again. Padding "1/29" at this point
  // would put a zero in the way of the next key.
  expect(["1/29", "/29", "0/29", "01/29"].map(expiryOf.keeps)).toEqual(["1/29", "/29", "0/29", "01/29"]);
});

test.each([
  ["MTB", "123456789", "Account number should be between 10 - 20 digits"],
  ["MTB", "1234567890", undefined],
  ["MDB", "1234", "Enter in the format xxxx-xxxxxxxxx"],
  ["MDB", "12345-1234567890", "Enter in the format xxxx-xxxxxxxxx"],
  ["MDB", "1234-123456789", "Enter 10 digits after the hyphen (-)"],
  ["MDB", "1234-1234567890", undefined],
])("at %s the account number %s is wrong by: %s", (bank, number, fault) => expect(bankAccountValidator(number, bank)).toBe(fault));
