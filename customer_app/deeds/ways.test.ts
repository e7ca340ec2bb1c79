/*
 * Follows `wayToCart` back to something that was ordered at once, after the app has lost what it
 * held in memory. The setup makes the way while the stove is chosen, then undoes that choice and
 * ends the session. One test turns back during the reading of the cart, the other lets the cart's
 * updates hang.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { nusrat } from "local_services/seed/people.ts";
import { endSession } from "toolkit/session.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { CheckoutView } from "../screens/screens.tsx";
import { Marketplace } from "../testing/marketplace.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { wayToCart } from "./ways.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const cart = () => CartDataManager.instance;
const [cleaning, stove] = [12, 300];

/** The way to a stove that was ordered at once and never arrived, after the app was ended. A cleaning waits. */
let goToStove: () => void;
beforeEach(async () => {
  await marketplace.signOut();
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  const slot = { schedule_date: "2024-05-02", schedule_start_time: "09:00:00", schedule_end_time: "11:00:00" };
  const common = { ...slot, quantity: 2, options: [], price: "1.0", sales_channel: "App", status: "created" };
  const items = [{ ...common, service_id: cleaning, category_id: 7 }, { ...common, service_id: stove, category_id: 22 }];
  await marketplace.call("POST", "/cart/api/v1/carts", { customer_id: nusrat.id, name: "Nusrat", mobile: nusrat.mobile, cart_items: items });
  await cart().getCartFromApi();
  await cart().setCartsForOrderNow([stove]);
  // The argument is read here, while the stove is still the one ordered at once. After the next
  // line it would be too late.
  goToStove = wayToCart(cart().order.atOnce);
  await cart().setCartsForAddToCart();
  endSession();
  navigator.replaceAll("home", { name: "home-page" });
});

test("whoever turns back while the cart is read stays where they are, and nothing is ordered at once", async () => {
  // The answer is held back, so that the customer can leave while the cart is still being read.
  const reading = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, goToStove);
  await navigator.back();
  expect(navigator.top?.content).toBe("home");
  await reading.arrived();
  // Both items in the list show that the late answer has been taken in. Only then does it mean
  // something that the page is still home.
  await vi.waitFor(() => expect(cart().cartList).toHaveLength(2));
  expect([navigator.top?.content, cart().order.atOnce]).toEqual(["home", undefined]);
});

test("nobody waits for the cart service to hear of what is ordered at once again", async () => {
  // Only changes to the cart hang. Reading it still works, which the way to the checkout needs.
  await marketplace.fault({ method: "PUT", path: "/carts/", fail: "hang", times: 9 });
  await marketplace.fault({ method: "PATCH", path: "/carts/", fail: "hang", times: 9 });
  goToStove();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: CheckoutView }));
  expect(cart().getSelectedCartList()).toMatchObject([{ serviceId: stove }]);
});
