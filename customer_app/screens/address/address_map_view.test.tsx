import { afterAll, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { AddressMapViewState } from "./address_map_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const here = { latitude: 23.7968, longitude: 90.41 };
const dhanmondi = { lat: 23.7468, lng: 90.3731 };

test("a position that is found late doesn't take the map from where the customer has moved it, until it is asked for", async () => {
  let found: (position: typeof here) => void = () => {};
  vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  const navigator = NavigationUtil.navigatorKey;
  const state = new AddressMapViewState(new ViewContext(navigator, navigator.replaceAll("map").entry), { purpose: "toNewAddressSet" });
  let centre = { lat: 0, lng: 0 };
  const visibleRegion = () => ({ northEast: centre, southWest: centre });
  const animateTo = (point: typeof centre) => {
    centre = point;
    state.onCameraIdle();
  };
  const starting = state.initState();
  state.onMapCreated({ visibleRegion, animateTo });
  state.onTouched();
  state.moveTo(dhanmondi);
  found(here);
  await starting;
  await expect.poll(() => state.loading).toBe(false);
  expect(state.text).toContain("Dhanmondi");

  state.goToCurrentLocation();
  found(here);
  await expect.poll(() => state.text).toContain("Gulshan");
});
