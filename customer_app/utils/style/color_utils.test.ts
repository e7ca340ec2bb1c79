/*
 * Checks the colour pair that an order status gets. Matching is exact: "cancelled" in lower case
 * falls back to blue, and "Rejected" is grey only because getReadableStatus has turned it into
 * "Cancelled".
 */
import { expect, test } from "vitest";
import { ColorUtils } from "./color_utils.tsx";

test.each([
  ["Accepted", "#3CC34F", "#3CC34F19"],
  ["Order Placed", "#4CACD2", "#4CACD219"],
  ["In Process", "#D50F64", "#C71F6619"],
  ["Cancelled", "#515151", "#E6E6E6"],
  ["Order Cancelled", "#606268", "#EAECF09C"],
  ["cancelled", "#4CACD2", "#4CACD219"],
  [ColorUtils.getReadableStatus("Rejected"), "#515151", "#E6E6E6"],
])("the order status %o is drawn in %s on %s", (status, first, second) => {
  expect(ColorUtils.getOrderStatusColor(status)).toEqual({ first, second });
});
