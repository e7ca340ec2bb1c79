import { expect, test } from "vitest";
import { readable, textOn } from "./contrast.ts";

test("a text is dark on light colours and white on dark ones", () => {
  expect(["#FFC107", "#01D64F", "#d50f64", "#000", "var(--color-danger)"].map(textOn)).toEqual(["#1f2937", "#1f2937", "#ffffff", "#ffffff", "#ffffff"]);
});

test("a colour too light to be read gets darker, others stay", () => {
  expect(readable("#515151")).toBe("#515151");
  expect(readable("#3CC34F")).toBe("#257e32");
});
