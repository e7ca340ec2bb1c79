import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter } from "./add_new_address_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const view = { showLoader: () => {} } as unknown as AddNewAddressInterface;
const presenter = new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.replaceAll("form").entry));

test.each([
  ["banani", "House 12, Banani, Dhaka 1213", 23.7921],
  // Found in Banani, too: the customer has pointed more exactly.
  ["Banani Park", "House 12, Banani Park, Dhaka 1213", 23.7921],
  ["Mirpur 10", "House 12, Mirpur 10, Dhaka", 23.8085],
])("a house in Banani whose area is typed as “%s” is at %s", async (area, address, lat) => {
  const place = { address: "House 3, Banani, Dhaka 1213", house_no: "3", area: "Banani", lat: 23.7921, lng: 90.4001 };
  expect(await presenter.placeOf(place, { flat: "", house: "12", road: "", area, landmark: "" })).toMatchObject({ address, lat, area });
});

test("a place that the map has no name for stays where it was pointed at, with the customer's words", async () => {
  const place = { address: "Blue gate behind the mosque", isUnnamed: true, lat: 23.7921, lng: 90.4131 };
  const typed = await presenter.placeOf(place, { flat: "", house: "7", road: "", area: "Gulshan 2", landmark: "" });
  expect(typed).toMatchObject({ address: expect.stringMatching(/House 7.*Blue gate behind the mosque/), lat: 23.7921, lng: 90.4131 });
});
