import { afterAll, beforeEach, describe, expect, test, vi } from "vitest";
import { toast } from "toolkit/messages.tsx";
import { endSession } from "toolkit/session.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Address, anAddress } from "../../models/address_list_response.ts";
import { aLocation } from "../../models/location_model.ts";
import { aDay, aSlot } from "../../models/schedule_response.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { AddressListPresenter } from "../address/address_list_presenter.ts";
import { LandingViewState } from "../landing_view.tsx";
import { CartIconViewState } from "../product/service/widgets/cart_icon_view.tsx";
import { CartDataManager } from "./cart_data_manager.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { getAvailableDates, OrderJourneyEnum, OrderJourneyManager } from "./order_journey_manager.tsx";
import { ServiceDataManager } from "./service_data_manager.ts";

const cart = () => CartDataManager.instance;
const services = () => ServiceDataManager.instance;
const navigator = NavigationUtil.navigatorKey;

/** As a tap on the shell's cart. */
const open = () =>
  new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "landingView", onAllChecked: () => {} });

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await cart().clearCart({ clearFromServer: true });
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  await cart().getCartFromApi();
  await services().getCategoryServices(7);
  const service = services().getServiceWithId(7, 12)!;
  Object.assign(service, { scheduleDate: "2024-05-02", scheduleSlot: aSlot({ key: "09:00:00-11:00:00" }) });
  await cart().updateFixedServicePrice(service, 2);
  navigator.replaceAll("home", { name: "home-page" });
});

test("an address chosen on the way is the one that the checkout orders to", async () => {
  const journey = new OrderJourneyManager();
  void journey.proceedCheckoutOnSelectedAddress(false, async () => {
    choose({ selectedAddress: anAddress({ id: 4711, address: "House 3, Road 11, Banani" }) });
  });
  await expect.poll(() => NavigationUtil.getCurrentPath()).toBe("checkout");
  expect(OrderDataManager.instance.selectedAddress).toMatchObject({ id: 4711, address: "House 3, Road 11, Banani" });
  expect(await marketplace.openCarts()).toMatchObject([{ address_id: 4711, name: "Nusrat Jahan" }]);
});

test("a journey by way of an address ends with its checkout, not with the pages of the address", async () => {
  await marketplace.control("faults", { path: "/delivery-addresses/filter", body: { code: 200, addresses: [] } });
  const isOver = vi.fn();
  const journey = new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS).then(isOver);
  await expect.poll(() => navigator.top?.args.isAddressStep).toBe(true);
  void new OrderJourneyManager().proceedCheckoutOnSelectedAddress(false, () => {});
  await expect.poll(() => navigator.entries.map(({ name }) => name)).toEqual(["home-page", "checkout"]);
  await cart().syncCart();
  expect(isOver).not.toHaveBeenCalled();
  navigator.pop();
  await journey;
});

test("a journey ends with the address that is turned away from, though an older checkout lies below", async () => {
  await marketplace.control("faults", { path: "/delivery-addresses/filter", body: { code: 200, addresses: [] } });
  navigator.open("page", "older checkout", { name: "checkout" });
  const journey = new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS);
  await expect.poll(() => navigator.top?.args.isAddressStep).toBe(true);
  navigator.pop();
  await journey;
});

test("a chosen address stays when the cart is opened again; when the cart can't go there, the customer says where else", async () => {
  const chosen = () => OrderDataManager.instance.selectedAddress?.name;
  await open();
  expect(chosen()).toBe("Home");
  const ammus = OrderDataManager.instance.deliveryAddresses.find(({ name }) => name === "Ammu’s place")!;
  const isCovered: boolean[] = [];
  const journey = new OrderJourneyManager((isLoading) => isCovered.push(isLoading));
  await journey.proceedCheckoutOnSelectedAddress(true, () => {
    expect(isCovered).toEqual([true]);
    choose({ selectedAddress: ammus });
  });
  expect(isCovered).toEqual([true, false]);
  await open();
  expect(chosen()).toBe("Ammu’s place");
  const addresses = OrderDataManager.instance.deliveryAddresses.map((address) => Address.toJson({ ...address, isValid: address.id === ammus.id ? 0 : 1 }));
  await marketplace.control("faults", { path: "/delivery-addresses/filter", body: { code: 200, addresses } });
  void open();
  await expect.poll(() => NavigationUtil.getCurrentPath()).toBe("for-me");
  expect(chosen()).toBe("Ammu’s place");
});

