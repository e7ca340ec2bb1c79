/*
 * Checks which of a found house and road the text of a place really names.
 */
import { expect, test } from "vitest";
import { namedParts } from "./named_parts.ts";

// In the fourth row 7 and 11 are just the beginnings of 70 and 110, which the look-ahead at the
// pattern's end refuses.
test.each([
  ["Gulshan 2, Dhaka", "2", "2", null, null],
  ["Road 7, Banani, Dhaka 1213", "7", "7", null, "7"],
  ["House 7/A, Road 11, Banani, Dhaka", "7/A", "11", "7/A", "11"],
  ["House 70, Road 110, Banani, Dhaka", "7", "11", null, null],
  ["Café Rio, House No. 12, Rd No 5, Dhaka", "12", "5", "12", "5"],
  ["12 Station Road, Savar", "12", "Station Road", "12", "Station Road"],
  ["7 Road 11, Banani", "7", "7", "7", null],
  [null, "12", "5", null, null],
])("of what lies at “%s”, house %s and road %s, the place names %s and %s", (place, houseNo, roadNo, house, road) => {
  expect(namedParts(place, { address: "", houseNo, roadNo, area: "" })).toMatchObject({ houseNo: house, roadNo: road });
});
