import { nusrat } from "local_services/seed/people.ts";
import { Navigator } from "toolkit/navigator.ts";
import { afterAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../../testing/marketplace.ts";
import { OpenBusiness } from "./open_business.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
});

test("open orders and payments stay without an answer, and go when the service says that there are none", async () => {
  const { currentOrders, paymentDue } = new OpenBusiness();
  for (const [card, path] of [[currentOrders, "/orders"], [paymentDue, "due-orders"]] as const) {
    const known = await card.load();
    expect(known).not.toEqual([]);
    await marketplace.control("faults", { path, status: 500 });
    await card.load();
    expect(card).toMatchObject({ value: known, hasFailed: true });
    await marketplace.control("faults", { path, body: { code: 403, message: "Please log in." } });
    await card.load();
    expect(card).toMatchObject({ value: known, hasFailed: true, reason: "Please log in." });
    await marketplace.control("faults", { path, body: { code: 404, message: "None" } });
    await card.load();
    expect(card).toMatchObject({ value: [], hasFailed: false });
  }
});

test("a customer without a bearer token misses no payments: none can be asked for", async () => {
  await marketplace.signIn({ ...nusrat, jwt: "" });
  const { currentOrders, paymentDue } = new OpenBusiness();
  expect(await currentOrders.load()).not.toEqual([]);
  expect(await paymentDue.load()).toEqual([]);
});

test("a home that its shell makes anew shows at once what the one before showed", async () => {
  const navigator = new Navigator();
  const shell = navigator.open("page", null).entry;
  const known = await OpenBusiness.of(shell).currentOrders.load();
  expect(OpenBusiness.of(shell).currentOrders.value).toBe(known);
  expect(OpenBusiness.of(navigator.open("page", null).entry).currentOrders.value).toBeUndefined();
});
