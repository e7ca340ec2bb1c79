/*
 * Checks emiCheck against the fallback threshold, then against a stored one.
 */
import { expect, test } from "vitest";
import { EmiCalculation } from "./emi_calculation.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

test("instalments begin above the stored amount, or above 5000", async () => {
  expect([await EmiCalculation.emiCheck(undefined), await EmiCalculation.emiCheck(5000)]).toEqual([false, false]);
  await SharedPreference.setValue("emi_price", "3000.5");
  // The comparison is strict: 3000.5 itself is refused and 3001 passes.
  expect([await EmiCalculation.emiCheck(3000.5), await EmiCalculation.emiCheck(3001)]).toEqual([false, true]);
});
