/*
 * Checks what the app makes of orders, changes and payments whose answers got lost, against a
 * local marketplace that can be told to fail. A test places an order with a made-up reply, bends
 * what the marketplace answers next, and then either asks for the order's end directly or sets the
 * clock on and lets `carryOn` tell its news. Marketplace and clock are shared by all tests, so
 * each one starts from a reset with the same customer signed in.
 */
import { afterAll, beforeEach, describe, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import type { News } from "toolkit/news.tsx";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { aSlot } from "../models/schedule_response.ts";
import { AfterSalesRepository } from "../repository/after_sales_repository.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { type Failure, refusal, type Reply, success } from "../repository/reply.ts";
import { dataOf } from "../testing/data_of.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { deeds } from "./all.ts";
import { jobsSoFar, placeOnce, whatBecameOf } from "./orders.ts";
import { beginPayment } from "./payments.ts";

// Only `wait` is replaced, so pauses between tries take no time. The rest of the clock module
// stays real, and `clock.set` still moves the time.
vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  // Later times count from here: 08:11 is just past the ten minutes that changes.ts allows a late
  // request.
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

const trip = { categoryName: "Inside City", date: "2024-05-02" };
/**
 * `before` holds the jobs that were listed before the order went out. Without `cartItemIds` it
 * counts as a car booking.
 */
const booking = { wanted: [trip], words: ["Sedan"], total: 1, before: [1] };
const lost: Failure = { ok: false, kind: "unanswered", code: 500, message: "" };
/**
 * The last argument of `placeOnce` takes the job ids out of a good answer. A lost one has none to
 * give.
 */
const lose = (order: Parameters<typeof placeOnce>[0] = booking) => placeOnce(order, async () => lost, () => []);
/**
 * Undefined means that no earlier order like this one is open, which is different from an end that
 * isn't ok.
 */
const endOf = async (ordering: Parameters<typeof whatBecameOf>[0]) => (await whatBecameOf(ordering))[0]?.end;
const end = () => endOf(booking);
const ofCart = { ...booking, cartItemIds: ["a"] };

test.each<[string, Reply<unknown>, boolean]>([
  ["done", success({}), false],
  ["refused", refusal("No"), false],
  ["no answer", lost, true],
  ["no connection", { ...lost, kind: "unsent" }, false],
])("an order is on the phone before it is sent; after %s it is asked about: %s", async (_, reply, isOpen) => {
  // The question is put from inside the sending function, so it passes only if the order was kept
  // before anything went out.
  await placeOnce(booking, async () => {
    expect(await end()).toMatchObject({ ok: false });
    return reply;
  }, () => []);
  // A clear answer closes the order, and so does a request that never left the phone. Only
  // "unanswered" leaves something to ask about.
  expect((await end()) !== undefined).toBe(isOpen);
});

// Needs its own time limit: Vitest's default of five seconds is shorter than one answer held back
// for 5200 ms.
test("a first refusal is one however slow the list of orders is; the next one like a lost order leaves a doubt", async () => {
  const refused = () => placeOnce(booking, async () => refusal("Slot full"), () => []);
  await marketplace.fault({ path: "/orders", waitMs: 5200, times: 99 });
  expect(await refused()).toMatchObject({ kind: "refused", message: "Slot full" });
  await marketplace.call("DELETE", "/_control/faults");
  await lose();
  await marketplace.fault({ path: "/orders", fail: "drop", times: 99 });
  // The same refusal as above, but now a lost order like it came before and the list can't tell
  // whether that one was placed, so the answer is no longer a plain no.
  expect(await refused()).toMatchObject({ kind: "unanswered" });
}, 12_000);

describe("an order whose answer got lost", () => {
  const sums = { price: 1, original_price: 1, discount: 0, discounted_price: 1 };
  /** The phone's clock is wrong: nothing goes by it. */
  const order = (job_id: number, more = {}) => ({
    ...{ job_id, category_name: "Inside City", schedule_date: "2024-05-02", created_at_timestamp: 1 },
    ...sums,
    ...more,
  });
  const orders = (...list: object[]) => ({ code: 200, orders: list });

  // Each row gives the list that the marketplace shows, the jobs known before, and the end
  // expected. With [2] before and 3 and 2 listed, job 3 is the lost order. With [3, 2] before, job
  // 1 is missing from the known ones and still isn't taken for it. Undefined means that nobody
  // looked: a job like the order then leaves a doubt, while one for another day doesn't.
  test.each<[string, object, number[] | undefined, object]>([
    ["is new in the list, and like it", orders(order(3), order(2)), [2], { ok: true, data: [{ job_id: 3 }] }],
    ["isn't there", orders(order(2)), [2], { kind: "refused" }],
    ["isn't there: no orders at all", { code: 404, message: "None" }, [2], { kind: "refused" }],
    ["isn't one that only comes up again", orders(order(3), order(1)), [3, 2], { kind: "refused" }],
    ["may be a new one of another name", orders(order(3, { category_name: "Car" }), order(2)), [2], { kind: "unanswered" }],
    ["may be there, if nobody has looked before", orders(order(2)), undefined, { kind: "unanswered" }],
    ["isn't there, though nobody has looked before", orders(order(2, { schedule_date: "2024-05-03" })), undefined, { kind: "refused" }],
    ["can't be looked for with an outdated token", { code: 403, message: "Please log in." }, [2], { kind: "unanswered" }],
  ])("%s", async (_, answer, before, is) => {
    await lose({ ...booking, before });
    // Set only after the order is lost, so that placing it can't use up any of the three answers.
    await marketplace.fault({ path: "/orders", body: answer, times: 3 });
    expect(await end()).toMatchObject(is);
  });

  test("is found by the next question when the answer to the last one took too long", async () => {
    await lose({ ...booking, before: [2] });
    await marketplace.fault({ path: "/orders", body: orders(order(3)), waitMs: 5200 });
    expect(await end()).toMatchObject({ kind: "unanswered" });
    // The new request gets no answer at all, so job 3 has to come from the list that was too late
    // for the question before.
    await marketplace.fault({ path: "/orders", fail: "hang" });
    expect(await end()).toMatchObject({ ok: true, data: [{ job_id: 3 }] });
  }, 12_000);

  test("is found though it was the first of all, and a later one is known as another's", async () => {
    // An empty `before` says that somebody looked and found no orders, so any job may be new.
    // Undefined would leave that open.
    await lose({ ...ofCart, before: [] });
    // The answer 4 becomes the job id [4] of this booking. Of the listed 4 and 3, only 3 is left
    // for the cart's order.
    await placeOnce({ ...booking, before: [] }, async () => success(4), (job) => [job]);
    await marketplace.fault({ path: "/orders", body: orders(order(4), order(3)), times: 3 });
    expect(await endOf(ofCart)).toMatchObject({ ok: true, data: [{ job_id: 3 }] });
  });

  test("isn't the one that is known as another's", async () => {
    await lose({ ...ofCart, before: [1] });
    // Job 3 is new compared with [1] and looks like the lost order, but this booking has already
    // got it as its own.
    await placeOnce(booking, async () => success(3), (job) => [job]);
    await marketplace.fault({ path: "/orders", body: orders(order(3)), times: 3 });
    expect(await endOf(ofCart)).toMatchObject({ kind: "refused" });
  });
});

test("of two bookings that the one in the list may be, none is called missing: the customer is asked to look, once", async () => {
  const told: News[] = [];
  keepUnfinished({ deeds, tell: async (news) => void told.push(...news) });
  await lose({ ...booking, words: ["Sedan"] });
  // Unlike the first booking it doesn't know what was there before, yet job 3 may be either of the
  // two.
  await lose({ ...booking, words: ["SUV"], before: undefined });
  const order = { job_id: 3, category_name: "Inside City", schedule_date: "2024-05-02", price: 1, original_price: 1, discount: 0, discounted_price: 1 };
  await marketplace.fault({ path: "/orders", body: { code: 200, orders: [order] }, times: 99 });
  // Four rounds over half an hour, with two open bookings, must add up to a single piece of news.
  for (const now of ["08:01", "08:11", "08:12", "08:30"]) {
    clock.set(`2024-05-01T${now}:00`);
    await carryOn();
  }
  expect(told.map(({ toDo }) => toDo?.title)).toEqual(["Is your car booked?"]);
});

describe("a car that never reached the marketplace, though another was booked since", () => {
  // Both trips share category and date, so only `trip` tells a booking for the way there from one
  // for the way back.
  const there = { ...booking, words: ["Sedan", "9 AM"], trip: "9 AM" };
  const back = { ...booking, words: ["Sedan", "5 PM"], trip: "5 PM" };
  const book = (order: typeof there) => placeOnce(order, async () => success(3), (job) => [job]);
  const missing = ["Sedan, 9 AM. This booking never reached us, and no car will come for it."];

  // A car that was booked since for the same trip makes the lost booking needless, and nothing is
  // told. One for another trip, or a refusal, doesn't. In the "long after" row, asking about the
  // way back at 08:11 must not swallow the news of the lost 9 AM booking.
  test.each<[what: string, since: () => Promise<unknown>, told: string[]]>([
    ["for the same trip", () => book({ ...there, words: ["SUV", "9 AM"] }), []],
    ["for another trip", () => book(back), missing],
    ["for another trip, long after", async () => [clock.set("2024-05-01T08:11:00"), await whatBecameOf(back), await book(back)], missing],
    ["for another trip that was refused", () => placeOnce(back, async () => refusal("No car"), () => []), missing],
    ["for another trip, and one for the same", async () => [await book(back), await whatBecameOf(there), await book(there)], []],
  ])("%s", async (_, since, expected) => {
    const told: News[] = [];
    keepUnfinished({ deeds, tell: async (news) => void told.push(...news) });
    await marketplace.fault({ path: "/orders", body: { code: 404, message: "None" }, times: 99 });
    await lose(there);
    await since();
    clock.set("2024-05-01T08:12:00");
    await carryOn();
    expect(told.map(({ message }) => message)).toEqual(expected);
  });

  test("is asked about again before it is booked once more", async () => {
    await lose(there);
    await book(back);
    expect(await endOf(there)).toMatchObject({ ok: false });
    // The lost 9 AM booking is still found for its own trip, but it doesn't stand in the way of
    // one at 7 PM.
    expect(await endOf({ ...back, trip: "7 PM" })).toBeUndefined();
  });
});

const cancelled = { job_id: 3, category_name: "Inside City", schedule_date: "2024-05-02", status: "Cancelled" };
/**
 * Job 3 isn't among the `before` of [1], so it is taken for the lost order, now cancelled.
 */
const listCancelled = () =>
  marketplace.fault({ path: "/orders", body: { code: 200, orders: [{ ...cancelled, price: 1, original_price: 1, discount: 0, discounted_price: 1 }] }, times: 9 });

test.each<[string, () => Promise<unknown>]>([
  ["placed", () => lose(ofCart).then(listCancelled)],
  ["booked", () => lose().then(listCancelled)],
  [
    "moved",
    async () => {
      // The change has to take effect although its answer is lost: changes.ts gives the cancelled
      // news only for a job that has the date and time asked for. Otherwise, with the clock still
      // at 08:00, it would say "not so far" and tell nothing.
      await marketplace.fault({ path: "/reschedule", fail: "drop", afterwards: true });
      // The job can't be read either, so the app can't settle the change on the spot and keeps it
      // for `carryOn`.
      await marketplace.fault({ path: "/jobs/905187", fail: "drop", times: 9 });
      await new AfterSalesRepository().reschedule({ jobId: 905_187, date: "2024-05-03", slot: aSlot({ start: "1 PM", end: "3 PM", key: "13:00:00-15:00:00" }) });
      await marketplace.call("DELETE", "/_control/faults");
      // Cancelled by a direct call, past the app's repositories, so the phone learns of it only by
      // reading the job.
      await marketplace.call("POST", `/marketplace/v2/customers/${nusrat.id}/jobs/905187/cancel?remember_token=${nusrat.rememberToken}&cancel_reason=other`);
    },
  ],
])("what was %s without an answer, and is cancelled by now, is called cancelled", async (_, begin) => {
  const told: News[] = [];
  keepUnfinished({ deeds, tell: async (news) => void told.push(...news) });
  await begin();
  await carryOn();
  expect(told.map(({ message, toDo }) => toDo?.title ?? message)).toEqual(["This order is cancelled"]);
});

test("whoever hears that a new time got lost reads the time that the order has, which may be a third one", async () => {
  const told: News[] = [];
  keepUnfinished({ deeds, tell: async (news) => void told.push(...news) });
  await marketplace.fault({ path: "/reschedule", status: 502 });
  await marketplace.fault({ path: "/jobs/905211", fail: "drop", times: 9 });
  await new AfterSalesRepository().reschedule({ jobId: 905_211, date: "2024-05-03", slot: aSlot({ key: "11:00:00-13:00:00" }) });
  await marketplace.call("DELETE", "/_control/faults");
  const byHotline = { schedule_date: "2024-05-03", schedule_time_slot: "17:00:00-19:00:00" };
  // The customer asked for 11 to 13 and the hotline sets 17 to 19 on the same day. The time
  // differs, so the change counts as missed, and the message names the slot read from the job.
  await marketplace.call("POST", `/marketplace/v2/customers/${nusrat.id}/jobs/905211/reschedule?remember_token=${nusrat.rememberToken}`, byHotline);
  clock.set("2024-05-01T08:11:00");
  await carryOn();
  expect(told.map(({ message }) => message)).toEqual([
    "Your new time never reached us. The expert will come for AC Servicing (3\u00a0May,\u00a05\u00a0PM-7\u00a0PM).",
  ]);
});

test("an earlier order that is cancelled doesn't stand for the next one like it", async () => {
  await lose().then(listCancelled);
  // Nothing is left to ask about, so `settleEarlier` would let the next order go out without a
  // question.
  expect(await end()).toBeUndefined();
});

test("an order is its customer's, through sign-outs, and \"not placed\" is final only after a while", async () => {
  await lose();
  await marketplace.signOut();
  await marketplace.signIn(tanvir);
  expect(await end()).toBeUndefined();
  await marketplace.signOut();
  await marketplace.signIn(nusrat);
  await marketplace.fault({ path: "/orders", body: { code: 404, message: "None" }, times: 9 });
  // At 08:00 the order is missing but may still arrive, so it stays open and can be asked about
  // again. At 08:11 it is given up.
  expect(await end()).toMatchObject({ kind: "refused" });
  clock.set("2024-05-01T08:11:00");
  expect(await end()).toBeUndefined();
});

test("what was there before isn't known when it can't be read", async () => {
  expect(await jobsSoFar()).toEqual(expect.arrayContaining([905_187]));
  await marketplace.fault({ path: "/orders", fail: "drop", times: 3 });
  // It must not be an empty list, which would claim that there were no orders and make old jobs
  // look new.
  expect(await jobsSoFar()).toBeUndefined();
});

describe("an order that waits for its payment", () => {
  const jobIds = [905_187];
  const repository = new PaymentRepository();
  const clear = async (method: string) => dataOf(await repository.billClear({ jobIds, method })).payment!.transaction_id!;
  // `isMade` tells a payment made at the gateway from a page that was merely left.
  const atGateway = async (isMade: boolean) => void (await beginPayment(await clear("nagad"), { by: "gateway", amount: 440, jobIds, isMade }));
  const isUnpaid = "Your order isn’t paid yet";

  // A payment that was made keeps the "isn't paid yet" news back: at 10:00 nothing is told, and by
  // the next morning it is reported as not arrived. A page that was left holds nothing back, even
  // when its transaction can't be read.
  test.each<[string, () => unknown, string, string[]]>([
    ["that nobody has made", () => {}, "10:00", [isUnpaid]],
    ["whose page was left", () => atGateway(false), "10:00", [isUnpaid]],
    [
      "whose page was left, and that can't be asked for",
      async () => [await atGateway(false), await marketplace.fault({ path: "/v2/transactions/", fail: "drop", times: 99 })],
      "10:00",
      [isUnpaid],
    ],
    ["that was made, and may arrive late", () => atGateway(true), "10:00", []],
    ["that was made, and never arrives", () => atGateway(true), "2024-05-02T09:00:00", ["Your payment hasn’t arrived"]],
    [
      "that is made in part, with credit",
      async () => {
        const transactionId = await clear("wallet");
        await beginPayment(transactionId, { by: "credit", amount: 350, jobIds, isMade: true });
        await repository.purchase({ transactionId });
      },
      "10:00",
      ["Your last payment has arrived.", "Your order isn’t fully paid yet"],
    ],
  ])("%s", async (_, pay, later, told) => {
    const tell = vi.fn(async (_news: readonly News[]) => {});
    keepUnfinished({ deeds, tell });
    await placeOnce({ ...booking, isPrepaid: true }, async () => success(jobIds), (placed) => placed);
    await pay();
    // "10:00" has five characters and is put on the day of the reset; anything longer is a full
    // date and time.
    clock.set(later.length > 5 ? later : `2024-05-01T${later}:00`);
    // Several rounds, because one deed may have to end before another speaks, and because news
    // that is told must not come again.
    for (let round = 0; round < 3; round++) await carryOn();
    // Both sides are sorted, since the order in which the deeds speak doesn't matter here.
    expect(tell.mock.calls.flatMap(([news]) => news.map(({ message, toDo }) => toDo?.title ?? message)).toSorted()).toEqual(told.toSorted());
  });
});