test("the first address of somebody whose place is only roughly known starts on the map as just that", async () => {
  await LocationUtil.setHomeLocation(aLocation({ latitude: 23.74, longitude: 90.37, isRough: true }));
  await marketplace.control("faults", { path: "/delivery-addresses/filter", body: { code: 200, addresses: [] } });
  void open();
  await expect.poll(() => navigator.top?.content).toMatchObject({ props: { address: { geoInformations: { lat: 23.74 }, isRough: true } } });
});

test("an order isn't sent by itself to the app's place when its services aren't offered there, nor anywhere else", async () => {
  await open();
  const addresses = OrderDataManager.instance.deliveryAddresses.map((address) => Address.toJson({ ...address, isValid: address.name === "Ammu’s place" ? 0 : 1 }));
  const ammus = OrderDataManager.instance.deliveryAddresses.find(({ name }) => name === "Ammu’s place")!;
  await LocationUtil.setHomeLocation(aLocation({ latitude: 23.74, longitude: 90.37, addressId: ammus.id }));
  await marketplace.control("faults", { path: "/delivery-addresses/filter", body: { code: 200, addresses } });
  void open();
  await expect.poll(() => NavigationUtil.getCurrentPath()).toBe("for-me");
});

test("an address that the app fills in while something is ordered at once follows the app's place, until one is chosen for the cart", async () => {
  await services().getCategoryServices(22);
  await cart().updateFixedServicePrice(services().getServiceWithId(22, 300)!, 1);
  await cart().setCartsForOrderNow([300]);
  await open();
  const [chosen, ...places] = OrderDataManager.instance.deliveryAddresses;
  for (const { id, geoInformations: place } of places) {
    await LocationUtil.setHomeLocation(aLocation({ latitude: place!.lat, longitude: place!.lng, addressId: id }));
    await open();
    expect(OrderDataManager.instance.selectedAddress?.id).toBe(id);
    // What waits gets none of it.
    await cart().setCartsForAddToCart();
    expect(await marketplace.openCarts()).toMatchObject([{ address_id: null }]);
    await cart().setCartsForOrderNow([300]);
  }
  await cart().setCartsForAddToCart();
  await new OrderJourneyManager().proceedCheckoutOnSelectedAddress(true, () => choose({ selectedAddress: chosen }));
  await cart().updateCart();
  await cart().setCartsForOrderNow([300]);
  await open();
  expect(OrderDataManager.instance.selectedAddress?.id).toBe(chosen!.id);
});

test("a note for the stove at once is there again, though the app has filled its address in", async () => {
  await services().getCategoryServices(22);
  await cart().updateFixedServicePrice(services().getServiceWithId(22, 300)!, 1);
  await cart().setCartsForOrderNow([300]);
  await open();
  choose({ additionalInfo: "Mind the gas" });
  await cart().setCartsForAddToCart();
  await cart().setCartsForOrderNow([300]);
  expect(OrderDataManager.instance).toMatchObject({ additionalInfo: "Mind the gas", selectedAddress: { name: "Home" } });
});

