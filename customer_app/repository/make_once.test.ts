/*
 * Checks that whatever a customer makes is made once, even when requests or answers get lost on
 * the way. Each case pairs a `make` function with the path it posts to and the path that is read
 * to find out whether it worked. The tests plant faults on these paths, call `make` again and
 * again, and count the POSTs that reached the marketplace. All share one running marketplace,
 * which is reset and signed in to before each test.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { clock, wait } from "toolkit/clock.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { nusrat } from "local_services/seed/people.ts";
import { renameParts } from "../models/address_parts.ts";
import { aSlot } from "../models/schedule_response.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { AddressRepository } from "./address_repository.ts";
import { AfterSalesRepository } from "./after_sales_repository.ts";
import { OfferRepository } from "./offer_repository.ts";
import { ServiceRequestRepository } from "./service_request_repository.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
// The reset has to come first, and the sign-in after it, because the repositories act for whoever
// is signed in.
beforeEach(async () => {
  await marketplace.reset("2026-03-12T08:00:00");
  await marketplace.signIn(nusrat);
});

/**
 * No test creates this job, so it must be among what the marketplace holds after a reset.
 */
const jobId = 905_187;
const slot = aSlot({ key: "17:00:00-19:00:00", start: "5 PM", end: "7 PM" });
const parts = renameParts({ house: "1", area: "Gulshan" }, "form", "address");
const place = { address: "House 1", latitude: 23.79, longitude: 90.41, ...parts };

/**
 * Leaving out `earlier` means that nobody has read the list yet, while an empty array means that
 * it was read and nothing was there. The tests depend on this difference.
 */
const requestClocks = (earlier?: string[]) =>
  new ServiceRequestRepository().serviceRequestSubmit({ area: { id: 4, name: "Gulshan" }, mobile: nusrat.mobile, serviceName: "Clocks", earlier });

/**
 * The paths are only the end of the full ones, which also name the customer, as the cancel URL
 * further down shows.
 */
const job = `/jobs/${jobId}`;
/**
 * Where `call` and `list` are the same path, the method alone tells making from looking, so each
 * fault names its method.
 */
const made = {
  "an order's new time": {
    make: () => new AfterSalesRepository().reschedule({ jobId, date: "2026-03-16", slot }),
    call: `${job}/reschedule`,
    list: job,
  },
  "an order's end": {
    make: () => new AfterSalesRepository().postCancelReason({ jobId, reason: "price", details: "" }),
    call: `${job}/cancel`,
    list: job,
  },
  "a complaint": {
    make: () => new AfterSalesRepository().postComplain({ jobId, complain: "Late ", accessorId: 4, presetId: 41 }),
    call: `${job}/complains`,
    list: job,
  },
  "a word more about a complaint": {
    // Comments 1 and 2 count as known, so only one with another id can prove that this message
    // arrived.
    make: () => {
      const message = { jobId: 903_871, complainId: 7104, comment: "Two seats are still stained." };
      return new AfterSalesRepository().postComplainMessage({ ...message, earlier: [{ id: 1 }, { id: 2 }] });
    },
    call: "/complains/7104",
    list: "/complains/7104",
  },
  "a service request": {
    make: () => requestClocks([]),
    call: "/info-call",
    list: "/info-call",
  },
  "a saved address": {
    make: () => new AddressRepository().saveNewDeliveryAddress({ ...place, name: "Mill", isSave: 1 }),
    call: "/delivery-addresses",
    list: "/delivery-addresses",
  },
};

// Plays both ways of losing a request. First the POST is carried out and its answer dropped, and
// two failed looks leave the first two tries unanswered; the third finds the thing without posting
// again. Then the POST is dropped before it is carried out: the list shows nothing, so the try is
// refused and the next one may post.
test.each(Object.entries(made))("%s is made once, whatever gets lost", async (_, { make, call, list }) => {
  const sent = async () => (await marketplace.requests(call, "POST")).length;
  await marketplace.fault({ path: call, method: "POST", fail: "drop", afterwards: true });
  await marketplace.fault({ path: list, method: "GET", fail: "drop", times: 2 });
  expect(await make()).toMatchObject({ ok: false, kind: "unanswered" });
  expect(await make()).toMatchObject({ ok: false, kind: "unanswered" });
  expect(await make()).toMatchObject({ ok: true });
  expect(await sent()).toBe(1);

  // The reset also empties the record of requests, so the count below starts from zero.
  await marketplace.reset("2026-03-12T08:00:00");
  await marketplace.signIn(nusrat);
  await marketplace.fault({ path: call, method: "POST", fail: "drop" });
  expect(await make()).toMatchObject({ ok: false, kind: "refused" });
  expect(await make()).toMatchObject({ ok: true });
  // The dropped POST is counted too, so two means one lost and one carried out.
  expect(await sent()).toBe(2);
});

/**
 * `addPromo` calls `makeAnyway` itself after a failure, so two unanswered tries in a row, as the
 * first test expects, aren't promised for it.
 */
