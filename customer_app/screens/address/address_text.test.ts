/*
 * Checks how address texts are compared and rewritten: numbers and areas replaced, a stranger's
 * house and road dropped, and names recognised in other spellings. The cases are tables of strings
 * whose parts are split at "; ", so that separator and the order of the parts must hold in each
 * row. One helper turns such a string into the flat, house, road and area that the rewriting cases
 * compare, and the cases for unpointed places take only its house and road.
 */
import { expect, test } from "vitest";
import { addressText, foundAround, isKnownAt, liesIn } from "./address_text.ts";

const gulshan = "House 11, Road 17, Gulshan 2, Dhaka 1212";
const numbers = (text: string) => {
  // Only a missing fourth part becomes Gulshan 2: "; 11; 17" gets it, while "; 11; ; " keeps an
  // empty area. Spaces before a semicolon stay, so "; 11 ; 17" gives the house "11 ", which has to
  // count as unchanged.
  const [flat = "", house = "", road = "", area = "Gulshan 2"] = text.split("; ");
  return { flat, house, road, area };
};

// Where a number changes, the numbers typed are cut from the text and put in front again. With the
// road of "; 11; 17" cleared, both house and road are cut, and only "House 11" returns before
// "Gulshan 2, Dhaka 1212".
test.each([
  // the map's text, flat; house; road; area that came with it, and as typed
  [gulshan, "; 11; 17", "B4; 7/A; 27", "Flat B4, House 7/A, Road 27, Gulshan 2, Dhaka 1212"],
  [gulshan, "; 11; 17", "; 11 ; 17", gulshan],
  [gulshan, "; 11; 17", "B4; 11 ; 17", `Flat B4, ${gulshan}`],
  ["Rahman Villa, House 11, Gulshan 2", "; 11; ", "B4; 11; ", "Flat B4, Rahman Villa, House 11, Gulshan 2"],
  [gulshan, "; 11; 17", "; 7/A; 17", "House 7/A, Road 17, Gulshan 2, Dhaka 1212"],
  [gulshan, "; 11; 17", "; 11; ", "House 11, Gulshan 2, Dhaka 1212"],
  // Services leave out what the text says.
  [gulshan, "; ; ", "; 7/A; ", "House 7/A, Road 17, Gulshan 2, Dhaka 1212"],
  ["Dhanmondi, Dhaka", "; ; ; Dhanmondi", "; 7/A; ; dhanmondi", "House 7/A, Dhanmondi, Dhaka"],
  ["11 Road 17 Gulshan 2", "; 11; 17", "; 9; 17", "House 9, Road 17, Gulshan 2"],
  ["Plot No. 11/B, Rd# 17, Gulshan 2", "; 11; 17", "; 9; 2", "House 9, Road 2, Gulshan 2"],
  ["12 Station Road, Savar", "; 12; Station Road; Savar", "; 14; Station Road; Savar", "House 14, Station Road, Savar"],
  // Edited once more.
  ["Flat B4, House 7/A, Road 27, Gulshan 2", "B4; 7/A; 27", "C1; 7/A; 27", "Flat C1, House 7/A, Road 27, Gulshan 2"],
  ["Flat B, House 7, Gulshan 2", "B; 7; ", "; 7; ", "House 7, Gulshan 2"],
  // Another area, or another word for it.
  [gulshan, "; 11; 17", "; 11; 17; gulshan-2", gulshan],
  [gulshan, "; 11; 17", "; 12; 5; Kalachandpur", "House 12, Road 5, Gulshan 2, Kalachandpur, Dhaka 1212"],
  [gulshan, "; 11; 17", "; 11; 17; Kalachandpur, Dhaka", "House 11, Road 17, Gulshan 2, Kalachandpur, Dhaka 1212"],
  // The map's text needn't name the area that comes with it.
  ["House 3, Dhaka", "; 3; ; Banani", "; 3; ; Kakoli", "House 3, Banani, Kakoli, Dhaka"],
  ["House 3, Banani DOHS, Dhaka", "; 3; ; Banani", "; 3; ; Kakoli", "House 3, Kakoli, Banani DOHS, Dhaka"],
  ["House 3, Mirpur, Dhaka", "; 3; ; Mirpur", "; 12; ; Mirpur 10", "House 12, Mirpur 10, Dhaka"],
  [gulshan, "; 11; 17", "; 11; 17; Block C, Gulshan 2", "House 11, Road 17, Block C, Gulshan 2, Dhaka 1212"],
  ["House 11, Dhaka 1212", "; 11; ; ", "; 11; ; Gulshan", "House 11, Gulshan, Dhaka 1212"],
  ["12/A Station Road, Dhaka", "; 12/A; ; ", "; 12/A; ; Savar", "House 12/A, Station Road, Savar, Dhaka"],
  [gulshan, "; 11; 17", "; 11; ; Road 5, Gulshan 2", "House 11, Road 5, Gulshan 2, Dhaka 1212"],
])("“%s” with %s, typed %s, reads %s", (text, known, typed, expected) => {
  // Without the option for a saved address, a new area joins the map's own: Kalachandpur comes
  // after Gulshan 2 instead of replacing it.
  expect(addressText(text, numbers(known), numbers(typed))).toBe(expected);
});

