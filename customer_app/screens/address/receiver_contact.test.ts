import { expect, test } from "vitest";
import { isSameMobile, normalMobile } from "./receiver_contact.tsx";

test.each([
  ["01711-000 000", "+8801711000000"],
  ["8801711000000", "+8801711000000"],
  ["+880 1711 000000", "+8801711000000"],
  ["1711000000", "+8801711000000"],
  ["01711000000 / 01811000000", "+8801711000000"],
  ["01711-000000 01811-000000", "+8801711000000"],
  ["Flat 3: +880 (0) 1711 000000, after 6", "+8801711000000"],
  ["০১৭১১০০০০০০ (home)", "+8801711000000"],
  ["+44 1711 000000 (London)", undefined],
  ["017110000001, 2", undefined],
  ["01211000000", undefined],
  ["0171100000", undefined],
  ["02 9881734", undefined],
  ["", undefined],
])("%s is kept as %s", (typed, kept) => {
  expect(normalMobile(typed)).toBe(kept);
});

test("a number is the customer's own however it is written", () => {
  expect(isSameMobile("01711000000", "+8801711000000")).toBe(true);
  expect(isSameMobile("01711000001", "+8801711000000")).toBe(false);
});