const promoCode = {
  make: () => new OfferRepository().addPromo({ promoCode: "NEW", latitude: null, longitude: null }),
  call: "/promotions",
  list: "/promotions",
};

test.each([made["a service request"], made["a saved address"], promoCode])("where $list answers that there is none, nothing was made", async ({ make, call, list }) => {
  await marketplace.fault({ path: call, method: "POST", fail: "drop" });
  // A 404 in the body counts as an empty list, not as a failed look. Otherwise the outcome would
  // be "unanswered".
  await marketplace.fault({ path: list, method: "GET", body: { code: 404, message: "Nothing found" } });
  expect(await make()).toMatchObject({ ok: false, kind: "refused" });
});

test("an order that the support has cancelled meanwhile is as the customer wants it", async () => {
  const cancel = `/marketplace/v2/customers/${nusrat.id}${job}/cancel`;
  // Goes past the repository, so the app knows nothing of this cancellation. Its reason differs
  // from the one `make` gives, and the wish still counts as fulfilled.
  await marketplace.call("POST", `${cancel}?remember_token=${nusrat.rememberToken}&cancel_reason=other`);
  expect(await made["an order's end"].make()).toMatchObject({ ok: true });
});

test("a late answer about an order's first time is none about its second", async () => {
  const { make, call, list } = made["an order's new time"];
  await marketplace.fault({ path: call, method: "POST", fail: "drop", afterwards: true });
  // The look is answered after 5200 ms, later than `make` waits. The short wait below lets that
  // answer come in before the second time is asked for.
  await marketplace.fault({ path: list, method: "GET", waitMs: 5200 });
  expect(await make()).toMatchObject({ ok: false });
  await wait(400);
  const later = aSlot({ key: "19:00:00-21:00:00", start: "7 PM", end: "9 PM" });
  expect(await new AfterSalesRepository().reschedule({ jobId, date: "2026-03-17", slot: later })).toMatchObject({ ok: true });
  // Two POSTs show that the second time was really sent, and not taken as done because of the
  // answer about the first.
  expect(await marketplace.requests(call, "POST")).toHaveLength(2);
}, 15_000);

test("an older request like it is no proof; where nobody knows, the customer may go on all the same, and a day ends it", async () => {
  const requests = new ServiceRequestRepository();
  const lose = () => marketplace.fault({ path: "/info-call", method: "POST", fail: "drop" });
  // The ids are read just before each request. The next try therefore knows this one as older, and
  // its likeness in the list proves nothing.
  expect(await requestClocks(await requests.requestsSoFar())).toMatchObject({ ok: true });
  await lose();
  expect(await requestClocks(await requests.requestsSoFar())).toMatchObject({ ok: false, kind: "refused" });
  await lose();
  const unclear = { ok: false, kind: "unanswered" };
  // Nobody has read the list before.
  clock.set("2026-03-14T08:00:00");
  // With no ids to compare, the similar requests in the list might be this one, so neither this
  // call nor the next can settle it.
  const reply = await requestClocks();
  expect(reply).toMatchObject(unclear);
  expect(await requestClocks()).toMatchObject(unclear);
  // Giving up lets the next call post again. That post is lost as well, which brings back the same
  // uncertainty.
  if (!reply.ok) await reply.makeAnyway!();
  await lose();
  expect(await requestClocks()).toMatchObject(unclear);
  clock.set("2026-03-16T08:00:00");
  expect(await requestClocks()).toMatchObject({ ok: true });
  // Two of the five were made by this test, the first and the last; the lost ones never reached
  // the list.
  expect(await requests.requestsSoFar()).toHaveLength(5);
});

test("a slow line's late answer is heard by the next question, and whoever won't wait makes nothing twice", async () => {
  const { make, call, list } = made["a complaint"];
  // Both runs share one test, so each has to reset and sign in for itself.
  for (const isGivenUp of [false, true]) {
    await marketplace.reset("2026-03-12T08:00:00");
    await marketplace.signIn(nusrat);
    await marketplace.fault({ path: call, method: "POST", fail: "drop", afterwards: true });
    await marketplace.fault({ path: list, method: "GET", waitMs: 5200 });
    const reply = await make();
    expect(reply).toMatchObject({ ok: false, kind: "unanswered" });
    // A new look would hang, so only the late answer to the first one can tell that the complaint
    // exists.
    await marketplace.fault({ path: list, method: "GET", fail: "hang" });
    // Even after giving up, what is found isn't made again: the count below stays at one.
    if (isGivenUp && !reply.ok) await reply.makeAnyway!();
    expect(await make()).toMatchObject({ ok: true });
    expect(await marketplace.requests(call, "POST")).toHaveLength(1);
  }
}, 15_000);

test("a phone that can't note what it sends sends nothing, and says why", async () => {
  // Only the next write fails. The spy is set after the sign-in, so it meets the note that is
  // written before sending.
  vi.spyOn(preferences, "set").mockRejectedValueOnce(new Error("full"));
  expect(await requestClocks([])).toMatchObject({ kind: "refused", message: expect.stringContaining("storage") });
  expect(await marketplace.requests("/info-call", "POST")).toEqual([]);
});
