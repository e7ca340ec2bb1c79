/*
 * Checks which texts emailAddress lets through, quoted local parts and Bengali letters among them.
 * The long last row would hang on a pattern that backtracks over every label.
 */
import { expect, test } from "vitest";
import { emailAddress } from "./validators.ts";

test.each([
  ["", true],
  ["rahim@example.com", true],
  ["RAHIM.UDDIN+home@Mail.Example.COM", true],
  ['"rahim uddin"@example.com', true],
  ["রহিম@উদাহরণ.বাংলা", true],
  ["rahim@example", false],
  ["rahim@example.com ", false],
  ["rahim@.com", false],
  ["rahim..uddin@example.com", false],
  ["rahim@example.c0", false],
  // Must be answered at once, too.
  [`rahim@${"a.".repeat(40)}`, false],
])("%j as an e-mail address: %s", (text, isValid) => {
  expect(emailAddress(text) === undefined).toBe(isValid);
});
