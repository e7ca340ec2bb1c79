import { when } from "mobx";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { type Address, anAddress } from "../../models/address_list_response.ts";
import { openMap } from "../../testing/map_screen.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { LocationMap } from "../location/location_map.ts";
import { LocationSelectionScreenState } from "../location/location_selection_view.tsx";
import type { LocationSearchInterface } from "../location_search/location_search_interface.ts";
import { LocationSearchPresenter } from "../location_search/location_search_presenter.ts";
import { AddNewAddress } from "../screens.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter } from "./add_new_address_presenter.ts";
import { AddressListViewState } from "./address_list_view.tsx";

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
beforeEach(() => marketplace.reset());
afterAll(() => marketplace.close());

const point = { lat: 23.7962, lng: 90.4106 };
type Found = Awaited<ReturnType<typeof LocationUtil.getCurrentLocation>>;
const exactly: Found = { latitude: point.lat, longitude: point.lng, isRough: false };
const roughly: Found = { ...exactly, isRough: true };
const findPhone = (found: Found) => void vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(found);

// The ways to the form of an address.

const onMap = (found: Found, act: (map: ReturnType<typeof openMap>) => unknown = () => {}, address?: Address) => async () => {
  findPhone(found);
  const map = openMap({ purpose: "toNewAddressSet", address });
  await when(() => !map.state.loading);
  act(map);
  await when(() => !map.state.loading);
  await map.state.setLocation();
};

const movePin = ({ state, drag }: ReturnType<typeof openMap>) => {
  state.onTouched();
  drag({ lat: 23.7955, lng: 90.41 });
};

const by = (choose: (context: ViewContext) => unknown) => () => {
  navigator.replaceAll("opener");
  choose(new ViewContext(navigator, navigator.open("page", "chooser").entry));
};

const inChooser = (choose: (chooser: LocationSelectionScreenState) => unknown) =>
  by((context) => choose(new LocationSelectionScreenState(context, { purpose: "toNewAddressSet" })));

const inSearch = (address: Address) =>
  by((context) => new LocationSearchPresenter({ onShowLoading: () => {} } as unknown as LocationSearchInterface).getGeoAddress(context, address));

const inBook = (address: Address) => by((context) => new AddressListViewState(context).edit(address));

const phone = (found: Found) =>
  inChooser((chooser) => {
    findPhone(found);
    chooser.takeCurrentLocation();
  });

const neighbourhood = anAddress({ name: "Gulshan 2", address: "Gulshan 2, Dhaka", geoInformations: point });
const house = anAddress({ name: "Home", address: "House 11, Gulshan Avenue, Dhaka", houseNo: "11", geoInformations: point });

/** What becomes of a place when its area is typed. */
async function whenTyped(place: LocationMap, area: string, houseNo: string): Promise<string> {
  const view = { showLoader: () => {} } as unknown as AddNewAddressInterface;
  const form = new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.top!));
  const typed = form.placeOf(place, { flat: "", house: houseNo, road: "", area, landmark: "" });
  const moved = await Promise.race([typed, when(() => navigator.top?.kind === "sheet")]);
  if (moved) return moved.lat === place.lat ? "stays" : "moves";
  navigator.close(navigator.top!);
  return "asks";
}

const street = { address: "Gulshan Avenue, Dhaka", house_no: "11", road_no: null, area: null };

// Banani is within 3 km of all these places, Dhanmondi isn't, and Kalachandpur is on no map.
const around = ["Banani", "Dhanmondi", "Kalachandpur"];
test.each<[string, () => unknown, string, { houseNo?: string; isAreaKnown?: boolean; areas?: string[] }?]>([
  ["a pin that the customer has set", onMap(roughly, movePin), "stays, moves, stays"],
  ["the phone, on the map", onMap(exactly), "stays, moves, stays"],
  ["the phone", phone(exactly), "stays, moves, stays"],
  ["a phone that is somewhere around, on the map", onMap(roughly), "moves, moves, asks"],
  ["a phone that is somewhere around", phone(roughly), "moves, moves, asks"],
  ["where the app has put the pin", onMap(undefined), "moves, moves, asks"],
  ["a suggestion, on the map", onMap(exactly, ({ state }) => state.onAddressDetailsSuccess({ location: point })), "moves, moves, asks"],
  ["a neighbourhood that was searched for", inSearch(neighbourhood), "moves, moves, asks"],
  ["a neighbourhood among the recent searches", inChooser((chooser) => chooser.select(neighbourhood)), "moves, moves, asks"],
  ["a house that was searched for", inSearch(house), "stays, moves, stays"],
  ["a house that was searched for, and another is typed", inSearch(house), "moves, moves, asks", { houseNo: "5" }],
  ["a saved house", inBook(house), "stays, moves, stays"],
  ["a saved house, where the pin was left on the map", onMap(roughly, undefined, house), "stays, moves, stays"],
  ["a saved house, and another is typed", inBook(house), "moves, moves, asks", { houseNo: "5" }],
  ["a saved house whose area the map knows", inBook(house), "moves, moves, asks", { isAreaKnown: true }],
  ["the same by the short name of its own area", inBook(house), "stays", { isAreaKnown: true, areas: ["Gulshan"] }],
])("%s, when an area near it, a far one and an unknown one is typed", async (_, choose, expected, { houseNo, isAreaKnown, areas = around } = {}) => {
  if (!isAreaKnown) await marketplace.fault({ path: "/geocode", times: 99, body: { code: 200, location: street } });
  const becomes: string[] = [];
  for (const area of areas) {
    await choose();
    await expect.poll(() => (navigator.top?.content as any)?.type).toBe(AddNewAddress);
    const { addressData: place } = (navigator.top!.content as any).props;
    becomes.push(await whenTyped(place, area, houseNo ?? (place.house_no || "5")));
  }
  expect(becomes.join(", ")).toBe(expected);
});
