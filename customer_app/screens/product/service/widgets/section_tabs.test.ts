/*
 * Checks which sections count as visible in a list 600 high, with edges measured from the list's
 * top.
 */
import { expect, test } from "vitest";
import { visibleSections } from "./section_tabs.tsx";

/**
 * Each bound ends one section and starts the next: `edges(0, 900, 1000)` gives 0 to 900 and 900 to
 * 1000.
 */
const edges = (...bounds: number[]) => bounds.slice(1).map((bottom, at) => ({ top: bounds[at]!, bottom }));

test.each([
  ["at the top", edges(0, 900, 1000, 1300), { first: 0, last: 0 }],
  ["scrolled between two", edges(-800, 100, 300, 900), { first: 0, last: 2 }],
  ["the first has just left", edges(-900, 0, 300, 900), { first: 1, last: 2 }],
  ["past an empty section", edges(-900, 0, 0, 900), { first: 2, last: 2 }],
  ["not laid out yet", edges(), undefined],
])("%s", (_, sections, expected) => {
  expect(visibleSections(sections, 600)).toEqual(expected);
});
