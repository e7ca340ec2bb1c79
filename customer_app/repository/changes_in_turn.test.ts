/*
 * Checks that when two changes of the same thing overlap, the second is the one that remains. One
 * test runs over an order's time, an address and a name, each with its own way to change it and to
 * read it back. All cases share one `Marketplace`, which is reset to a fixed time and signed in
 * again before each.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { nusrat } from "local_services/seed/people.ts";
import { renameParts } from "../models/address_parts.ts";
import { aSlot } from "../models/schedule_response.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { AddressRepository } from "./address_repository.ts";
import { AfterSalesRepository } from "./after_sales_repository.ts";
import { OrderDetailsRepository } from "./order_details_repository.ts";
import { ProfileRepository } from "./profile_repository.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset("2026-03-12T08:00:00");
  await marketplace.signIn(nusrat);
});

const jobId = 905_187;
const orders = new OrderDetailsRepository();
const addresses = new AddressRepository();
const profile = new ProfileRepository();

/**
 * Fits start hours from 13 to 21, as both ends are written as PM. 19 gives the key
 * "19:00:00-21:00:00" and the span from 7 PM to 9 PM, which the first case expects in the end.
 */
const time = (start: number) => aSlot({ key: `${start}:00:00-${start + 2}:00:00`, start: `${start - 12} PM`, end: `${start - 10} PM` });
const parts = renameParts({ area: "Gulshan" }, "form", "address");
const place = { address: "House 1", latitude: 23.79, longitude: 90.41, ...parts, name: "Home" };

test.each([
  {
    what: "an order's time",
    call: "/reschedule",
    change: (to: number) => new AfterSalesRepository().reschedule({ jobId, date: "2026-03-16", slot: time(to) }),
    read: () => orders.getOrderDetail({ jobId }),
    last: { job: { preferred_time: "7 PM-9 PM" } },
  },
  {
    what: "an address",
    call: "/delivery-addresses/50127",
    change: (to: number) => addresses.updateAddress({ ...place, houseNo: String(to), addressId: 50_127 }),
    read: () => addresses.getAddresses(),
    last: { addresses: expect.arrayContaining([expect.objectContaining({ id: 50_127, houseNo: "19" })]) },
  },
  {
    what: "a name",
    call: "/edit",
    change: (to: number) => profile.updateName(`Nusrat ${to}`),
    read: () => profile.getProfileData(),
    last: { profile: { name: "Nusrat 19" } },
  },
])("$what that is changed twice is the last one, however slow the first change is", async ({ call, change, read, last }) => {
  await marketplace.fault({ path: call, waitMs: 100 });
  const first = change(17);
  // Waits until the first change has reached the service, so that the second is made while the
  // first is still held up.
  await expect.poll(() => marketplace.requests(call)).toHaveLength(1);
  expect(await Promise.all([first, change(19)])).toMatchObject([{ ok: true }, { ok: true }]);
  // Both changes report success, so only reading back shows that 19 and not 17 was the last to
  // take effect.
  expect(await read()).toMatchObject({ data: last });
});
