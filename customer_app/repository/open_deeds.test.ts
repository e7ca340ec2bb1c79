/*
 * Checks how orders and bookings whose answer got lost are remembered, looked up and forgotten.
 * Deeds are stored through `remember` or `once`, the marketplace's order list is replaced by
 * planted answers, and `endOf` or `settleOpenDeeds` then has to draw the right conclusion. The
 * marketplace is shared, and each test starts from a reset with the same customer signed in,
 * because open deeds are listed only for their own customer.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { askedNow, type Deed, endOf, jobsSoFar, once, openDeeds, remember, settleOpenDeeds } from "./open_deeds.ts";
import { type Failure, refusal, type Reply, success } from "./reply.ts";

// Only `wait` is replaced, so pauses made with it take no time, while the clock that tests set
// stays the real module's.
vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

let marketplace: Marketplace;
// `void` keeps the hook from returning the marketplace, since Vitest treats a function returned
// from `beforeAll` as a clean-up.
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

const wanted = { categoryName: "Inside City", date: "2024-05-02" };
/**
 * Job 1 was there before, so a job with a higher id can count as new.
 */
const booking: Deed = { kind: "booking", wanted: [wanted], before: [1] };
const lost: Failure = { ok: false, kind: "unanswered", code: 500, message: "" };

// The number is how many deeds stay open. One stays only where the request may have been carried
// out; a request that was never sent can't have done anything, so its deed is forgotten like a
// finished one.
test.each<[string, Reply<unknown>, number]>([
  ["done", success({}), 0],
  ["refused", refusal("No"), 0],
  ["an error of the service", { ...lost, kind: "unanswered" }, 1],
  ["no answer", lost, 1],
  ["no connection", { ...lost, kind: "unsent" }, 0],
])("a deed is on the phone before it is sent; after %s so many stay open", async (_, reply, open) => {
  // The check sits inside `send`, which proves that the deed was written down before anything went
  // out.
  await once(booking, async () => {
    expect(await openDeeds("booking")).toMatchObject([booking]);
    return reply;
  }, () => []);
  expect(await openDeeds("booking")).toHaveLength(open);
});