// A number survives only if the place has it itself: "Road 17, Gulshan 2" keeps 17 and loses house
// 11. When cutting "House 3, Road 4" leaves nothing, the place's own "Old Town" is the address.
test.each([
  // the place, and its own house and road; the map's text, and the numbers that came with it
  ["Gulshan; ; ", gulshan, "; 11; 17", "Gulshan 2, Dhaka 1212; ; "],
  ["Gulshan; ; ", gulshan, "; ; ", "Gulshan 2, Dhaka 1212; ; "],
  ["Road 17, Gulshan 2; ; ", gulshan, "; 11; 17", "Road 17, Gulshan 2, Dhaka 1212; ; 17"],
  ["House 11, Road 17, Gulshan 2; ; ", gulshan, "; 11; 17", `${gulshan}; 11; 17`],
  ["Home; 7/A; 27", gulshan, "; 11; 17", "House 7/A, Road 27, Gulshan 2, Dhaka 1212; 7/A; 27"],
  ["Sylhet, Bangladesh; ; ", "Station Road, Sylhet", "; ; Station Road", "Sylhet; ; "],
  ["Old Town; ; ", "House 3, Road 4", "; 3; 4", "Old Town; ; "],
])("around “%s” lies, instead of “%s” with %s, “%s”", (place, text, known, expected) => {
  const [address, houseNo, roadNo] = place.split("; ") as [string, string, string];
  const { house, road } = numbers(known);
  const found = foundAround({ address, houseNo, roadNo }, { address: text, houseNo: house, roadNo: road, area: "" });
  // A number that is null or undefined reads as an empty one here, so the rows don't tell them
  // apart.
  expect([found.address, found.houseNo ?? "", found.roadNo ?? ""].join("; ")).toBe(expected);
});

// A piece may go on after the wanted name only if it ends in a digit, so "gulshan 2" answers to
// "Gulshan", but "mirpur road" doesn't answer to "Mirpur". An empty area is true before anything
// is compared.
test.each([
  ["Gulshan-2", true],
  ["gulshan2 ", true],
  ["Gulshan", true],
  ["Gulshan 2, Dhaka", true],
  ["", true],
  ["Gulshan 1", false],
  ["Gulshan 2 Extension", false],
  // The road leads there.
  ["Mirpur", false],
])("an address on Mirpur Road in Gulshan 2 lies in “%s”: %s", (area, expected) => {
  expect(liesIn("House 11, Mirpur Road, Gulshan 2, Dhaka 1212", area)).toBe(expected);
});

// "Blue gate" alone is new, but beside "Gulshan 2" it passes, because the place's own area is
// named.
test.each([
  // the map's text, with the area that came with it; what says nothing new of it; what does
  [`${gulshan}; Gulshan 2`, ["House 77, Road 5", "12/A, R-5", "Gulshan, Bangladesh", "gulshan-2 dhaka-1213", "Blue gate, Gulshan 2"], ["Gulshan 1", "Blue gate", "Road 11, Dhanmondi"]],
  ["House 43, Banani, Dhaka 1213; Banani", ["banani, dhaka 1213", "Banani 11"], ["Banani DOHS", "West Banani, Dhaka"]],
  ["House 7, Uttara Sector 7, Dhaka; Uttara Sector 7", ["Uttara 1230", "Rajlakshmi, Sector-7, Uttara"], ["Sector 8, Uttara"]],
  ["12/A Mirpur Road, Dhaka 1209; ", ["14 Mirpur Road"], ["Mirpur", "Dhanmondi"]],
])("at “%s”, %j is nothing new, and %j is", (place, known, fresh) => {
  const [address, area] = place.split("; ");
  // The filter keeps the order, so the test fails both when a known text is missing and when a new
  // one slips in.
  expect([...known, ...fresh].filter((written) => isKnownAt({ address, area }, written))).toEqual(known);
});
