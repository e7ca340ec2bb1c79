import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { endOf, once, openDeeds, remember, settleOpenDeeds } from "./open_deeds.ts";
import { type Failure, refusal, type Reply, success } from "./reply.ts";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

let marketplace: Marketplace;
beforeAll(async () => void (marketplace = await Marketplace.start()));
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

const booking = { kind: "booking", categoryName: "Inside City", date: "2024-05-02" } as const;
const lost: Failure = { ok: false, kind: "unreachable", code: 500, message: "" };

test.each<[string, Reply<unknown>, number]>([
  ["done", success({}), 0],
  ["refused", refusal("No"), 0],
  ["an error of the service", { ...lost, kind: "failed" }, 1],
  ["no answer", lost, 1],
])("a deed is on the phone before it is sent; after %s so many stay open", async (_, reply, open) => {
  await once(booking, async () => {
    expect(await openDeeds("booking")).toMatchObject([booking]);
    return reply;
  });
  expect(await openDeeds("booking")).toHaveLength(open);
});

test.each([
  { ...booking, earlier: [1] },
  { kind: "order", cartItemIds: ["not in the cart any more"], earlier: [1] } as const,
])("only an order that wasn't there before can be the $kind that got lost", async (deed) => {
  const order = { category_name: "Inside City", schedule_date: "2024-05-02", created_at_timestamp: Math.ceil(clock.nowMs() / 1000) };
  const sums = { price: 1, original_price: 1, discount: 0, discounted_price: 1 };
  const orders = [1, 2].map((job_id) => ({ ...order, ...sums, job_id }));
  await remember(deed);
  const find = async (body: object) => {
    await marketplace.fault({ path: "/orders", body, times: 3 });
    const end = await endOf(await openDeeds(deed.kind));
    await marketplace.call("DELETE", "/_control/faults");
    return end;
  };
  expect(await find({ code: 403, message: "Please log in." })).toMatchObject({ kind: "failed" });
  expect(await find({ code: 200, orders: orders.slice(0, 1) })).toMatchObject({ kind: "refused" });
  expect(await find({ code: 200, orders })).toMatchObject({ data: [{ job_id: 2 }] });
});

test("an open deed is its customer's, through sign-outs, and \"not done\" is final only after a while", async () => {
  await remember(booking);
  await marketplace.signOut();
  expect(await settleOpenDeeds()).toEqual([]);
  await marketplace.signIn(tanvir);
  expect(await openDeeds("booking")).toEqual([]);
  await marketplace.signIn(nusrat);

  await marketplace.fault({ path: "/orders", times: 3, status: 500 });
  expect(await endOf(await openDeeds("booking"))).toMatchObject({ kind: "failed" });
  expect(await endOf(await openDeeds("booking"))).toMatchObject({ kind: "refused" });
  expect(await openDeeds("booking")).toHaveLength(1);
  clock.set("2024-05-01T09:00:00");
  await settleOpenDeeds();
  expect(await openDeeds("booking")).toHaveLength(0);
});