test.each<[string, string, () => Promise<unknown>]>([
  [
    "stays with the cleaning that it was said for",
    "Home",
    async () => {
      await cart().setCartsForOrderNow([12]);
      await open();
      await new OrderJourneyManager().proceedCheckoutOnSelectedAddress(true, () => choose(OrderDataManager.instance.choices));
    },
  ],
  [
    "follows the app's place, though something else was ordered there",
    "Ammu’s place",
    async () => {
      cart().getCartListFromServiceId(12)[0]!.isSelected = false;
      await cart().createPlaceOrderBody("pay_later");
    },
  ],
])("an address that the app has filled in for the cart %s", async (_, name, go) => {
  await services().getCategoryServices(22);
  await cart().updateFixedServicePrice(services().getServiceWithId(22, 300)!, 1);
  await open();
  expect(OrderDataManager.instance.selectedAddress?.name).toBe("Home");
  await go();
  await cart().setCartsForAddToCart();
  const { id } = OrderDataManager.instance.deliveryAddresses.find((one) => one.name === "Ammu’s place")!;
  await LocationUtil.setHomeLocation(aLocation({ latitude: 23.79, longitude: 90.41, addressId: id }));
  await cart().setCartsForOrderNow([12]);
  await open();
  expect(OrderDataManager.instance.selectedAddress?.name).toBe(name);
});

test("whoever has deleted the cart's address is asked for another", async () => {
  await open();
  const { selectedAddress } = OrderDataManager.instance;
  const view = { onAddressDeleted: vi.fn(), onAddressDeleteError: vi.fn() };
  const { entry } = navigator.open("page", "addresses");
  await new AddressListPresenter(view, new ViewContext(navigator, entry)).deleteAddresses(selectedAddress!.id!);
  navigator.close(entry);
  void open();
  await expect.poll(() => NavigationUtil.getCurrentPath()).toBe("for-me");
});

test("a late list of addresses completes the new one, and leaves alone what was chosen since", async () => {
  await open();
  const order = OrderDataManager.instance;
  const [home, ammus] = order.deliveryAddresses;
  const late = await marketplace.lateAnswer({ method: "GET", path: "/delivery-addresses" }, () => {
    void new OrderJourneyManager().setAddressToDataManager(1, anAddress({ id: home!.id, address: "Typed" }));
  });
  order.chooseAddress(ammus!);
  await late.arrived();
  expect(order.selectedAddress).toBe(ammus);
  expect(order.deliveryAddresses.find(({ id }) => id === home!.id)).toMatchObject({ area: "Gulshan 2" });
});

describe("address and receiver are those that were chosen for the cart, after the customer", () => {
  const order = () => OrderDataManager.instance;
  test.each<[string, () => unknown]>([
    ["has come back by a link", () => cart().clearCart()],
    ["has looked at other places, or at cars", () => order().clearOrderData()],
    ["has opened the app again", () => endSession()],
  ])("%s", async (_, visit) => {
    await open();
    const home = order().selectedAddress!;
    expect(home.name).toBe("Home");
    await LocationUtil.setHomeLocation(aLocation({ latitude: 23.79, longitude: 90.41, addressId: home.id }));
    await new OrderJourneyManager().proceedCheckoutOnSelectedAddress(true, () => {
      const selectedAddress = order().deliveryAddresses.find(({ name }) => name === "Ammu’s place");
      choose({ contactName: "Imran Kabir", contactMobile: "+8801921730045", selectedAddress });
    });
    await CartDataManager.instance.updateCart();
    await visit();
    await open();
    expect(order()).toMatchObject({ contactName: "Imran Kabir", contactMobile: "+8801921730045", selectedAddress: { name: "Ammu’s place" } });
    expect(await marketplace.openCarts()).toMatchObject([{ name: "Imran Kabir", address_id: order().selectedAddress!.id }]);
  });
});

test("the loader goes off although nothing can be reached, and the cart is still there", async () => {
  const loader: boolean[] = [];
  await marketplace.control("faults", { fail: "drop", times: 1000 });
  void new OrderJourneyManager((isLoading) => loader.push(isLoading)).startJourney(OrderJourneyEnum.CHECK_CHECKOUT);
  await expect.poll(() => navigator.top?.name).not.toBe("home-page");
  expect(loader.at(-1)).toBe(false);
  expect(cart().getCartCount).toBe(1);
});

test.each([{ status: 502 }, { body: { code: 403, message: "Please log in." } }])("addresses that can't be loaded aren't asked for anew: %j", async (fault) => {
  await open();
  const { selectedAddress } = OrderDataManager.instance;
  await marketplace.control("faults", { path: "/delivery-addresses/filter", ...fault });
  const isOpened = vi.fn();
  await new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "landingView", onAllChecked: isOpened });
  expect(isOpened).toHaveBeenCalledWith(true);
  expect(OrderDataManager.instance.selectedAddress).toEqual(selectedAddress);
});

