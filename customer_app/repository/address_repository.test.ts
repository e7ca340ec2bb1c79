/*
 * Runs the address repository against a local marketplace that can be told what to answer and
 * records what it was asked. Some tests plant a reply and check the outcome; others look at the
 * recorded request. The server is shared, so it is reset before each test.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../testing/marketplace.ts";
import { AddressRepository } from "./address_repository.ts";

const marketplace = await Marketplace.start();
beforeEach(() => marketplace.reset());
afterAll(() => marketplace.close());

const yes = (id: number) => ({ id, is_available: 1 });
const no = (id: number) => ({ id, is_available: 0 });

// Categories are looked at first: an empty list counts as available even though service 12 says 0,
// while a missing list throws during reading and ends as "unanswered". An entry without
// `is_available` reads as null, which isn't 0, so it passes.
test.each([
  ["all there", { service: [yes(12)], category: [yes(7)] }, "available"],
  ["only 0 means no", { service: [{ id: 12, is_available: 2 }, { id: 13 }], category: [yes(7)] }, "available"],
  ["a service missing", { service: [yes(12), no(13)], category: [yes(7)] }, "unavailable"],
  ["a category missing", { service: [yes(12)], category: [no(7)] }, "unavailable"],
  ["no categories asked", { service: [no(12)], category: [] }, "available"],
  ["no categories answered", { service: [yes(12)] }, "unanswered"],
  ["a place that isn't served", { code: 404, message: "Not here" }, "refused"],
])("the cart at a place: %s", async (_, reply, outcome) => {
  // `reply` is spread last, so the 404 case replaces the default code of 200.
  await marketplace.control("faults", { path: "/locations/current", body: { code: 200, message: "Successful", ...reply } });
  expect(await check("[12,13]", "[7,7]")).toBe(outcome);
});

// Empty id texts are turned into undefined, which drops both keys from the query and skips the
// judging of services.
test("without a cart the place alone counts, and nothing is asked about services", async () => {
  await marketplace.control("faults", { path: "/locations/current", body: { code: 200, message: "Successful" } });
  expect(await check("", "")).toBe("available");
  const [request] = await marketplace.requests("/locations/current");
  // Whole degrees are sent with a decimal, so 23 becomes "23.0".
  expect(request!.query).toEqual({ lat: "23.0", lng: "90.4" });
});

/**
 * Reduces a reply to one word: the kind of failure, or whether everything asked about is
 * available.
 */
async function check(serviceIds: string, categoryIds: string): Promise<string> {
  const place = { latitude: 23, longitude: 90.4 };
  const reply = await new AddressRepository().checkServiceAvailability({ ...place, serviceIds, categoryIds });
  if (!reply.ok) return reply.kind;
  return reply.data.isAvailable ? "available" : "unavailable";
}

test("what lies at a point is asked with the application's own credentials and nothing else", async () => {
  const found = await new AddressRepository().getGeoAddress({ latitude: 23.7980791, longitude: 90.4048319 });
  expect(found).toMatchObject({ data: { code: 200, location: { area: "Gulshan 2" } } });
  const [request] = await marketplace.get("/_control/requests?path=geocode");
  expect(request.headers).toMatchObject({ "app-id": expect.any(String), "app-secret": expect.any(String) });
  // The customer headers must be absent, not merely empty.
  expect(request.headers).not.toHaveProperty("portal-name");
  expect(request.headers).not.toHaveProperty("user-id");
});
