/*
 * Compares formatted, rounded and parsed amounts with what they must be, one pair to a row.
 */
import { expect, test } from "vitest";
import { realText, toNonNullDouble, toNonNullInt } from "toolkit/model.ts";
import { formatAmount, taka, toPrecision } from "./amounts.ts";

// The calls run while the table is built, so one that throws fails the whole file, not just its
// row.
test.each<[unknown, unknown]>([
  [formatAmount(1234567.891), "12,34,567.89"],
  [formatAmount(1500.5), "1,500.5"],
  [formatAmount(4.5, 2), "4.50"],
  [taka(100), "৳100"],
  [toPrecision(-2.5, 0), -3],
  [toPrecision(1234.49, 0), 1234],
  [toNonNullInt(" 42 "), 42],
  [toNonNullInt("4.2"), 0],
  [toNonNullInt(""), 0],
  [toNonNullDouble("4.2"), 4.2],
  [toNonNullDouble("1,500"), 0],
  [realText(90), "90.0"],
  [realText(90.5), "90.5"],
])("%j is %j", (actual, expected) => expect(actual).toBe(expected));