test("without days to choose from nothing is added; days that couldn't be loaded can be asked for again", async () => {
  const answers: boolean[] = [];
  const service = services().getServiceWithId(7, 703)!;
  const choose = () => new OrderJourneyManager().scheduleCheckFromService((isChosen) => answers.push(isChosen), service);
  await marketplace.control("faults", { path: "/v3/times", status: 500 });
  await marketplace.control("faults", { path: "/v3/times", body: { code: 404, message: "None" } });
  const choosing = choose();
  await expect.poll(() => navigator.top?.kind).toBe("sheet");
  navigator.pop(true);
  await choosing;
  expect(answers).toEqual([false]);
  expect(toast.current?.text).toBe("No schedule found");
});

test("a checkout that loads slowly doesn't open over another screen", async () => {
  const journey = new OrderJourneyManager().startJourney(OrderJourneyEnum.CHECK_CHECKOUT);
  void navigator.push("elsewhere");
  await journey;
  expect(navigator.top?.content).toBe("elsewhere");
});

test("nor does one whose cart had to be prepared first", async () => {
  await CartIconViewState.onCartClick({ prepare: async () => void navigator.push("elsewhere") });
  expect(navigator.top?.content).toBe("elsewhere");
});

test("a wait for the cart's tab that was given up doesn't end the next one", async () => {
  const shell = new LandingViewState(new ViewContext(navigator, navigator.replaceAll("shell").entry), { initialIndex: 1 });
  shell.initState();
  await cart().getCartFromApi();
  const tapCart = () => marketplace.lateAnswer({ path: "/delivery-addresses" }, () => void shell.onItemTapped(3));
  const first = await tapCart();
  await navigator.back();
  expect(shell.isLoading).toBe(false);
  const second = await tapCart();
  await first.arrived();
  expect(shell).toMatchObject({ isLoading: true, selectedIndex: 1 });
  await second.arrived();
  await expect.poll(() => shell).toMatchObject({ isLoading: false, selectedIndex: 3 });
});

test("days that load slowly are offered only on the screen that asked for them", async () => {
  const answers: boolean[] = [];
  const service = services().getServiceWithId(7, 703)!;
  const late = await marketplace.lateAnswer({ path: "/v3/times" }, () => {
    void new OrderJourneyManager().scheduleCheckFromService((isChosen) => answers.push(isChosen), service);
  });
  void navigator.push("elsewhere");
  await late.arrived();
  expect(navigator.top?.content).toBe("elsewhere");
  expect(answers).toEqual([false]);
});

test("a new address that is stored slowly brings nobody back from another screen", async () => {
  void navigator.push("checkout", { name: "checkout" });
  void navigator.push("form");
  const journey = new OrderJourneyManager();
  const address = anAddress({ id: 4711, address: "House 3, Road 11, Banani" });
  const late = await marketplace.lateAnswer({ method: "PATCH", path: "/carts/" }, () => {
    void journey.proceedCheckoutOnSelectedAddress(true, () => journey.setAddressToDataManager(0, address));
  });
  void navigator.push("elsewhere");
  await late.arrived();
  expect(navigator.top?.content).toBe("elsewhere");
});

test("slots that have begun are no longer offered, nor days that have none left", () => {
  const morning = aSlot({ key: "07:00:00-09:00:00", is_valid: 1 });
  const evening = aSlot({ key: "17:00:00-19:00:00", is_valid: 1 });
  const closed = aSlot({ key: "19:00:00-21:00:00", is_valid: 0 });
  const days = [aDay("2024-04-30", [morning, evening]), aDay("2024-05-01", [morning, evening, closed]), aDay("2024-05-02")];
  expect(getAvailableDates(days)).toEqual([aDay("2024-05-01", [evening]), aDay("2024-05-02")]);
});
