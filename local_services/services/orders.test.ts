/*
 * Checks ordering, steering and billing through real requests to a running server. One server and
 * one client serve all the tests, so the state is reset and the clock set before each of them. The
 * helpers place a cart, check it out and read the customer's orders back, and the tests compare
 * prices, messages and payment states.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { ServicesClient } from "../client.ts";
import { nusrat } from "../seed/people.ts";
import { startServices } from "../server.ts";

const services = await startServices();
const client = new ServicesClient(services.url);
afterAll(() => services.close());
beforeEach(async () => {
  await client.control("reset");
  // A fixed morning, one day before the default visit in `anItem`, keeps that visit in the future
  // whenever the tests run.
  await client.control("clock", { now: "2024-05-01T08:00:00" });
});

/**
 * `more` is spread last, so it overrides the defaults. The price of 1.0 is not what gets billed:
 * two of service 12 come to 1000 below.
 */
const anItem = (more: object = {}) => ({
  ...{ service_id: 12, category_id: 7, quantity: 2, options: [], price: "1.0", sales_channel: "App", status: "created" },
  ...{ schedule_date: "2024-05-02", schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" },
  ...more,
});

/**
 * Checkout needs the id of the cart made just before. A refused item comes back as an entry with a
 * message, so tests can compare it like an order.
 */
async function order(items: object[], more: object = {}): Promise<any[]> {
  const who = { customer_id: nusrat.id, name: "Nusrat", mobile: nusrat.mobile, address: "House 12", address_id: 50_127 };
  const cart = await client.call("POST", "/cart/api/v1/carts", { ...who, cart_items: items });
  const wish = { remember_token: nusrat.rememberToken, pay_type: "pay_later", ...more };
  return (await client.call("POST", `/cart/api/v1/carts/carts/${cart.id}/checkout`, wish)).orders;
}
const ofNusrat = (path: string) => client.get(`/marketplace/v2/customers/${nusrat.id}/${path}?remember_token=${nusrat.rememberToken}`);

/**
 * Reads the first order alone, so the items should make up one visit. The service price leaves out
 * delivery.
 */
async function priceOf(items: object[]): Promise<number> {
  const [{ job_id }] = await order(items);
  return (await ofNusrat(`jobs/${job_id}/bills`)).bill.total_service_price;
}

test("what is ordered costs what the catalogue was steered to, until a reset", async () => {
  const car = anItem({ service_id: 2221, category_id: 222, quantity: 1, options: [1] });
  await client.control("catalogue", { service: 12, price: 620 });
  await client.control("catalogue", { service: 2221, option: [1], price: 8200 });
  // Two at the steered 620 make 1240. The car's option 1 costs the steered 8200, while option 0
  // keeps its 3000.
  expect([await priceOf([anItem()]), await priceOf([car]), await priceOf([{ ...car, options: [0] }])]).toEqual([1240, 8200, 3000]);
  await client.control("reset");
  await client.control("clock", { now: "2024-05-01T08:00:00" });
  // Back at 500 each after the reset.
  expect(await priceOf([anItem()])).toBe(1000);
});

test("what is off sale, or a promo code that has ended, is refused", async () => {
  const withCode = { promo_codes: [{ category_id: 7, voucher: 32 }] };
  await client.control("catalogue", { promo: "FRESH10", ended: true });
  expect(await order([anItem()], withCode)).toMatchObject([{ message: "This promo code has expired." }]);
  // The array must match in length as well, so this also proves that the ended code is gone from
  // the list.
  expect((await ofNusrat("promotions")).promotions).toMatchObject([{ voucher: { code: "CLEAN100" } }]);
  await client.control("catalogue", { service: 12, offered: false });
  expect(await order([anItem()])).toMatchObject([{ message: "Deep Clean is no longer available." }]);
  await client.control("catalogue", { service: 12, offered: true });
  expect(await order([anItem()])).toMatchObject([{ code: 200 }]);
});

test("a placed order takes a promo code in small letters, too", async () => {
  const [{ job_id }] = await order([anItem()]);
  const path = `/marketplace/v2/customers/${nusrat.id}/jobs/${job_id}/promotions?remember_token=${nusrat.rememberToken}`;
  expect(await client.call("POST", path, { code: "fresh10", sales_channel: "App" })).toMatchObject({ code: 200 });
});

test("each visit is an order of its own; promotion and delivery are the category’s, once", async () => {
  // Four items make three visits: the first and the last share 6 May at nine, while the other two
  // differ in date or in hour.
  const items = [
    anItem({ service_id: 703, quantity: 1, schedule_date: "2024-05-06" }),
    anItem({ service_id: 704, quantity: 4, schedule_date: "2024-05-08" }),
    anItem({ schedule_date: "2024-05-06", schedule_start_time: "17:00:00", schedule_end_time: "19:00:00" }),
    anItem({ schedule_date: "2024-05-06" }),
  ];
  expect(await order(items, { promo_codes: [{ category_id: 7, voucher: 31 }] })).toHaveLength(3);
  // The latest comes first, and orders are made as their visits first appear in the cart, not by
  // date. So the evening of the 6th stands before Wednesday the 8th.
  const [evening, wednesday, monday] = (await ofNusrat("orders")).orders;
  // Service 703 for 350, two of service 12 for 1000, 60 for delivery, less 100 from the promotion.
  // The other two orders carry neither delivery nor discount.
  expect(monday).toMatchObject({ schedule_date: "2024-05-06", preferred_time: "9 AM-11 AM", price: 350 + 1000 + 60 - 100 });
  expect(wednesday).toMatchObject({ schedule_date: "2024-05-08", preferred_time: "9 AM-11 AM", price: 480 });
  expect(evening).toMatchObject({ schedule_date: "2024-05-06", preferred_time: "5 PM-7 PM", price: 1000 });
});

test("cash is taken when the work is done", async () => {
  const [{ job_id: job }] = await order([anItem()]);
  await client.control("orders", { job, until: "work_completed" });
  // 1000 for the work and 60 for delivery, recorded as one cash payment although no request to pay
  // was sent.
  expect((await ofNusrat(`jobs/${job}/bills`)).bill).toMatchObject({ due: 0, payment_methods: [{ method: "cod", amount: 1060 }] });
});

test("what nobody has priced is neither due nor paid", async () => {
  await order([anItem({ service_id: 5001, category_id: 50, quantity: 1 })]);
  // Nothing is due and nothing was paid, so neither "Due" nor "Paid" would fit.
  expect((await ofNusrat("orders")).orders[0]).toMatchObject({ price: 0, payment_status: null });
});

test("a bill has its own names for the ways to pay", async () => {
  // This order is not placed here; it is there after a reset. The bill writes the method in two
  // spellings, and the test holds both.
  expect((await ofNusrat("jobs/902955/bills")).bill).toMatchObject({ payment_method: "bkash", payment_methods: [{ method: "bKash", amount: 1500 }] });
});
