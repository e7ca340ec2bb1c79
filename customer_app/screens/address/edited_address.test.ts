import { afterAll, beforeEach, expect, test } from "vitest";
import { secureStore } from "toolkit/key_value_store.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aLocation } from "../../models/location_model.ts";
import type { Service } from "../../models/service_list_response.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { LocationMap } from "../location/location_map.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyEnum, OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter } from "./add_new_address_presenter.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.signOut();
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
});

const id = 50_110;
const gulshan = { lat: 23.7962, lng: 90.4106 };
const khilgaon: LocationMap = { address: "House 4, Road 2, Khilgaon", house_no: "4", road_no: "2", area: "Khilgaon", location_id: 9, lat: 23.7495, lng: 90.4305 };

async function edit(place: LocationMap): Promise<void> {
  const navigator = NavigationUtil.navigatorKey;
  const view = { onSuccessAddNewAddress: () => {} } as unknown as AddNewAddressInterface;
  await new AddNewAddressPresenter(view, new ViewContext(navigator, navigator.replaceAll("form").entry)).updateAddresses(id, "Ammu", place);
}

const readForOrder = () =>
  new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "landingView", onAllChecked: () => {} });

async function fillCart(): Promise<Service> {
  await ServiceDataManager.instance.getCategoryServices(7);
  const service = ServiceDataManager.instance.getServiceWithId(7, 12)!;
  await CartDataManager.instance.updateFixedServicePrice(service, 2);
  return service;
}

test("an order goes to its edited address, though the addresses can't be loaded afterwards", async () => {
  const cart = CartDataManager.instance;
  await fillCart();
  choose({ selectedAddress: anAddress({ id, address: "House 116, Road 9, Dhanmondi" }) });
  await cart.updateCart();
  await edit(khilgaon);
  await marketplace.fault({ path: "/delivery-addresses", method: "GET", status: 500, times: 99 });
  await readForOrder();
  expect(OrderDataManager.instance.selectedAddress).toMatchObject({ id, address: khilgaon.address });
  expect(await marketplace.openCarts()).toMatchObject([{ address_id: id, address: khilgaon.address }]);
});

test("an order has its edited address before the cart service has answered", async () => {
  const cart = CartDataManager.instance;
  await fillCart();
  choose({ selectedAddress: anAddress({ id, address: "House 116, Road 9, Dhanmondi" }) });
  await cart.updateCart();
  const late = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void edit(khilgaon));
  expect(OrderDataManager.instance.selectedAddress).toMatchObject({ id, address: khilgaon.address });
  await late.arrived();
});

test("an order goes to its edited address, though another phone has chosen it since the cart was read", async () => {
  await CartDataManager.instance.getCartFromApi();
  const time = { schedule_date: "2024-05-02", schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" };
  const line = { category_id: 7, service_id: 12, quantity: 2, price: "880.0", options: [], partner_id: 0, sales_channel: "App", status: "created", ...time };
  const chosen = { name: "Nusrat Jahan", mobile: nusrat.mobile, address_id: id, address: "House 116, Road 9, Dhanmondi" };
  await marketplace.call("POST", "/cart/api/v1/carts/", { customer_id: nusrat.id, ...chosen, payment_method: "cod", cart_items: [line] });
  await edit(khilgaon);
  await expect.poll(() => marketplace.openCarts()).toMatchObject([{ address_id: id, address: khilgaon.address }]);
});

const home = aLocation({ name: "Ammu’s place", address: "House 116", addressId: id, locationId: 4, latitude: gulshan.lat, longitude: gulshan.lng });
const moved = { name: "Ammu", address: khilgaon.address, locationId: 9, latitude: khilgaon.lat, longitude: khilgaon.lng };

test.each([
  ["moves with it", home, khilgaon, moved, null],
  ["takes its new words, and stays as it is", home, { ...khilgaon, ...gulshan, location_id: undefined }, { address: khilgaon.address, locationId: 4 }, "kept"],
  ["stays when it is elsewhere", { ...home, addressId: 50_127 }, khilgaon, { ...home, addressId: 50_127 }, "kept"],
])("after a saved address was edited the home %s", async (_, before, place, after, content) => {
  await LocationUtil.setHomeLocation(before);
  await secureStore.set("home_settings", "kept");
  await edit(place);
  expect(await LocationUtil.checkLocation()).toMatchObject(after);
  expect(await secureStore.get("home_settings")).toBe(content);
});

const book = `/marketplace/v2/customers/${nusrat.id}/delivery-addresses`;
const token = { remember_token: nusrat.rememberToken };

test("as the addresses are read for an order, the home and the prices follow the one that another phone has edited", async () => {
  await LocationUtil.setHomeLocation(home);
  const service = await fillCart();
  await marketplace.call("POST", `${book}/${id}`, { ...token, ...khilgaon, name: "Ammu" });
  void readForOrder();
  await expect.poll(() => LocationUtil.checkLocation()).toMatchObject({ ...moved, locationId: 13 });
  const askedFor = async () => (await marketplace.requests("/categories/7/services")).at(-1)?.query;
  await expect.poll(askedFor).toMatchObject({ lat: String(khilgaon.lat) });
  expect(ServiceDataManager.instance.getServiceWithId(7, 12), "a list that lies open shows it").toBe(service);
});

test.each([
  ["was deleted", () => marketplace.call("DELETE", `${book}/${id}`, token)],
  ["is listed without a pin", () => marketplace.fault({ path: "/filter", body: { code: 200, addresses: [{ id, name: "Ammu", address: "House 4" }] } })],
])("the home stays where it is when the address that it was chosen by %s", async (_, change) => {
  await LocationUtil.setHomeLocation(home);
  await fillCart();
  await change();
  await readForOrder();
  expect(await LocationUtil.checkLocation()).toMatchObject(home);
});

test("addresses that were read before one was edited here don't take the home back", async () => {
  await LocationUtil.setHomeLocation(home);
  await fillCart();
  const late = await marketplace.lateAnswer({ path: "/delivery-addresses/filter" }, () => void readForOrder());
  await edit(khilgaon);
  await late.arrived();
  expect(await LocationUtil.checkLocation()).toMatchObject(moved);
});
