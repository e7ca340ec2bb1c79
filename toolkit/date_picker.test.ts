/*
 * Checks that a day the month lacks becomes its last, and one outside the range becomes the
 * nearest end.
 */
import { expect, test } from "vitest";
import { formatDate, parseIso } from "./dates.ts";
import { dayIn } from "./date_picker.tsx";

const range = { first: parseIso("1920-01-10"), last: parseIso("2014-06-15T17:30:00") };

test.each([
  ["1954-04", 14, "1954-04-14"],
  ["2001-02", 29, "2001-02-28"],
  ["2004-02", 29, "2004-02-29"],
  ["2001-04", 31, "2001-04-30"],
  ["1920-01", 3, "1920-01-10"],
  ["2014-06", 15, "2014-06-15"],
  ["2014-12", 1, "2014-06-15"],
])("in %s, day %i is %s", (text, day, expected) => {
  const [year, month] = text.split("-").map(Number) as [number, number];
  // Months are counted through from year 0: 1954-04 is 1954 * 12 + 3 = 23451.
  expect(formatDate(dayIn(year * 12 + month - 1, day, range), "yyyy-MM-dd")).toBe(expected);
});
