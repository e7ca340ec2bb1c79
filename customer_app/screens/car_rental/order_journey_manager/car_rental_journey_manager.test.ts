/*
 * Runs the CHECK_PARTNER step against a marketplace started for these tests and looks at which
 * screen ends up on top. Each test signs a customer in first, then lets proceed set up the trip
 * and the notes screen.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { aPoint } from "../../../models/car_rental_service_model.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { CarRentalCheckoutView, PhoneView } from "../../screens.tsx";
import { CarRentalDataManager } from "./car_rental_data_manager.ts";
import { CarRentalJourneyEnum, CarRentalJourneyManager } from "./car_rental_journey_manager.tsx";

const { navigatorKey: navigator } = NavigationUtil;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(() => marketplace.reset("2024-05-01T08:00:00"));

/** From the notes on a trip, which are under the screen that this gives. */
async function proceed() {
  const trip = { categoryId: 222, categoryName: "Inside City", id: 2221, name: "Half Day", quantity: 1 };
  // The journey reads the services and the pick-up point from the session's data manager, so the
  // trip must be there before the step starts.
  CarRentalDataManager.instance.generateService({ ...trip, pickUpAddress: "House 11", pickUpGeo: aPoint(23.79, 90.4) });
  navigator.replaceAll("home");
  const { entry } = navigator.open("page", "notes", { name: "CarRentalNotesView" });
  // The context belongs to the entry of the notes, the one that the checkout replaces.
  const journey = new CarRentalJourneyManager(new ViewContext(navigator, entry), () => {});
  void journey.startJourney("CarRentalNotesView", CarRentalJourneyEnum.CHECK_PARTNER);
  // The journey isn't awaited; the poll waits until something other than the notes is on top.
  await expect.poll(() => navigator.top).not.toBe(entry);
  return navigator.top!.content;
}

test("the way to the checkout waits for no earlier partners", async () => {
  await marketplace.signIn(nusrat);
  // This request never gets its answer. If the journey awaited it, the notes would stay on top and
  // the poll would fail.
  await marketplace.fault({ path: "/preferred-partners", fail: "hang" });
  expect(await proceed()).toMatchObject({ type: CarRentalCheckoutView });
});

test("whoever has no mobile number is asked for it, and comes back to the trip", async () => {
  await marketplace.signIn({ ...nusrat, mobile: "" });
  expect(await proceed()).toMatchObject({ type: PhoneView, props: { fromScreen: "CarRentalNotesView", isFromOrderJourney: true } });
});
