/*
 * Runs each sample discount through both label methods at once, so the full label and the shorter
 * cart label can't drift apart.
 */
import { expect, test } from "vitest";
import { CommonCalculation } from "./common_calculation.ts";

test.each([
  [{ value: 12.9, is_percentage: 1 }, "12% OFF", "12%"],
  [{ value: 1500, is_percentage: 0 }, "৳1,500 OFF", "৳1,500"],
  [undefined, "", ""],
])("a discount of %o is labelled", (discount, label, inCart) => {
  expect(CommonCalculation.getDiscountText({ discount })).toBe(label);
  expect(CommonCalculation.getCartDiscountText({ discount })).toBe(inCart);
});
