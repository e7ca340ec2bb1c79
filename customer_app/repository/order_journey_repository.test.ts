import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { FlavourConfig } from "toolkit/flavour.ts";
import { type HttpRequest, wrapTransport } from "toolkit/http.ts";
import { ScheduleDataManager } from "../screens/orderjourney/schedule_data_manager.ts";
import { PayType } from "../models/place_order/place_order_body.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { OrderJourneyRepository } from "./order_journey_repository.ts";

const repository = new OrderJourneyRepository();
const failed = vi.fn();
const succeeded = vi.fn();
let sent: HttpRequest[] = [];
let answer: () => unknown;
let unwrap: () => void;

/** What the call looked like: "GET /v3/times?category=7", and its body. */
const calls = () => sent.map(({ method, url, body }) => [`${method} ${url}`, ...(body === undefined ? [] : [body])]);

beforeEach(async () => {
  FlavourConfig.create("test", { base_url: "", cart_url: "", accountkit_url: "kit:" });
  await SharedPreference.setValue("remember", "r1");
  sent = [];
  answer = () => ({ code: 200, message: "Successful" });
  unwrap = wrapTransport(() => async (request) => {
    sent.push(request);
    return { status: 200, statusMessage: "", body: JSON.stringify(answer()) };
  });
});
afterEach(() => {
  unwrap();
  vi.resetAllMocks();
});

const place = [23.8, 90.4] as const;

test.each<[string, () => Promise<unknown>, unknown[]]>([
  [
    "one job's bill is cleared online",
    () => repository.billClear("5", [11], "online", "r1", failed, succeeded),
    ["GET /v2/customers/5/jobs/11/bills/clear?remember_token=r1&payment_method=online"],
  ],
  [
    "a part of it is paid",
    () => repository.billClear("5", [11], "online", "r1", failed, succeeded, { amount: 500 }),
    ["GET /v2/customers/5/jobs/11/bills/clear?remember_token=r1&payment_method=online&amount=500"],
  ],
  [
    "several are cleared online",
    () => repository.billClear("5", [11, 12], "online", "r1", failed, succeeded),
    ["POST /v2/customers/5/jobs/bills/clear-multiple", { remember_token: "r1", payment_method: "online", job_ids: [11, 12] }],
  ],
  [
    "several are cleared by the wallet",
    () => repository.billClear("5", [11, 12], "zelvo_pay", "r1", failed, succeeded),
    ["GET /v2/customers/5/jobs/bills/clear-multiple-with-zelvo/zelvoPay?remember_token=r1&payment_method=zelvo_pay&job_ids=11%2C12"],
  ],
  [
    "one is handed to the wallet",
    () => repository.billClearWithZelvoPay("5", [11], "r1", failed, succeeded),
    ["GET /v2/customers/5/jobs/11/bills/clear-with-zelvoPay?remember_token=r1"],
  ],
  [
    "methods are asked for without categories",
    () => repository.getPaymentMethods("voucher", [null], failed, succeeded),
    ["GET /v2/payments?payable_type=voucher"],
  ],
  [
    "a reason with its own ampersand stays one value",
    () => repository.postCancelReason("5", 11, "r1", "price & time", "a=b", failed, succeeded),
    ["POST /v2/customers/5/jobs/11/cancel?remember_token=r1&cancel_reason=price%20%26%20time&cancel_reason_details=a%3Db"],
  ],
  [
    "a code is tried without a chosen slot",
    () => repository.applyPromo("5", 7, "Cleaning", "[]", 4, ...place, null, null, "EID", failed, succeeded),
    [
      "POST /v3/customers/5/orders/promotions/add",
      { services: "[]", lat: 23.8, lng: 90.4, location: 4, sales_channel: "App", code: "EID", partner: 0, remember_token: "r1" },
    ],
  ],
])("%s", async (_, call, expected) => {
  await call();
  expect(calls()).toEqual([expected]);
  expect([succeeded.mock.calls.length, failed.mock.calls.length]).toEqual([1, 0]);
});

