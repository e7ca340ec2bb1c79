/*
 * Checks what OrderJourneyRepository sends and how it reads the replies, along with one call of
 * AfterSalesRepository. SentCalls stands between them and the service: a test sets calls.answer,
 * calls the repository, then compares the recorded requests. Comparing calls.all as a whole relies
 * on a record that is empty when the test starts. The schedule test also looks into
 * ScheduleDataManager, the memory that getSchedules fills and reads.
 */
import { expect, test } from "vitest";
import { PayType } from "../models/place_order/place_order_body.ts";
import { ScheduleDataManager } from "../screens/orderjourney/schedule_data_manager.ts";
import { SentCalls } from "../testing/sent_calls.ts";
import { AfterSalesRepository } from "./after_sales_repository.ts";
import { OrderJourneyRepository } from "./order_journey_repository.ts";

const repository = new OrderJourneyRepository();
const calls = new SentCalls();
const place = { latitude: 23.8, longitude: 90.4 };

test("a code is tried at the order's place", async () => {
  // locationId is null here, and applyPromo drops null values, so the expected body has no
  // location. The empty date and time are not null and stay in.
  const order = { categoryId: 7, services: "[]", ...place, locationId: null, date: "", time: "" };
  expect(await repository.applyPromo({ ...order, code: "EID" })).toMatchObject({ ok: true });
  const body = { services: "[]", lat: 23.8, lng: 90.4, sales_channel: "App", date: "", time: "", code: "EID", partner: 0, remember_token: "r1" };
  expect(calls.all).toEqual([["POST /v3/customers/5/orders/promotions/add", body]]);
});

// An amount of 0 is in vain with or without a price. A missing amount is in vain only while the
// price is open, so the second row is turned down and the fourth is taken.
test.each([
  [true, 0, false],
  [true, undefined, false],
  [true, "5", true],
  [false, undefined, true],
  [false, 0, false],
])("a promotion isn't used up on work without a price (none yet: %s, amount: %s)", async (hasOpenPrice, amount, isTaken) => {
  const order = { categoryId: 31, services: "[]", ...place, locationId: null, date: "", time: "", hasOpenPrice };
  const promotion = { code: "FIXIT50", amount };
  // The promotion stands in both places because getOrderPromoList filters valid_promotions, while
  // applyPromo looks at promotion.
  calls.answer = () => ({ code: 200, promotion, valid_promotions: [promotion] });
  expect(await repository.getOrderPromoList(order)).toMatchObject({ data: { valid_promotions: isTaken ? [{ code: "FIXIT50" }] : [] } });
  expect(await repository.applyPromo({ ...order, code: "FIXIT50" })).toMatchObject({ ok: isTaken });
});

test("a reason with its own ampersand stays one value", async () => {
  await new AfterSalesRepository().postCancelReason({ jobId: 11, reason: "price & time", details: "a=b" });
  // Unencoded, the ampersand would end cancel_reason after "price " and start another parameter.
  const query = "remember_token=r1&cancel_reason=price%20%26%20time&cancel_reason_details=a%3Db";
  expect(calls.all).toEqual([[`POST /v2/customers/5/jobs/11/cancel?${query}`]]);
});

test("a customer without preferred partners gets the reply's word for it", async () => {
  calls.answer = () => ({ code: 200, message: "Nobody yet", partners: [] });
  expect(await repository.getPreferredPartners({ services: "[]", ...place })).toMatchObject({ ok: false, message: "Nobody yet" });
});

/**
 * The cart id goes into the address. The customer, the payment method and the cart_detail_ids are
 * not part of the expected request.
 */
const body = { customer: 5, cart_id: "c1", payment_method: "cod", remember_token: "r1", cart_detail_ids: ["i1"], pay_type: PayType.payLater };

// In the first row the order with code 422 is dropped and jobs 1 and 3 remain. In the second no
// order has code 200, so the highest code, 422, decides the kind of failure. In the third the
// entry is no object and can't be read as an order.
test.each([
  ["some orders are placed", { orders: [{ code: 200, job_id: 1 }, { code: 422 }, { code: 200, job_id: 3 }] }, [1, 3], undefined],
  ["none is placed", { orders: [{ code: 422, message: "Slot taken" }] }, undefined, "refused"],
  ["the reply makes no sense", { orders: ["?"] }, undefined, "unanswered"],
])("%s", async (_, answer, jobs, kind) => {
  calls.answer = () => answer;
  const reply = await repository.placeOrder({ ...body, promo_codes: [{ category_id: 7, voucher: 31 }] });
  expect(reply.ok ? reply.data.orders?.map((order) => order.job_id) : undefined).toEqual(jobs);
  // The customer gets the fixed text even where an order brings its own, such as "Slot taken".
  if (kind) expect(reply).toMatchObject({ kind, message: "Failed to place order" });
  expect(calls.all).toEqual([
    ["POST /v1/carts/carts/c1/checkout", { remember_token: "r1", pay_type: "pay_later", promo_codes: [{ category_id: 7, voucher: 31 }] }],
  ]);
});

test("an order without a promotion names none", async () => {
  await repository.placeOrder(body);
  // toEqual treats a key with the value undefined like a missing one, so this holds for either
  // form of promo_codes.
  expect(calls.sent[0]!.body).toEqual({ remember_token: "r1", pay_type: "pay_later" });
});

test("days are asked for until there are some, and never again after that", async () => {
  const days = [{ value: "2026-03-12", slots: [] }];
  // The first answer fails and the second has no dates, which leaves nothing in memory, so both
  // are followed by a new request. The third brings days, and rounds four and five are served from
  // memory: five rounds, three requests.
  const answers = [{ code: 500, message: "Closed" }, { code: 200 }, { code: 200, dates: days }];
  calls.answer = () => answers.shift();
  const given = [];
  for (let time = 0; time < 5; time++) {
    const reply = await repository.getSchedules({ categoryId: 7 });
    given.push(reply.ok ? reply.data.dates : undefined);
  }
  expect(calls.sent).toHaveLength(3);
  expect(given).toEqual([undefined, undefined, days, days, days]);
  // toBe asks for the very same array, not just an equal one.
  expect(ScheduleDataManager.instance.categoryWiseSchedules(7)).toBe(given[4]);

  // An empty answer for one partner must not replace the days kept for the category, so
  // getSchedulesWithPartner leaves the memory alone.
  calls.answer = () => ({ code: 200, dates: [] });
  await repository.getSchedulesWithPartner({ partnerId: 9, categoryId: 7 });
  expect(calls.sent[3]!.url).toBe("/v3/times?category=7&partner=9&limit=14");
  expect(ScheduleDataManager.instance.categoryWiseSchedules(7)).toEqual(days);
});
