/*
 * Runs the service check against a test Marketplace and reads the outcome from the navigator and
 * the toast. The tests cover the wording for missing services, refused answers, a late answer and
 * a repeated question. They share the services loaded at the start, and the last test empties
 * them, so a test that needs names has to stand before it.
 */
import { toast } from "toolkit/messages.tsx";
import { ViewContext } from "toolkit/view_state.ts";
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { AddressRepository } from "../../repository/address_repository.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { CartInfo } from "../orderjourney/datamodel/model_classes_for_oder.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { UnAvailableLocation } from "../../widgets/unavailable_location.tsx";
import type { LocationMap, LocationPurpose } from "./location_map.ts";
import { ServiceAndLocationChecker } from "./service_location_checker.tsx";

const services = ServiceDataManager.instance;
const navigator = NavigationUtil.navigatorKey;
let marketplace: Marketplace;
beforeAll(async () => {
  marketplace = await Marketplace.start();
  await marketplace.reset();
  for (const category of [7, 15, 22]) await services.getCategoryServices(category);
});
beforeEach(() => marketplace.reset());
afterAll(() => marketplace.close());

/** Checks Gulshan for the services, of which some are not there. Gives what lies on top of the asking screen. */
async function check(ids: number[], missing: number[]): Promise<string | undefined> {
  // An id without a loaded service, such as 99999, gets no line in the cart but still appears in
  // the answer below.
  const lines = services.allServices.map((service) => new CartInfo({ categoryId: service.category_id, serviceId: service.id }));
  const cartList = lines.filter(({ serviceId }) => ids.includes(serviceId!));
  ServiceDataManager.cart = () => ({ cartList, counting: cartList, updateOffer: () => {} });
  // Category 7 is reported as available, so the check passes over it and has to name the services.
  await marketplace.control("faults", {
    path: "/locations/current",
    body: {
      code: 200,
      location: { id: 4, name: "Gulshan" },
      service: ids.map((id) => ({ id, is_available: missing.includes(id) ? 0 : 1 })),
      category: [{ id: 7, is_available: 1 }],
    },
  });
  await choose("toDeliveryAddressSet");
  // Without a dialogue the empty page is on top, its content is null, and the result is undefined.
  return (navigator.top?.content as { props: { message: string } } | null)?.props.message;
}

async function choose(purpose: LocationPurpose): Promise<void> {
  // The fresh page plays the asking screen: the checker goes on only while this entry is the top
  // page.
  const { entry } = navigator.replaceAll(null);
  const place: LocationMap = { purpose, lat: 23.8, lng: 90.41 };
  const checker = new ServiceAndLocationChecker(new AddressRepository(), new ViewContext(navigator, entry), () => {});
  await checker.checkServiceAvailability(place, () => {});
}

// Two names are joined by an ampersand; with three, a comma separates the first two.
test.each([
  [[12], "Deep Clean is not available in selected location"],
  [[12, 101], "Deep Clean & Basic Wash is not available in selected location"],
  [[12, 101, 300], "Deep Clean , Basic Wash & Gas Stove Servicing is not available in selected location"],
])("missing services are named, whatever their category: %j", async (missing, message) => {
  expect(await check([12, 101, 300], missing)).toBe(message);
});

// One service without a known name is enough to drop the dialogue, so the message is undefined and
// the general error shows instead.
test("a service that nobody knows can't be named", async () => {
  expect(await check([12, 99_999], [99_999])).toBeUndefined();
  expect(toast.current?.text).toBe("An Error Has Occurred!");
});

// The first number is the HTTP status, the second the code in the body. 200 with 404 and 412 with
// 412 count as an answer about the place; the others end in a toast.
test.each([
  [200, 404, "not here yet"],
  [412, 412, "not here yet"],
  [400, 400, "An Error Has Occurred!"],
  [401, 401, "An Error Has Occurred!"],
  [403, 403, "An Error Has Occurred!"],
  [404, 404, "An Error Has Occurred!"],
])("after status %i with code %i the customer reads: %s", async (status, code, says) => {
  // A toast left by the row before would otherwise pass for this one's.
  toast.dismiss();
  await marketplace.fault({ path: "/locations/current", status, body: { code, message: "No" } });
  await choose("toHomeLocationSet");
  const isNotServed = (navigator.top?.content as { type: unknown } | null)?.type === UnAvailableLocation;
  expect(isNotServed ? "not here yet" : toast.current?.text).toBe(says);
});

test("a place that is checked slowly leads nobody away from another screen", async () => {
  // The choice isn't awaited, so that the other page can be pushed while the answer is still held
  // back.
  const late = await marketplace.lateAnswer({ path: "/locations/current" }, () => void choose("toHomeLocationSet"));
  void navigator.push("elsewhere");
  await late.arrived();
  expect(navigator.top?.content).toBe("elsewhere");
});

test("an unanswered check waits for another try; a new home place forgets what the old one offered", async () => {
  await marketplace.fault({ path: "/locations/current", status: 500 });
  const chosen = choose("toHomeLocationSet");
  // The choice can't be awaited yet: it stays pending until the sheet is answered.
  await expect.poll(() => navigator.top?.kind).toBe("sheet");
  const [asked] = await marketplace.requests("/locations/current");
  expect(asked!.query, "the cart has no say in it").not.toHaveProperty("service");
  expect(services.loadedCategories).toHaveLength(3);
  navigator.pop(true);
  await chosen;
  // The check doesn't wait for the steps after it, so the choice may resolve before the home page
  // is there.
  await expect.poll(() => navigator.top?.name).toBe("home-page");
  expect([services.loadedCategories, services.allServices]).toEqual([[], []]);
});
