/*
 * Checks the date and amount helpers through one table, each row pairing a finished result with
 * the value it should equal. The helpers run while the table is being built, before any test
 * starts, so one that throws stops the whole file instead of failing its own row.
 */
import { expect, test } from "vitest";
import { ZPayDateTimeUtils as dates } from "./datetime_utils.ts";
import {
  formatAmountWithLeftSideSymbol,
  formatAmountWithoutHundredSymbol,
  ZPayNumberFormatterUtil as numbers,
} from "./number_formatter_util.ts";

// "03/04/2020" is read day first, and a day that doesn't exist gives "". `dateAndTime` keeps the
// clock of the text, 15:07Z as 03:07 PM, while `formattedDateFromDateTime` moves 20:00Z into the
// next day. Day differences count both ends: 1 to 31 January is 31, and a reversed range is 0.
test.each([
  [dates.getDateFromStringAsYYYYMMDD("31 Feb 2020"), ""],
  [dates.getDateFromStringAsYYYYMMDD("03/04/2020"), "2020-04-03"],
  [dates.getDateFromStringAsYYYYMMDD("20200131"), "2020-01-31"],
  [dates.getDateFromStringAsYYYYMMDD("January 31, 2020"), "2020-01-31"],
  [dates.getDateFromStringAsYYYYMMDD("Fri, 31 Jan 2020"), "2020-01-31"],
  [dates.getDateFromStringAsYYYYMMDD("1990-04-14T00:00:00"), "1990-04-14"],
  [dates.formattedDate(" 12 Oct 1977 "), "1977-10-12"],
  [dates.formattedDate("1977-10-12"), "1977-10-12"],
  [dates.getBanglaDDMMYYYYtoEnglish("\u09E7\u09E8 \u099C\u09BE\u09A8\u09C1\u09DF\u09BE\u09B0\u09BF \u09E7\u09EF\u09EF\u09E6"), "12 January 1990"],
  [dates.dateAndTime("2024-01-05T15:07:00Z"), "5 Jan 2024, 03:07 PM"],
  [dates.dateAndTime(undefined), ""],
  [dates.timeOfDay("2024-01-05T15:07:00Z"), "3:07 PM"],
  [dates.formattedDateFromDateTime("2024-01-05T20:00:00Z", "yyyy-MM-dd"), "2024-01-06"],
  [dates.formattedDateFromDateTime("07/03/1990", "dd-MM-yyyy"), ""],
  [dates.convertDateTo_As_31_Jan_2000("31-01-2000"), "31 Jan, 2000"],
  [dates.convertDateTo_As_31_Jan_2000("2000-01-31"), "31 Jan, 2000"],
  [dates.getDateDifferenceInDays("2024-01-01", "2024-01-31"), 31],
  [dates.getDateDifferenceInDays("2024-01-02", "2024-01-01"), 0],
  [numbers.formatNumberWith88("+880 1712-345678"), "8801712345678"],
  [numbers.formatNumberWith88("01712345678"), "8801712345678"],
  [numbers.validateNumber("01212345678"), false],
  [numbers.validateNumber("+8801712345678"), true],
  [numbers.currencyFormatterEn(1234567.891), "12,34,567.89"],
  [formatAmountWithLeftSideSymbol(1234567.5), "৳1,234,567.50"],
  [formatAmountWithoutHundredSymbol("1234567.5"), "12,34,567.5"],
  [formatAmountWithoutHundredSymbol("soon"), "soon"],
])("dates and amounts are read and written as the services and people do: %s", (actual, expected) => {
  // `toBe` compares by identity, which suits the strings, numbers and booleans here; a row
  // yielding an object would need `toEqual`.
  expect(actual).toBe(expected);
});
