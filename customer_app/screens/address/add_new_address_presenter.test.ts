import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { type PartsIn, renameParts } from "../../models/address_parts.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { LocationMap } from "../location/location_map.ts";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter, asTyped } from "./add_new_address_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const gulshan = { lat: 23.7962, lng: 90.4106 };
const moved: LocationMap = { address: "House 8, Road 4, Gulshan 2, Dhaka 1212", house_no: "8", road_no: "4", area: "Gulshan 2", ...gulshan };
/** The customer has let the pin be where the phone roughly is. */
const view = { showLoader: () => {}, chooseOnMap: async () => ({ ...moved, isRough: true }) } as unknown as AddNewAddressInterface;

const banani = { lat: 23.7921, lng: 90.4001 };
const house: LocationMap = { address: "House 3, Banani, Dhaka 1213", house_no: "3", area: "Banani", ...banani };
const unnamed: LocationMap = { address: "Blue gate behind the mosque", pinAddress: null, ...banani };

/** Gives where somebody comes, and whether the customer was asked for it, and is once more when that is sent again: a save may fail. */
async function complete(place: LocationMap, area: string, answer: string | undefined) {
  const presenter = new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.replaceAll("form").entry));
  const found = presenter.pinOf(place, area);
  const isAsked = navigator.top?.kind === "sheet";
  if (isAsked) navigator.close(navigator.top!, answer);
  const pin = await found;
  if (pin) void presenter.pinOf(pin, area);
  return { isAsked, pin, isAskedAgain: navigator.top?.kind === "sheet" };
}

test.each<[string, LocationMap, string, string | undefined, { isAsked: boolean; pin: LocationMap | undefined; isAskedAgain?: boolean }]>([
  ["its own area", house, "banani", undefined, { isAsked: false, pin: house }],
  ["any area where the map knows no address", unnamed, "Banani", undefined, { isAsked: false, pin: unnamed }],
  ["what was written over the pin", { ...house, address: "West Kakoli", pinAddress: house.address }, "West Kakoli", undefined, { isAsked: false, pin: expect.objectContaining(banani) }],
  ["another area, and the pin is right", house, "Gulshan 2", "right", { isAsked: true, pin: house }],
  ["another area, and the pin is moved there", house, "Gulshan 2", "move", { isAsked: true, pin: expect.objectContaining(gulshan) }],
  ["another area, and the pin is moved elsewhere", house, "Kalachandpur", "move", { isAsked: true, pin: expect.objectContaining(gulshan), isAskedAgain: true }],
  ["another area, and the question is left", house, "Gulshan 2", undefined, { isAsked: true, pin: undefined }],
  ["its own area, where the phone only roughly is", { ...house, isRough: true }, "Banani", "right", { isAsked: true, pin: expect.objectContaining(banani) }],
  ["its own area, where the phone only roughly is, and the pin is set on the map", { ...house, isRough: true }, "Gulshan 2", "move", { isAsked: true, pin: expect.objectContaining(gulshan) }],
  ["any area where the phone only roughly is and no address is known", { ...unnamed, isRough: true }, "Banani", "right", { isAsked: true, pin: expect.objectContaining(banani) }],
])("a place is given %s", async (_, place, area, answer, expected) => {
  expect(await complete(place, area, answer)).toEqual({ isAskedAgain: false, ...expected });
});

const typed = (parts: Partial<PartsIn<"form">>) => renameParts(parts, "form", "form");
const onMap = "House 3, Banani, Dhaka 1213";

test.each([
  [onMap, "3", "House 12, Banani, Kakoli, Dhaka 1213"],
  ["Blue gate", "3", "House 12, Banani, Kakoli, Blue gate"],
  ["House 3, Blue gate, Kakoli", "3", "House 12, Banani, Blue gate, Kakoli"],
  ["12, Blue gate", null, "House 12, Banani, Kakoli, Blue gate"],
])("“%s” over house %s in Banani, with house 12 in Kakoli, reads “%s”", (address, house_no, expected) => {
  const place = { ...house, address, house_no, pinAddress: onMap };
  expect(asTyped(place, typed({ house: "12", area: "Kakoli" }))).toMatchObject({ address: expected, ...banani });
});

test.each([
  ["House 3, Gulshan 1, Niketan, Dhaka 1212", "Niketan", "Banani", "House 3, Gulshan 1, Banani, Dhaka 1212"],
  ["House 3, Gulshan 1, Niketan, Dhaka 1212", "Niketan", "Gulshan 1", "House 3, Gulshan 1, Dhaka 1212"],
  ["House 3, Gulshan 1, Niketan, Dhaka 1212", "Niketan, Dhaka", "Banani", "House 3, Gulshan 1, Banani, Dhaka 1212"],
  ["House 3, Gulshan 2, Dhaka 1212", "gulshan-2", "Niketan", "House 3, Niketan, Dhaka 1212"],
  ["House 3, Gulshan 2, Dhaka 1212", "Gulshan 2", "Gulshan", "House 3, Gulshan 2, Dhaka 1212"],
  ["House 3, Banani DOHS, Banani, Dhaka", "Banani", "Kakoli", "House 3, Banani DOHS, Kakoli, Dhaka"],
  ["Blue gate near Banani bridge, Banani", "Banani", "Kakoli", "House 3, Blue gate near Banani bridge, Kakoli"],
  // Older ones have no area of their own.
  ["House 3, Banani, Dhaka", null, "Kakoli", "House 3, Kakoli, Banani, Dhaka"],
])("“%s”, saved with the area %s, reads in %s “%s”", (address, saved, area, expected) => {
  const place = { ...banani, address_id: 7, address, house_no: "3", area: saved };
  expect(asTyped(place, typed({ house: "3", area })).address).toBe(expected);
});
