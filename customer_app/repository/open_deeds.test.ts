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

const cancelling = { kind: "cancelling", jobId: 905_211 } as const;
const lost: Failure = { ok: false, kind: "unreachable", code: 500, message: "" };

test.each<[string, Reply<unknown>, number]>([
  ["done", success({}), 0],
  ["refused", refusal("No"), 0],
  ["an error of the service", { ...lost, kind: "failed" }, 1],
  ["no answer", lost, 1],
])("a deed is on the phone before it is sent; after %s so many stay open", async (_, reply, open) => {
  await once(cancelling, async () => {
    expect(await openDeeds("cancelling")).toMatchObject([cancelling]);
    return reply;
  });
  expect(await openDeeds("cancelling")).toHaveLength(open);
});

test("an open deed is its customer's, through sign-outs, and \"not done\" is final only after a while", async () => {
  await remember(cancelling);
  await marketplace.signOut();
  expect(await settleOpenDeeds()).toEqual([]);
  await marketplace.signIn(tanvir);
  expect(await openDeeds("cancelling")).toEqual([]);
  await marketplace.signIn(nusrat);

  await marketplace.fault({ path: "/jobs/", times: 3, status: 500 });
  expect(await endOf(await openDeeds("cancelling"))).toMatchObject({ kind: "failed" });
  expect(await endOf(await openDeeds("cancelling"))).toMatchObject({ kind: "refused" });
  expect(await openDeeds("cancelling")).toHaveLength(1);
  clock.set("2024-05-01T09:00:00");
  await settleOpenDeeds();
  expect(await openDeeds("cancelling")).toHaveLength(0);
});
