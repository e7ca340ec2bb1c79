/*
 * Checks hexToColor: six digits gain FF, eight have their first two moved last, a word throws.
 */
import { expect, test } from "vitest";
import { CommonStyle } from "./common_style.ts";

test("a server's colour has its opacity in front", () => {
  expect(CommonStyle.hexToColor("#d50f64")).toBe("#D50F64FF");
  expect(CommonStyle.hexToColor("19C71F66")).toBe("#C71F6619");
  expect(() => CommonStyle.hexToColor("pink")).toThrow();
});
