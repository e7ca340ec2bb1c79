/*
 * Checks the texts an order card shows for time, price and stars, and the grouping of orders by
 * invoice. The clock is set to a fixed day before each test, because the time text depends on what
 * counts as today. Orders are built through the model's `fromJson`, so its parsing is covered
 * along with the texts.
 */
import { clock } from "toolkit/clock.ts";
import { afterEach, beforeEach, expect, test } from "vitest";
import { Orders } from "../../models/order_response.ts";
import { getGroupedOrders, modifyGroupedOrders } from "./order_groups.ts";
import { priceText, shownRating, timeText } from "./order_texts.ts";

beforeEach(() => clock.set("2024-05-02T10:00:00"));
afterEach(() => clock.reset());

/**
 * Values in `known` replace the defaults, and so does an explicit undefined, which is how a test
 * takes the price away.
 */
const anOrder = (known: Record<string, unknown>) =>
  Orders.fromJson({ price: "1200", original_price: 1300, discount: 0, discounted_price: 1080, ...known });

const planned = { preferred_time: "3 PM-5 PM", schedule_date: "2024-05-04", schedule_date_readable: "4 May 2024, Saturday" };

// Without a chosen expert the weekday after the comma is cut off. The two empty results come from
// dates that can't be read: the date helper throws and `timeText` catches it.
test.each([
  ["nobody has been chosen yet", planned, "3 PM-5 PM, 4 May 2024"],
  ["the expert comes today", { ...planned, resource_name: "Rafiq", schedule_date: "2024-05-02" }, "Today, 3 PM-5 PM"],
  ["the work has begun", { status: "Process", resource_name: "Rafiq", process_date: "2024-05-02 15:05:00" }, "Started from 3:05 PM"],
  ["nobody knows when it began", { status: "Serve Due", resource_name: "Rafiq", process_date: "2024-05-02" }, ""],
  ["it is done", { status: "Served", resource_name: "Rafiq", process_date: "2024-05-02 15:05:00" }, "02/05/2024"],
  ["it was cancelled", { ...planned, status: "Cancelled", cancelled_date: "2024-05-01" }, "01/05/2024"],
  ["the expert has no date", { preferred_time: "3 PM-5 PM", resource_name: "Rafiq" }, ""],
])("the time of an order when %s", (_, known, text) => {
  expect(timeText(anOrder(known))).toBe(text);
});

// A due order shows its price of 1200, a paid one the discounted 1080.
test.each([
  [{ payment_status: "Due" }, "৳1,200"],
  [{ payment_status: "paid" }, "৳1,080"],
  [{ payment_status: "Due", status: "Cancelled" }, ""],
  [{}, ""],
])("the price of an order with %o is %o", (known, text) => {
  expect(priceText(anOrder(known))).toBe(text);
});

// The rating 4.6 rounds to 5, while 0.4 is cut to 0 and counts as unrated; then `can_take_review`
// decides between the note and nothing. An order still in process shows no stars, even with a 4.
test.each([
  [{ status: "Served", rating: 4.6 }, 5],
  [{ status: "Served", rating: "0.4", can_take_review: true }, "not rated"],
  [{ status: "Served", rating: null, can_take_review: false }, undefined],
  [{ status: "Process", rating: 4 }, undefined],
])("the stars of an order with %o are %o", (known, stars) => {
  expect(shownRating(anOrder(known))).toBe(stars);
});

test("an order without a price spoils the page", () => {
  expect(() => anOrder({ price: undefined })).toThrow("price");
});

test("orders of one invoice stand together, in the place of their first", () => {
  const orders = ["A", "B", undefined, "A", undefined, "A"].map((invoice_number, at) => anOrder({ job_id: at, invoice_number }));
  const rows = modifyGroupedOrders(getGroupedOrders(orders)).map(({ order, orderType }) => [order.job_id, orderType]);
  // Orders 3 and 5 move up to order 0, which shares their invoice A, and B stands alone. Orders 2
  // and 4 stay apart, because a missing invoice number doesn't make a group.
  expect(rows).toEqual([[0, "FIRST"], [3, "MIDDLE"], [5, "LAST"], [1, "SINGLE"], [2, "NONE"], [4, "NONE"]]);
});
