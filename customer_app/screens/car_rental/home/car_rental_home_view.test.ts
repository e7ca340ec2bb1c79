/*
 * Checks the home page's state without drawing it, against a local marketplace. One test covers
 * the suggested pick-up when the map hangs, the other that opening the page leaves the cart's
 * order alone.
 */
import { afterAll, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { CarRentalHomeViewState } from "./car_rental_home_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

/**
 * The state gets a real page entry to live in and starts as the inside-city page.
 */
const open = () => {
  const { navigatorKey: navigator } = NavigationUtil;
  const state = new CarRentalHomeViewState(new ViewContext(navigator, navigator.open("page", null).entry), true);
  state.initState();
  return state;
};

test("a map that says nothing holds no trip up: it begins at the place that the customer has chosen for the app", async () => {
  await marketplace.fault({ path: "/geo/geocode/reverse", fail: "hang" });
  // Only setTimeout is faked, so the time limit on the map's answer can be skipped while all else
  // runs as usual.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  const state = open();
  // The sheet for the route opens once the settings have arrived, so by then the page is past its
  // first request.
  await vi.waitFor(() => expect(NavigationUtil.navigatorKey.top?.kind).toBe("sheet"));
  await vi.advanceTimersByTimeAsync(10_000);
  // Polling needs real time again.
  vi.useRealTimers();
  await expect.poll(() => state.pickup?.address).toBe("Gulshan");
});

test("looking at cars leaves the order of the cart as it is", async () => {
  await marketplace.signIn(nusrat);
  const chosen = { selectedAddress: { id: 1 }, selectedPromotion: { id: 1 }, additionalInfo: "Ring twice" };
  Object.assign(OrderDataManager.instance, chosen);
  open();
  // Checked without waiting, since initState clears the rental selection synchronously.
  expect(OrderDataManager.instance).toMatchObject(chosen);
});