test("several jobs give one bill with the services of all", async () => {
  const job = { due: 500, services: [{ name: "Deep Clean" }], service_list: [{ id: 12 }] };
  answer = () => ({ code: 200, message: "ok", bill: { due: 900, "101": job, "102": { due: 400 } } });
  await repository.getBills("5", [101, 102], "r1", failed, succeeded);
  expect(calls()).toEqual([["POST /v2/customers/5/jobs/bills/generate-all", { job: "[101,102]", remember_token: "r1" }]]);
  const { bill } = succeeded.mock.calls[0]![0];
  expect(bill).toMatchObject({ due: 900, services: [{ name: "Deep Clean" }], service_list: [{ id: 12 }] });
  expect(bill.orders["102"].due).toBe(400);
});

test.each([
  ["an incomplete reply", { code: 200, message: "ok" }, "Failed to get bills"],
  ["a refusal", { code: 404, message: "No such job", bill: {} }, "No such job"],
])("%s to several jobs is a failure", async (_, reply, message) => {
  answer = () => reply;
  await repository.getBills("5", [101, 102], "r1", failed, succeeded);
  expect([failed.mock.calls, succeeded.mock.calls]).toEqual([[[message, expect.anything()]], []]);
});

test("a lost connection always reaches one callback, worded for people", async () => {
  answer = () => {
    throw new TypeError("secret detail");
  };
  await repository.purchaseVoucher("5", 3, "online", "r1", failed, succeeded);
  await repository.getPreferredPartners("5", "r1", "[]", failed, succeeded, ...place);
  expect(failed.mock.calls.map(([message]) => message)).toEqual(["Something went wrong", "Something went wrong"]);
  expect(succeeded).not.toHaveBeenCalled();
});

test("a customer without preferred partners gets the reply's word for it", async () => {
  answer = () => ({ code: 200, message: "Nobody yet", partners: [] });
  await repository.getPreferredPartners("5", "r1", "[]", failed, succeeded, ...place);
  expect([failed.mock.calls, succeeded.mock.calls]).toEqual([[["Nobody yet"]], []]);
});

const body = { customer: 5, cart_id: "c1", payment_method: "cod", remember_token: "r1", cart_detail_ids: ["i1"], pay_type: PayType.payLater };

test.each([
  ["some orders are placed", { orders: [{ code: 200, job_id: 1 }, { code: 422 }, { code: 200, job_id: 3 }] }, [1, 3], undefined],
  ["none is placed", { orders: [{ code: 422, message: "Slot taken" }] }, undefined, "Failed to place order"],
  ["there is no order", {}, undefined, "Failed to place order"],
  ["the reply makes no sense", { orders: ["?"] }, undefined, "Failed to place order"],
])("%s", async (_, reply, jobs, message) => {
  answer = () => reply;
  const { data, msg } = await repository.placeOrder({ ...body, promo_codes: [{ category_id: 7, voucher: 31 }] });
  expect([data?.orders?.map((order) => order.job_id), msg]).toEqual([jobs, message]);
  expect(calls()).toEqual([
    [
      "POST /v1/carts/carts/c1/checkout",
      { remember_token: "r1", pay_type: "pay_later", promo_codes: [{ category_id: 7, voucher: 31 }] },
    ],
  ]);
});

test("an order without a promotion names none", async () => {
  await repository.placeOrder(body);
  expect(sent[0]!.body).toEqual({ remember_token: "r1", pay_type: "pay_later" });
});

test("days are asked for until there are some, and never again after that", async () => {
  const days = [{ value: "2026-03-12", slots: [] }];
  const replies = [{ code: 500, message: "Closed" }, { code: 200 }, { code: 200, dates: days }];
  answer = () => replies.shift();
  for (let time = 0; time < 5; time++) await repository.getSchedules(7, failed, succeeded);
  expect(sent).toHaveLength(3);
  expect(succeeded.mock.calls.map(([reply]) => reply.dates)).toEqual([undefined, days, days, days]);
  expect(ScheduleDataManager.instance.categoryWiseSchedules(7)).toBe(succeeded.mock.lastCall![0].dates);

  answer = () => ({ code: 200, dates: [] });
  await repository.getSchedulesWithPartner(9, 7, failed, succeeded);
  expect(sent[3]!.url).toBe("/v3/times?category=7&partner=9&limit=14");
  expect(ScheduleDataManager.instance.categoryWiseSchedules(7)).toEqual(days);
});
