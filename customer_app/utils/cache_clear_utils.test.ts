/*
 * Checks that an address with a path comes back unchanged, and that any other here, null included,
 * becomes an empty text.
 */
import { expect, test } from "vitest";
import { CacheClearUtils } from "./cache_clear_utils.ts";

test.each([
  ["https://cdn.zelvo.example/a.png", true],
  ["/pictures/a.svg", true],
  ["https://cdn.zelvo.example", false],
  ["a.png", false],
  [null, false],
])("a picture at %o loads: %o", (address, loads) => {
  expect(CacheClearUtils.isValidUrl(address)).toBe(loads ? address : "");
});
