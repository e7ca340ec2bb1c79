/*
 * Pins how amounts are written and how loose input is read, one row for each result. A half rounds
 * away from zero, so -2.5 becomes -3, and text that doesn't fit the wanted kind of number gives 0
 * instead of an error.
 */
import { expect, test } from "vitest";
import { realText, toNonNullDouble, toNonNullInt } from "toolkit/model.ts";
import { NumberFormatterUtil, taka, toPrecision } from "./number_formatter_util.ts";

test.each<[unknown, unknown]>([
  [NumberFormatterUtil.currencyFormatterEn(1234567.891), "12,34,567.89"],
  [NumberFormatterUtil.currencyFormatterEn(1500.5), "1,500.5"],
  [NumberFormatterUtil.currencyFormatterWithDecimal(4.5), "4.50"],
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
