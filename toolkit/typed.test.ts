/*
 * Checks how typed and pasted text becomes phone numbers, sums and whole numbers. Phone numbers
 * and sums are also written key by key, each result being fed back as the field's next content,
 * because a reader that is right about a whole text can still spoil a half-written one.
 */
import { expect, test } from "vitest";
import { holdsMobileNumber, mobileNumberOf, phoneOf, sumOf, wholeNumberOf } from "./typed.ts";

// "+880 (0) 1711.000000" has the digits 88001711000000; the leading 8800 gives way to one 0. A 2
// after 01 is no mobile number, nor is one digit too few or too many.
test.each([
  ["01711000000", "01711000000"],
  ["+880 1711-000000", "01711000000"],
  ["+88 01711 000000", "01711000000"],
  ["+880 (0) 1711.000000", "01711000000"],
  ["0088 01711000000", "01711000000"],
  ["1711000000", "01711000000"],
  ["০১৭১১ ০০০০০০", "01711000000"],
  ["01211000000", undefined],
  ["0171100000", undefined],
  ["017110000000", undefined],
  ["+44 1711 000000", undefined],
  ["02 9881734", undefined],
  ["", undefined],
])("%j is the mobile number %s", (written, number) => expect(mobileNumberOf(written)).toBe(number));

// What stands before the ten digits doesn't count: 11712345678 holds 1712345678.
test.each([
  ["11712345678", true],
  ["call 01711000000, flat 3", true],
  ["0171100000", false],
  ["02345678900", false],
])("that a mobile number stands somewhere in %j is %s", (text, holds) => expect(holdsMobileNumber(text)).toBe(holds));

test("a number can be typed digit by digit, with the country's code, too, and its front corrected", () => {
  let field = "";
  for (const key of "+8801711000000") field = phoneOf(field + key);
  expect(field).toBe("01711000000");
  // None of these is ten digits beginning with 13 to 19, so no 0 may be put in front while the
  // person is still correcting.
  for (const left of ["0111000000", "011000000", "11000000"]) expect(phoneOf(left)).toBe(left);
});

test.each([
  ["1,000.50", "1000.50", "1000"],
  ["৳500", "500", "500"],
  ["৳ ৫০০", "500", "500"],
  ["Tk 1,500/-", "1500", "1500"],
  ["৫০০ টাকা", "500", "500"],
  ["1 000", "1000", "1000"],
  ["12,34,567 ", "1234567", "1234567"],
  ["1,234,567", "1234567", "1234567"],
  ["150.00", "150", "150"],
  ["0100", "100", "100"],
  ["1.000", "1.000", "1"],
  ["0.50", "0.50", "0"],
  ["150,50", "150,50", "150"],
  ["12 50", "12 50", "12"],
  ["150 tk 50", "150 tk 50", "150"],
  ["1.5.0", "1.5.0", "1"],
  ["12abc", "12abc", "12"],
  ["abc", "abc", ""],
])("%j is a sum of %j, and the whole number %j, be it pasted or typed key by key", (typed, sum, whole) => {
  expect([sumOf(typed), wholeNumberOf(typed)]).toEqual([sum, whole]);
  // For the whole number of "1,000.50", keeps turns "1,000" into "1000" and holds "1000." against
  // the 5 and the 0 that follow. Without the point they would make it 100050.
  const written = (reads: typeof sumOf) => reads([...typed].reduce((field, key) => reads.keeps(field + key), ""));
  expect([written(sumOf), written(wholeNumberOf)]).toEqual([sum, whole]);
});
