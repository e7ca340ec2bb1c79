import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { LocationMap } from "../location/location_map.ts";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter } from "./add_new_address_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const gulshan = { lat: 23.7962, lng: 90.4106 };
const moved: LocationMap = { address: "House 8, Road 4, Gulshan 2, Dhaka 1212", house_no: "8", road_no: "4", area: "Gulshan 2", ...gulshan };
const view = { showLoader: () => {}, chooseOnMap: async () => moved } as unknown as AddNewAddressInterface;

const banani = { lat: 23.7921, lng: 90.4001 };
const house: LocationMap = { address: "House 3, Banani, Dhaka 1213", house_no: "3", area: "Banani", ...banani };
const unnamed: LocationMap = { address: "Blue gate behind the mosque", pinAddress: null, ...banani };

/** Gives the place, and whether anybody was asked for it. */
async function complete(place: LocationMap, area: string, answer: string | undefined) {
  const presenter = new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.replaceAll("form").entry));
  const placed = presenter.placeOf(place, { flat: "", house: "12", road: "", area, landmark: "" });
  const isAsked = navigator.top?.kind === "sheet";
  if (isAsked) navigator.close(navigator.top!, answer);
  return { isAsked, place: await placed };
}

test.each<[string, LocationMap, string, string | undefined, boolean, object | undefined]>([
  ["its own area", house, "banani", undefined, false, { address: "House 12, Banani, Dhaka 1213", ...banani }],
  ["any area where the map knows no address", unnamed, "Banani", undefined, false, { address: "House 12, Banani, Blue gate behind the mosque", ...banani }],
  ["another area, and the pin is right", house, "Gulshan 2", "right", true, { address: "House 12, Banani, Gulshan 2, Dhaka 1213", area: "Gulshan 2", ...banani }],
  ["another area, and the pin is moved", house, "Kalachandpur", "move", true, { address: "House 12, Gulshan 2, Kalachandpur, Dhaka 1212", area: "Kalachandpur", ...gulshan }],
  ["another area, and the question is left", house, "Gulshan 2", undefined, true, undefined],
])("a place is given %s", async (_, place, area, answer, isAsked, expected) => {
  const completed = await complete(place, area, answer);
  expect(completed.isAsked).toBe(isAsked);
  if (expected) expect(completed.place).toMatchObject(expected);
  else expect(completed.place).toBeUndefined();
});
