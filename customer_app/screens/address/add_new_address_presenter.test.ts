import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter } from "./add_new_address_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test.each([
  ["banani", "House 12, Banani, Dhaka 1213", 23.7921],
  // Found in Banani, too: the customer has pointed more exactly.
  ["Banani Park", "House 12, Banani Park, Dhaka 1213", 23.7921],
  ["Mirpur 10", "House 12, Mirpur 10, Dhaka", 23.8085],
])("a house in Banani whose area is typed as “%s” is at %s", async (area, address, lat) => {
  const navigator = NavigationUtil.navigatorKey;
  const view = { showLoader: () => {} } as unknown as AddNewAddressInterface;
  const presenter = new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.replaceAll("form").entry));
  const place = { address: "House 3, Banani, Dhaka 1213", house_no: "3", area: "Banani", lat: 23.7921, lng: 90.4001 };
  expect(await presenter.placeOf(place, { flat: "", house: "12", road: "", area, landmark: "" })).toMatchObject({ address, lat, area });
});