describe("an order whose answer got lost", () => {
  const sums = { price: 1, original_price: 1, discount: 0, discounted_price: 1 };
  /** The phone's clock is wrong: nothing goes by it. */
  const order = (job_id: number, more = {}) => ({
    ...{ job_id, category_name: "Inside City", schedule_date: "2024-05-02", created_at_timestamp: 1 },
    ...sums,
    ...more,
  });
  // One question may read the list up to three times, so the fault is planted for three. What is
  // left of it is deleted afterwards, so that it can't answer a later read.
  const asked = async (orders: object) => {
    await marketplace.fault({ path: "/orders", body: orders, times: 3 });
    const end = await endOf(await openDeeds("booking"));
    await marketplace.call("DELETE", "/_control/faults");
    return end;
  };
  const orders = (...list: object[]) => ({ code: 200, orders: list });

  // Each row gives the list's answer, the jobs known before and the expected end. With [2] known,
  // job 3 is new and like the wanted one, so it is the order. With [3, 2] known, job 1 is unknown
  // but lower than 2, so it is an old one that has come up again. A new job of another category
  // leaves doubt, and so does a similar one when nothing was known before.
  test.each<[string, object, number[] | undefined, object]>([
    ["is new in the list, and like it", orders(order(3), order(2)), [2], { ok: true, data: [{ job_id: 3 }] }],
    ["isn't there", orders(order(2)), [2], { kind: "refused" }],
    ["isn't there: no orders at all", { code: 404, message: "None" }, [2], { kind: "refused" }],
    ["isn't one that only comes up again", orders(order(3), order(1)), [3, 2], { kind: "refused" }],
    ["may be a new one of another name", orders(order(3, { category_name: "Car" }), order(2)), [2], { kind: "unanswered" }],
    ["may be there, if nobody has looked before", orders(order(2)), undefined, { kind: "unanswered" }],
    ["isn't there, though nobody has looked before", orders(order(2, { schedule_date: "2024-05-03" })), undefined, { kind: "refused" }],
    ["can't be looked for with an outdated token", { code: 403, message: "Please log in." }, [2], { kind: "unanswered" }],
  ])("%s", async (_, answer, before, end) => {
    await remember({ ...booking, before });
    expect(await asked(answer)).toMatchObject(end);
  });

  test("is told to whoever has asked, though the look in the background found it first", async () => {
    // Taken before the deed is settled, so that an end found later still counts as news for this
    // asker.
    const askedAt = askedNow();
    expect((await once(booking, async () => lost, () => [])).ok).toBe(false);
    // The planted list answers only once, for the look in the background. The end given below must
    // therefore come from what this session has kept.
    await marketplace.fault({ path: "/orders", body: orders(order(3)), times: 1 });
    expect((await settleOpenDeeds()).done).toHaveLength(1);
    expect(await endOf(await openDeeds("booking", askedAt))).toMatchObject({ ok: true, data: [{ job_id: 3 }] });
    // Somebody who asks only now gets nothing, since the end was found before that moment.
    expect(await openDeeds("booking", askedNow())).toEqual([]);
  });

  test("is found by the next question when the answer to the last one took too long", async () => {
    await remember({ ...booking, before: [2] });
    await marketplace.fault({ path: "/orders", body: orders(order(3)), waitMs: 5200 });
    expect(await endOf(await openDeeds("booking"))).toMatchObject({ kind: "unanswered" });
    // The second look would hang, so the answer can only be the late one to the first. The delay
    // is real time, hence the longer limit for this test.
    await marketplace.fault({ path: "/orders", fail: "hang" });
    expect(await endOf(await openDeeds("booking"))).toMatchObject({ ok: true, data: [{ job_id: 3 }] });
  }, 12_000);

  test("is found though it was the first of all, and a later one is known as another's", async () => {
    // An empty `before` means that the list was read and held nothing, so any job may be new, even
    // one with a lower id than a job made later.
    await remember({ kind: "order", cartItemIds: [], wanted: [wanted], before: [] });
    // Finishing the booking marks job 4 as another's in the open order. Job 3 is then the only one
    // left that can be the order.
    await once({ ...booking, before: [] }, async () => success(4), (job) => [job]);
    await marketplace.fault({ path: "/orders", body: orders(order(4), order(3)), times: 3 });
    expect(await endOf(await openDeeds("order"))).toMatchObject({ ok: true, data: [{ job_id: 3 }] });
  });

  test("isn't the one that is known as another's", async () => {
    await remember({ kind: "order", cartItemIds: [], wanted: [wanted], before: [1] });
    // The reverse case: the one new job belongs to the booking, so nothing is left for the order
    // and it counts as not placed.
    const made = await once(booking, async () => success(3), (job) => [job]);
    expect(made.ok).toBe(true);
    await marketplace.fault({ path: "/orders", body: orders(order(3)), times: 3 });
    expect(await endOf(await openDeeds("order"))).toMatchObject({ kind: "refused" });
  });
});

test("an open deed is its customer's, through sign-outs, and \"not done\" is final only after a while", async () => {
  await remember({ ...booking, before: await jobsSoFar() });
  await marketplace.signOut();
  // With nobody signed in no deed is listed, but it stays stored, as the customer's return below
  // shows.
  expect(await settleOpenDeeds()).toEqual({ done: [], isAnyOpen: false });
  await marketplace.signIn(tanvir);
  expect(await openDeeds("booking")).toEqual([]);
  await marketplace.signIn(nusrat);

  // The first question uses up all three failures and stays unanswered. The second reads the real
  // list, which has no new order.
  await marketplace.fault({ path: "/orders", times: 3, status: 500 });
  expect(await endOf(await openDeeds("booking"))).toMatchObject({ kind: "unanswered" });
  expect(await endOf(await openDeeds("booking"))).toMatchObject({ kind: "refused" });
  // "Not placed" isn't final yet: a booking stays open for 10 minutes, since a late request could
  // still arrive.
  expect(await openDeeds("booking")).toHaveLength(1);
  // An hour is past those 10 minutes, so the same finding now ends the deed.
  clock.set("2024-05-01T09:00:00");
  await settleOpenDeeds();
  expect(await openDeeds("booking")).toHaveLength(0);
});
