/*
 * Runs the state of the address chooser, without rendering it, against a marketplace started for
 * the tests. The order, the cart and the navigator are shared instances, so the tests check what
 * the state leaves behind in them. Each test begins with a reset marketplace and a signed-in
 * customer.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { addressStep } from "../location/address_step.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { DeliveryAddressViewState } from "./delivery_address_view.tsx";

const navigator = NavigationUtil.navigatorKey;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
});

// Both ways replace the chooser's entry, so the top must be another entry that carries the same
// step arguments.
test.each(["addNew", "showMore"] as const)("the way to another address goes on with the next page: %s", (open) => {
  const { entry } = navigator.open("page", "addresses", { args: addressStep() });
  new DeliveryAddressViewState(new ViewContext(navigator, entry), { cameFromCheckout: false })[open]();
  expect(navigator.top).not.toBe(entry);
  expect(navigator.top?.args).toEqual(addressStep());
});

test("an order keeps its address when no other could be loaded", async () => {
  const order = OrderDataManager.instance;
  order.chooseAddress(anAddress({ id: 4711, address: "House 3, Road 11, Banani" }));
  await marketplace.fault({ path: "/delivery-addresses", status: 502 });
  // Puts a checkout beneath the chooser, the page that `proceed` has to end on.
  navigator.replaceAll("checkout", { name: "checkout" });
  const { entry } = navigator.open("page", "addresses");
  const state = new DeliveryAddressViewState(new ViewContext(navigator, entry), { cameFromCheckout: true });
  await state.initState();
  state.proceed();
  // Polled because `proceed` returns nothing that could be awaited.
  await expect.poll(() => navigator.top?.name).toBe("checkout");
  expect(order.selectedAddress).toMatchObject({ id: 4711 });
});

// `initState` is left out on purpose here: the state has no receiver yet when `proceed` stores it,
// and the order's own contact must survive that.
test("whoever chooses an address before the profile has come takes the order all the same", async () => {
  const { entry } = navigator.open("page", "addresses");
  const state = new DeliveryAddressViewState(new ViewContext(navigator, entry), { cameFromCheckout: true });
  await CartDataManager.instance.nameContact();
  state.proceed();
  expect(OrderDataManager.instance).toMatchObject({ contactName: nusrat.name, contactMobile: nusrat.mobile });
});
