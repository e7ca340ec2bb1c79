/*
 * Checks each control of a stepper by a single tap on freshly made steps. What is shown, reported
 * or complained about goes into one list, so a comparison covers the order as well as the values.
 */
import { describe, expect, test } from "vitest";
import { type Steps, stepping } from "./stepping.ts";

/** What one tap on a stepper shows and reports, in order. */
function tap(control: keyof Steps, quantity: number | undefined, minQuantity = 1): unknown[] {
  const told: unknown[] = [];
  const steps = stepping(
    {
      quantity,
      minQuantity,
      // A report goes in as a nested list and a shown number bare: 3 decreased gives 2, then [2,
      // 0, false].
      onChanged: (changed, fallback, { checkMaxOrderAmount }) => told.push([changed, fallback, checkMaxOrderAmount]),
      onDelete: () => told.push("deleted"),
      onError: (text) => told.push(text),
    },
    (shown) => told.push(shown),
  );
  steps[control]();
  return told;
}

describe("a stepper", () => {
  // The taps run while this table is built, before the first test starts.
  test.each([
    ["adds the first", tap("increaseValue", undefined), [1, [1, 0, true]]],
    ["adds up to its limit", tap("increaseValue", 9999), [10000, [10000, 9999, true]]],
    ["adds nothing beyond it", tap("increaseValue", 10000), ["max value reached", 10000]],
    ["takes one away without a check of the amount", tap("decreaseValue", 3), [2, [2, 0, false]]],
    ["takes nothing away from a minimum at the limit", tap("decreaseValue", 3, 10000), ["min value reached", 10000]],
    ["shows 0 before it reports the removal", tap("deleteButton", 1), [0, "deleted"]],
  ])("%s", (_, told, expected) => {
    expect(told).toEqual(expected);
  });
});
