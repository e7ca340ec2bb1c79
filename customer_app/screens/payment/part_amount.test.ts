import { expect, test } from "vitest";
import { typedAmount } from "./part_amount.ts";

test.each([
  ["more than is due", "৳2000", "৳200", "৳1500.0"],
  ["two decimals", "৳250.75", "৳250.7", "৳250.75"],
  ["a third decimal", "৳250.759", "৳250.75", "৳250.75"],
  ["a letter", "৳25a", "৳25", "৳25"],
  ["a pasted amount", "1,250", "৳1500.0", "৳1250"],
  ["Bangla digits", "৳২৫0", "৳20", "৳250"],
  ["the sign deleted", "1500.0", "৳1500.0", "৳"],
  ["everything deleted", "", "৳5", "৳"],
])("%s", (_, typed, before, text) => {
  expect(typedAmount(typed, before, 1500)).toBe(text);
});
