import { expect, test } from "vitest";
import { madeSince } from "./send_once.ts";

test.each([
  [[1, 2], [1], [2]],
  [[1, 2], [1, 2], []],
  [[1, 2], undefined, "unclear"],
  // Nothing fits: it wasn't made, whatever was there before.
  [[1], undefined, []],
])("of %j, with %j there before, %j is new", (now, before, made) => {
  expect(madeSince(now, before, (id) => id, (id) => id !== 1)).toEqual(made);
});
