/*
 * Sends each order through `hasOpenPrice`, and the answer with the total through `totalText`. The
 * rows tell a price of 0 that awaits an inspection from one that is final, be it by a voucher, a
 * subscription, a closed status or no inspection at all.
 */
import { expect, test } from "vitest";
import { hasOpenPrice, totalText } from "./order_total.ts";

/**
 * Rows override single fields of it. With services of 600 and 0, the second alone keeps the price
 * open, although `original_price` is 600.
 */
const inspected = { is_inspection_service: 1, original_price: 0, services: [{ price: 0 }] };

test.each([
  ["listed, and free by a voucher", 0, { original_price: 400 }, "৳0"],
  ["listed, before an inspection", 0, { original_price: 0 }, "Price after inspection"],
  ["free by a voucher", 0, { is_inspection_service: 0, original_price: 400, services: [{ price: 400 }] }, "৳0"],
  ["free by itself", 0, { is_inspection_service: 0, original_price: 0, services: [{ price: 0 }] }, "৳0"],
  ["before an inspection", 0, inspected, "Price after inspection"],
  ["the same with a delivery", 40, inspected, "৳40 + price after inspection"],
  ["with a price for a part of it", 600, { ...inspected, original_price: 600, services: [{ unit_price: 600 }, { unit_price: 0 }] }, "৳600 + price after inspection"],
  ["priced since", 900, { ...inspected, original_price: 900, services: [{ price: 900 }] }, "৳900"],
  ["listed, and a visit of a subscription", 0, { original_price: 0, subscription_order_id: 5 }, "৳0"],
  ["done, with material alone to pay", 900, { original_price: 0, status: "Serve Due" }, "৳900"],
  ["done for nothing", 0, { ...inspected, status: "Served" }, "৳0"],
  ["cancelled", 0, { ...inspected, status: "Cancelled" }, "৳0"],
  ["one of two on a common bill", 400, { original_price: 400, orders: { 71: inspected, 72: { original_price: 400 } } }, "৳400 + price after inspection"],
])("the total of an order that is %s", (_, total, order, text) => {
  expect(totalText(total, hasOpenPrice(order))).toBe(text);
});
