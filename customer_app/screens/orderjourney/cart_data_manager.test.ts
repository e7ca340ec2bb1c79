/*
 * Runs the cart of the app against a marketplace that is started once and reset before every test,
 * and checks after each step that the phone and the cart service agree. A test changes the cart
 * through the `CartDataManager` singleton, then compares its list and the shared service objects
 * with the carts and requests the marketplace reports. Faults, held-back answers, sign-ins and
 * `endSession` are put between the steps to show what survives a bad connection, a closed app or
 * another owner. The singletons and service objects are shared and changed in place, so the setup
 * reads the cart and loads the categories before it looks up the services.
 */
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { deviceId } from "toolkit/device.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { snackBar } from "toolkit/messages.tsx";
import { endSession } from "toolkit/session.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aLocation } from "../../models/location_model.ts";
import { Profile } from "../../models/profile_response.ts";
import { aSlot } from "../../models/schedule_response.ts";
import type { Category, Service } from "../../models/service_list_response.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { EventBusUtils, PromoListRefresh } from "../../utils/event_bus_utils.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { storeProfile } from "../../utils/sign_in.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import { isGuestCartLeft } from "./guest_carts.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { PriceDataManager } from "./price_data_manger.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/**
 * Looked up at every use instead of being kept in a constant, so a test that has called
 * `endSession` goes on with whatever `instance` returns then.
 */
const cart = () => CartDataManager.instance;
const prices = () => PriceDataManager.instance;
const services = () => ServiceDataManager.instance;
/**
 * The key carries both ends of the slot: the cart service is expected to get "09:00:00" as start
 * and "11:00:00" as end, and a line read back from it has to show the same key again.
 */
const slot = aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" });
/**
 * Fits the clock of the setup: `new Date(2024, 4, 1, ...)` is 1 May, as months count from zero.
 * That makes 2 May still to come and "2024-04-30", used further down, already past. Changing one
 * of these dates means changing the others.
 */
const tomorrow = "2024-05-02";

/**
 * Filled anew before each test, because the tests write dates, slots and quantities onto these
 * objects. `closeApp` further down replaces `stove` as well.
 */
let deepClean: Service;
let stove: Service;
let repair: Service;
/**
 * Awaited at the top level, so it is running before the first hook or test uses it.
 */
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
/**
 * Stands outside the hook so that it keeps growing: the first test starts at 08:03, the second at
 * 08:06. Beyond 59 `Date` carries over into the hour, so no wrapping is needed.
 */
let minute = 0;
beforeEach(async () => {
  await marketplace.signOut();
  // Some minutes later each time: a failed request is reckoned with for a while.
  await marketplace.reset(new Date(2024, 4, 1, 8, (minute += 3)).toISOString());
  await cart().getCartFromApi();
  // These are the categories of the three services looked up next: 12 is in 7, 205 in 15 and 300
  // in 22. They have to be loaded first, since the `!` hides a missing service from the type
  // checker and `Object.assign` would then throw on undefined.
  for (const categoryId of [7, 15, 22]) await services().getCategoryServices(categoryId);
  [deepClean, stove, repair] = [services().getServiceWithId(7, 12)!, services().getServiceWithId(22, 300)!, services().getServiceWithId(15, 205)!];
  // A cart line takes its date and slot from the service object, so a test can add a service
  // without choosing a time first.
  for (const service of [deepClean, stove, repair]) Object.assign(service, { scheduleDate: tomorrow, scheduleSlot: slot });
  await marketplace.control("reset");
  // Several tests poll for the same text. A message left from the test before would end such a
  // poll before anything had happened.
  snackBar.dismiss();
});

/** So many of each, known to the cart service. */
async function fill(...lines: [Service, number][]): Promise<void> {
  // The quantity is the new total of the line, not an amount to add. The calls aren't awaited one
  // by one: the phone's list changes at once, and the single `syncCart` waits until the cart
  // service has been told of all of them.
  for (const [service, quantity] of lines) void cart().updateFixedServicePrice(service, quantity);
  await cart().syncCart();
}
/**
 * Takes the items of all open carts together, so a second cart made by mistake shows up here as
 * extra items.
 */
const itemsOnService = async () => (await marketplace.openCarts()).flatMap((one) => one.cart_items);
/**
 * A deselected line stays in the cart on the service with a status other than "created", so this
 * list can be shorter than `itemsOnService`.
 */
const selectedOnService = async () => (await itemsOnService()).filter(({ status }) => status === "created").map((item) => item.service_id);
/**
 * Reads are left out, so a test can count the changes sent without caring how often the cart was
 * fetched.
 */
const writes = async () => (await marketplace.requests("/cart/")).filter(({ method }) => method !== "GET");
/**
 * The high count outlasts the retries within a test. A test that needs the connection back either
 * spreads this with a smaller `times` or deletes the faults itself.
 */
const unreachable = { path: "/cart/", fail: "drop", times: 1000 };

test("a guest's first line makes one cart, and of quick changes the last one is sent", async () => {
  void cart().updateFixedServicePrice(deepClean, 1);
  expect(cart().getCartCount).toBe(1);
  await cart().updateCartSelectStatus();
  // None of these is awaited, so all four are made before an answer can come in. Quantities 2, 3
  // and 4 must never leave the phone, which the empty `more` proves below.
  for (const quantity of [2, 3, 4, 5]) void cart().updateFixedServicePrice(deepClean, quantity);
  // Five at 450 each make 2250. The unit price has dropped from the 500 that a single one costs,
  // so the total can't be reckoned from the first price.
  expect(cart().cartList[0]).toMatchObject({ quantity: 5, priceModel: { discountPrices: { discountedPrice: 2250 } } });
  await cart().updateCartSelectStatus();

  const [creation, change, ...more] = await writes();
  expect(more).toEqual([]);
  expect(creation).toMatchObject({ method: "POST", path: "/cart/api/v1/carts/" });
  // A guest is written as customer 0 together with a guest id. The date and both times come from
  // the service object, the times being the two halves of the slot's key.
  expect(creation!.body).toMatchObject({
    customer_id: 0,
    guest_id: expect.any(String),
    payment_method: "cod",
    cart_items: [
      {
        service_id: 12,
        category_id: 7,
        partner_id: 0,
        quantity: 1,
        price: "500.0",
        schedule_date: tomorrow,
        schedule_start_time: "09:00:00",
        schedule_end_time: "11:00:00",
        sales_channel: "App",
        options: [],
        status: "created",
      },
    ],
  });
  // The price sent is that of one unit at the new quantity, as a string: "450.0" and not the 2250
  // of the line.
  expect(change).toMatchObject({ method: "PATCH", body: { quantity: 5, price: "450.0" } });
});

test("an open cart from earlier is gone on with, not joined by a second one", async () => {
  await fill([deepClean, 2]);
  // Without `clearFromServer` this empties the phone's list and leaves the cart on the service
  // open. Adding the stove must then find that cart again, which brings the line for the deep
  // clean back with it.
  await cart().clearCart();
  expect(cart().getCartCount).toBe(0);
  await fill([stove, 1]);
  expect(cart().cartList.map((line) => line.serviceName)).toEqual(["Deep Clean", "Gas Stove Servicing"]);
  expect(await marketplace.openCarts()).toHaveLength(1);
});

test("what the cart holds already isn't lessened by an \"ADD\" that didn't know of it", async () => {
  // Another owner than before: the phone knows nothing of this cart().
  await marketplace.signIn(nusrat);
  await cart().mergeGuestCartWithCustomerCart();
  await marketplace.signOut();
  const line = { service_id: 12, category_id: 7, partner_id: 0, quantity: 5, price: "450.0", sales_channel: "App", options: [] };
  const time = { schedule_date: tomorrow, schedule_start_time: "09:00:00", schedule_end_time: "11:00:00", status: "created" };
  // The device id as `guest_id` makes this the cart of the guest on this very phone, though the
  // phone itself hasn't created it.
  const header = { customer_id: 0, guest_id: await deviceId(), name: "", mobile: "", payment_method: "cod" };
  await marketplace.call("POST", "/cart/api/v1/carts/", { ...header, cart_items: [{ ...line, ...time }] });
  // The phone starts from nothing, so its 1 must not overwrite the 5 on the service. Once the 5
  // has been shown, lowering it to 4 is a real choice and has to go through.
  await fill([deepClean, 1]);
  expect(cart().cartList).toMatchObject([{ serviceId: 12, quantity: 5 }]);
  // `toMatchObject` ignores extra fields but does compare the length of arrays, so one expected
  // item also means there is no second. Many checks below rest on this.
  expect(await itemsOnService()).toMatchObject([{ service_id: 12, quantity: 5 }]);
  await fill([deepClean, 4]);
  expect(await itemsOnService()).toMatchObject([{ service_id: 12, quantity: 4 }]);
});

describe("when a category is loaded anew", () => {
  // Copies the category and its services, but nothing nested deeper. New service objects are
  // needed here: handing the shared ones back to `storeServiceData` would prove nothing about how
  // it treats objects it doesn't know.
  const copy = (category: Category) => ({ ...category, services: category.services!.map((service) => ({ ...service })) });
  let before: Category;
  beforeEach(() => void (before = copy(services().getCategory(7)!)));
  // The changed category would otherwise stay in the singleton after the test.
  afterEach(() => services().storeServiceData(before));
  const loadedAnew = (change: (services: Service[]) => Service[]) => {
    const category = copy(before);
    services().storeServiceData({ ...category, services: change(category.services) });
  };

  test("list and cart take the new prices, on the objects they share", async () => {
    await fill([deepClean, 2]);
    // With the upsell prices emptied, 700 holds for the second unit too, so the total below is 2 ×
    // 700 = 1400.
    loadedAnew((all) => all.map((service) => (service.id === 12 ? { ...service, fixed_price: 700, fixed_upsell_price: [] } : service)));
    // `toBe` asks for the same object: new values have to be written onto the old service instead
    // of replacing it. Otherwise a cart line would keep the old price while the list showed the
    // new one.
    expect(services().getServiceWithId(7, 12)).toBe(deepClean);
    expect(deepClean.priceModel).toMatchObject({ currentUnitPrice: 700, cartQty: 2 });
    expect(prices().selectedTotals.discountedTotal).toBe(1400);
  });

  test("a line whose service is gone isn't ordered and can be taken out", async () => {
    await fill([deepClean, 2], [stove, 1]);
    loadedAnew((all) => all.filter(({ id }) => id !== 12));
    // The line isn't dropped silently but kept and marked, so the customer can see it. Preparing
    // the order then deselects it on the service, which leaves 300 as the one selected item.
    expect(cart().cartList).toMatchObject([{ serviceName: "Deep Clean", isOffered: false }, { isOffered: true }]);
    await cart().prepareOrder();
    expect(await selectedOnService()).toEqual([300]);
    await cart().removeCartItem(cart().cartList[0]!);
    expect(await itemsOnService()).toHaveLength(1);
  });

  test("a late answer for the place before isn't taken for this one", async () => {
    // The answer to this request is held back while the place changes, and `late.arrived()` lets
    // it in afterwards. The new place offers nothing in category 7, so an empty list proves that
    // the old answer was thrown away.
    const late = await marketplace.lateAnswer({ path: "/categories/7/services" }, () => void services().refreshCategory(7));
    await LocationUtil.setHomeLocation(aLocation({ latitude: 24.8949, longitude: 91.8687 }));
    services().forgetCategories();
    await late.arrived();
    await vi.waitFor(() => expect(services().getCategory(7)?.services).toEqual([]));
  });

  test("nor does one vanish that has gone while the app was closed", async () => {
    await fill([deepClean, 2], [stove, 1]);
    await marketplace.control("catalogue", { service: 12, offered: false });
    endSession();
    // After `endSession` the phone has no list to compare with, so that service 12 is gone has to
    // be found out from the cart and the catalogue alone.
    await cart().getCartFromApi();
    expect(cart().cartList).toMatchObject([{ serviceId: 12, isOffered: false }, { serviceId: 300, isOffered: true }]);
    expect(await cart().prepareOrder()).toMatchObject({ success: true });
    expect(await selectedOnService()).toEqual([300]);
  });
});

describe("without the cart service", () => {
  test("a reload changes nothing", async () => {
    await fill([deepClean, 2]);
    await marketplace.control("faults", unreachable);
    // A failed read keeps the lines and the cart's id, so the customer can go on. `isComplete`
    // being false is what tells that the list couldn't be confirmed.
    expect(await cart().getCartFromApi()).toMatchObject({ success: false });
    expect(cart().isComplete).toBe(false);
    expect(cart().cartList).toMatchObject([{ quantity: 2 }]);
    expect(cart().cartId).toBeDefined();
  });

  test("an added line is kept, the customer is told, and the next change sends it", async () => {
    await fill([deepClean, 2]);
    // The fault is over after two requests, so the `fill` below meets a service that answers
    // again. That call changes just the deep clean, yet the stove must be sent along with it.
    await marketplace.control("faults", { ...unreachable, times: 2 });
    void cart().updateFixedServicePrice(stove, 1);
    await expect.poll(() => snackBar.current?.text).toBe("Check your internet connection");
    expect(cart().getCartCount).toBe(2);
    await fill([deepClean, 3]);
    expect(await itemsOnService()).toMatchObject([{ service_id: 12, quantity: 3 }, { service_id: 300, quantity: 1 }]);
  });

  test("a line that could not be taken out comes back", async () => {
    await fill([deepClean, 2], [stove, 1]);
    await marketplace.control("faults", unreachable);
    // The line disappears before the service has agreed, which is why the count is 1 straight
    // away. When the removal fails, the line returns to its old place, and the service object gets
    // its quantity of 2 back too.
    void cart().updateFixedServicePrice(deepClean, 0);
    expect(cart().getCartCount).toBe(1);
    await expect.poll(() => cart().cartList.map((line) => line.serviceId)).toEqual([12, 300]);
    expect(snackBar.current?.text).toBe("Check your internet connection");
    expect(deepClean.priceModel?.cartQty).toBe(2);
  });

  test("what is added after the cart was emptied is shown, though nobody knew whether that had arrived", async () => {
    await fill([deepClean, 2]);
    // The cart is really gone on the service, but the phone's own request to empty it gets no
    // answer, so the phone can't tell. The stove is added in that state, and the pending emptying
    // must not take it along later: the last read has to show 300 and not 12.
    await marketplace.call("DELETE", `/cart/api/v1/carts/${cart().cartId}`);
    await marketplace.control("faults", unreachable);
    void cart().clearCart({ clearFromServer: true });
    await cart().updateFixedServicePrice(stove, 1);
    await cart().clearCart();
    await marketplace.call("DELETE", "/_control/faults");
    await cart().getCartFromApi();
    expect(cart().cartList.map((line) => line.serviceId)).toEqual([300]);
  });

  test("a new address isn't called sent until it is", async () => {
    await fill([deepClean, 2]);
    choose({ selectedAddress: anAddress({ id: 7, address: "Road 11, Banani" }) });
    await marketplace.control("faults", { method: "PATCH", path: "/cart/", status: 500, times: 2 });
    expect(await cart().updateCart()).toMatchObject({ success: false });
    // The second call changes nothing compared with the first. It must fail all the same, since an
    // address remembered as sent after the first failure would make this one look like success
    // with nothing to do.
    expect(await cart().updateCart()).toMatchObject({ success: false });
    // The service still has no new address at this point, so reading the cart must not put its old
    // state over the customer's choice.
    await cart().getCartFromApi();
    expect(OrderDataManager.instance.selectedAddress?.id).toBe(7);
    expect(await cart().updateCart()).toEqual({ success: true, message: "Cart updated successfully" });
    expect(await marketplace.openCarts()).toMatchObject([{ address_id: 7, address: "Road 11, Banani" }]);
  });
});

// The actions are functions because this table is built before any test runs, when `cartList[0]`
// doesn't exist yet.
test.each<[string, () => unknown]>([
  ["is taken out", () => cart().removeCartItem(cart().cartList[0]!)],
  ["goes with the cart", () => cart().clearCart({ clearFromServer: true })],
])("a service that %s shows none, and is added anew", async (_, leave) => {
  await fill([deepClean, 3]);
  await leave();
  expect(deepClean.priceModel?.cartQty).toBe(0);
});

test("a refused line is told of and never counts as ordered", async () => {
  await fill([deepClean, 2]);
  await marketplace.control("faults", { method: "POST", path: "/items", body: { code: 422, message: "Not here" }, times: 9 });
  void cart().updateFixedServicePrice(stove, 1);
  // The deep clean alone could be ordered, but the order is refused as a whole. Otherwise the
  // customer would pay for less than they asked for without noticing.
  expect(await cart().prepareOrder()).toEqual({ success: false, message: "Something went wrong" });
});

test("a line built from the service keeps its slot when its quantity changes", async () => {
  await fill([deepClean, 2]);
  // The app is closed: all that is known of the line now comes from the cart service.
  endSession();
  await cart().getCartFromApi();
  // Fetched again after `endSession`, so the checks look at the object the catalogue holds now.
  // Reading the cart has to write the date and the quantity back onto it.
  const service = services().getServiceWithId(7, 12)!;
  expect(cart().cartList).toMatchObject([{ scheduleDate: tomorrow, slot: { key: "09:00:00-11:00:00", value: "9 - 11 AM" } }]);
  expect(service).toMatchObject({ scheduleDate: tomorrow, priceModel: { cartQty: 2 } });
  await fill([service, 3]);
  // Just the quantity was changed, but the request carries the schedule too. If the line had lost
  // its slot when it was rebuilt, the date and start time would be missing from this last write.
  expect((await writes()).at(-1)!.body).toMatchObject({ quantity: 3, schedule_date: tomorrow, schedule_start_time: "09:00:00" });
});

describe("only what the screen shows as selected is ordered:", () => {
  test("not a line whose time has passed, nor one that has no service on the phone", async () => {
    await fill([deepClean, 2], [stove, 1]);
    cart().updateAllCartScheduleFromServiceId(300, "2024-04-30", slot);
    const [{ id }] = await marketplace.openCarts();
    // Put straight onto the service, with a category whose loading fails below. The phone
    // therefore reads an item it can't match with any service, while the item itself counts as
    // "created".
    await marketplace.call("POST", `/cart/api/v1/carts/${id}/items`, {
      ...{ service_id: 3001, category_id: 30, partner_id: 0, quantity: 1, price: "1.0", sales_channel: "Web", options: [] },
      ...{ schedule_date: null, schedule_start_time: "", schedule_end_time: "", status: "created" },
    });
    await marketplace.control("faults", { path: "/categories/30/services", status: 500 });
    await cart().getCartFromApi();
    expect(cart().isComplete).toBe(false);
    // The order goes through although the cart isn't complete: the stove with its past date and
    // the unknown item are deselected first, and 12 is what remains.
    expect(await cart().prepareOrder()).toMatchObject({ success: true });
    expect(await selectedOnService()).toEqual([12]);
    await cart().getCartFromApi();
    expect(cart().isComplete).toBe(true);
  });

  test('while some are ordered at once, "all" means those', async () => {
    await fill([deepClean, 2], [stove, 1]);
    choose({ contactName: "Nusrat Jahan", selectedAddress: anAddress({ id: 5, address: "Gulshan" }) });
    await cart().updateCart();
    await cart().setCartsForOrderNow([300]);
    expect(cart().getCartCount).toBe(1);
    expect(cart().cartItemsGroupedByCatIdList).toMatchObject([{ categoryId: 22, items: [{ serviceId: 300 }] }]);
    // Deselecting and selecting everything is the risky step: it must touch the stove alone. If it
    // reached the waiting deep clean too, that would be ordered along with it.
    await cart().selectAllItems(false);
    await cart().selectAllItems(true);
    expect(await selectedOnService()).toEqual([300]);
    const there = { contactName: "Imran Kabir", selectedAddress: anAddress({ id: 7, address: "Road 11, Banani" }) };
    choose(there);
    // There is one cart on the service for both orders, so this overwrites Nusrat's name and
    // address there. They must be kept on the phone, and outlive `endSession`, to be written back
    // when the whole cart counts again.
    await cart().updateCart();
    // The app may be closed before that is ordered.
    endSession();
    await cart().getCartFromApi();
    await cart().setCartsForAddToCart();
    expect(await selectedOnService()).toEqual([12, 300]);
    expect(await marketplace.openCarts()).toMatchObject([{ name: "Nusrat Jahan", address_id: 5 }]);
  });
});

describe("what is added while a few services are ordered at once", () => {
  const countAndSelected = async () => [cart().getCartCount, await selectedOnService()];

  test("is ordered with them, and stays in the cart when they aren't ordered", async () => {
    await fill([deepClean, 2], [stove, 1]);
    await cart().setCartsForOrderNow([12]);
    const balcony = services().getServiceWithId(7, 703)!;
    await cart().updateFixedServicePrice(balcony, 1);
    // Two lines are in view, the 12 that was chosen and the 703 just added, while 300 waits
    // deselected. Widening the cart again brings the count to 3 and selects all of them.
    expect(await countAndSelected()).toEqual([2, [12, 703]]);
    await cart().setCartsForAddToCart();
    expect(await countAndSelected()).toEqual([3, [12, 300, 703]]);
  });

  test("may have waited in the cart, where another answer of the same service goes on waiting", async () => {
    await fill([deepClean, 2]);
    // The same service with two different answers makes two lines, so neither the service id nor
    // the service object is enough to tell them apart.
    for (const option of [[0, 1], [1, 1]]) void cart().updateOptionServicePrice(repair, option, 3);
    await cart().setCartsForOrderNow([12]);
    // A waiting line counts as nothing ordered, although it has a quantity of 3. `orderWaiting`
    // then moves it into the current order with that quantity and returns true. For the stove it
    // returns false, as the cart has no such line.
    expect(cart().getOrderedQty(repair, [1, 1])).toBe(0);
    expect(cart().orderWaiting(repair, [1, 1])).toBe(true);
    expect(cart().orderWaiting(stove, [])).toBe(false);
    expect(cart().getSelectedCartList()).toMatchObject([{ serviceId: 12 }, { serviceId: 205, option: [1, 1], quantity: 3 }]);
  });

  test("may have waited since yesterday, and comes at the time that is chosen for it now", async () => {
    await fill([deepClean, 2], [stove, 1]);
    cart().updateAllCartScheduleFromServiceId(300, "2024-04-30", slot);
    await cart().setCartsForOrderNow([12]);
    // The waiting line still has 30 April, while the service object gets the newly chosen date.
    // `orderWaiting` has to take the date from the service, since with its old one the line would
    // count as past and not be selected.
    Object.assign(stove, { scheduleDate: tomorrow, scheduleSlot: slot });
    cart().orderWaiting(stove, []);
    expect(cart().getSelectedCartList()).toMatchObject([{ serviceId: 12 }, { serviceId: 300, scheduleDate: tomorrow }]);
  });

  test("comes back as a part of the whole cart when it couldn't be taken out before that counts again", async () => {
    await fill([deepClean, 2], [stove, 1]);
    await cart().setCartsForOrderNow([12]);
    const balcony = services().getServiceWithId(7, 703)!;
    await cart().updateFixedServicePrice(balcony, 1);
    await marketplace.control("faults", { method: "DELETE", path: "/cart/", status: 500, times: 1000 });
    // Not awaited, so the cart is widened while the removal is still failing. The line must come
    // back once, among all the others, and not as part of an order at once that has ended.
    void cart().updateFixedServicePrice(balcony, 0);
    await cart().setCartsForAddToCart();
    expect(cart().cartList.map(({ serviceId }) => serviceId)).toEqual([12, 300, 703]);
    expect(cart().getCartCount).toBe(3);
  });
});

describe("the order that waits while the stove is ordered at once", () => {
  const order = () => OrderDataManager.instance;
  // The contact is someone other than the signed-in customer. That way a test can tell these
  // details coming back from the profile's name merely being filled in.
  const ofWaiting = {
    ...{ contactName: "Rina", contactMobile: "+8801911000001", isContactSuggested: false, additionalInfo: "Ring twice" },
    selectedAddress: anAddress({ id: 5, address: "Gulshan" }),
  };
  // Changes the details on the phone and sends them. As both orders share one cart, the service
  // then knows the stove's details alone, and the waiting ones exist on the phone only.
  const chooseForStove = () => {
    choose({
      ...{ contactName: "Imran Kabir", contactMobile: "+8801921730045", additionalInfo: "Ring for the stove" },
      selectedAddress: anAddress({ id: 7, address: "Road 11, Banani" }),
    });
    return cart().updateCart();
  };
  // The same details as in `ofWaiting`, under the names the cart service uses.
  const asItWas = { name: "Rina", mobile: "+8801911000001", address_id: 5, address: "Gulshan", additional_info: "Ring twice" };
  // Of the three services just `stove` is looked up again. After this call any other service has
  // to be fetched through `getServiceWithId`, as `deepClean` and `repair` still point to the
  // objects from the setup.
  const closeApp = async () => {
    endSession();
    for (const categoryId of [7, 22]) await services().getCategoryServices(categoryId);
    stove = services().getServiceWithId(22, 300)!;
  };

  beforeEach(async () => {
    await marketplace.signIn(nusrat);
    await cart().mergeGuestCartWithCustomerCart();
    await fill([deepClean, 2]);
    choose(ofWaiting);
    await cart().updateCart();
  });

  test.each<[string, () => unknown]>([
    ["when the stove is ordered, or is not", () => cart().setCartsForAddToCart()],
    ["when the cart of the stove is cleared", () => cart().clearCart({ clearFromServer: true })],
    ["when the stove is taken out", () => cart().removeCartItem(cart().getOrderNowCarts()[0]!)],
    ["when the app is closed meanwhile", closeApp],
  ])("comes back %s", async (_, end) => {
    await fill([stove, 1]);
    await cart().setCartsForOrderNow([300]);
    await chooseForStove();
    expect(await marketplace.openCarts()).toMatchObject([{ name: "Imran Kabir", address_id: 7 }]);
    await end();
    // Needed above all for the closed app: no call had told the service that the stove's order was
    // over, so this first read has to notice it and write the waiting details back.
    await cart().getCartFromApi();
    expect(await marketplace.openCarts()).toMatchObject([asItWas]);
    // As on every way to the checkout.
    cart().updateCartAvailability();
    // The stove is gone from the cart in two of the cases and still there in the others. Adding
    // whatever lines it has lets one check serve them all, while the deep clean has to be selected
    // every time.
    expect(cart().getSelectedCartList()).toMatchObject([{ serviceId: 12, quantity: 2 }, ...cart().getCartListFromServiceId(300)]);
  });

  test.each<[string, () => unknown, object]>([
    ["the customer has written another note since", () => choose({ additionalInfo: "Ring once" }), { additional_info: "Ring once" }],
    ["the app was closed before", closeApp, {}],
  ])("comes back once the cart service can be reached again, and %s", async (_, meanwhile, changes) => {
    await fill([stove, 1]);
    await cart().setCartsForOrderNow([300]);
    await chooseForStove();
    // Reading works but writing doesn't. The phone shows Rina again at once, while the service
    // keeps the stove's details until a later read gets them corrected.
    await marketplace.control("faults", { method: "PATCH", path: "/cart/", status: 500, times: 1000 });
    await cart().setCartsForAddToCart();
    expect(order().contactName).toBe("Rina");
    await marketplace.call("DELETE", "/_control/faults");
    await meanwhile();
    await cart().getCartFromApi();
    expect(await marketplace.openCarts()).toMatchObject([{ ...asItWas, ...changes }]);
    // What the customer changes from now on counts.
    choose({ additionalInfo: "Ring three times" });
    // The kept details must be used up once they have been written back. If they were applied
    // again on the next read, this new note would turn into the old one.
    await cart().updateCart();
    await cart().getCartFromApi();
    expect(await marketplace.openCarts()).toMatchObject([{ additional_info: "Ring three times" }]);
  });

  test("is left alone by a second order at once, though the cart service hasn't heard of the end of the first", async () => {
    await fill([stove, 1]);
    await cart().setCartsForOrderNow([300]);
    await chooseForStove();
    await marketplace.control("faults", { method: "PATCH", path: "/cart/", status: 500, times: 1000 });
    await cart().setCartsForAddToCart();
    // The service still holds the stove's details here. Taking those for the waiting order would
    // lose Rina's, so the copy kept from the first time has to win over what the service says.
    await cart().setCartsForOrderNow([300]);
    await chooseForStove();
    await cart().setCartsForAddToCart();
    expect(order().choices).toEqual(ofWaiting);

    // Nor does it come back once what waited is ordered at once itself, for another address.
    await cart().removeCartItem(cart().getCartListFromServiceId(300)[0]!);
    // With the stove removed, 12 is all there is, and nothing waits beside it. The address chosen
    // now is its own, so the copy kept from before has to be dropped instead of being put back.
    await cart().setCartsForOrderNow([12]);
    await marketplace.call("DELETE", "/_control/faults");
    await chooseForStove();
    await cart().setCartsForAddToCart();
    await cart().getCartFromApi();
    expect(await marketplace.openCarts()).toMatchObject([{ address_id: 7 }]);
  });

  test("gets nothing of the other's where it has nothing itself", async () => {
    // Removes the cart from the setup along with its details, so the new one has no address or
    // note of its own.
    await marketplace.call("DELETE", `/cart/api/v1/carts/${cart().cartId}`);
    await cart().getCartFromApi();
    await fill([deepClean, 2], [stove, 1]);
    await cart().setCartsForOrderNow([300]);
    await chooseForStove();
    await cart().setCartsForAddToCart();
    // Empty fields have to be written back as well. Restoring just the ones with a value would
    // leave the stove's address and note on the waiting order. The name falls back to the
    // customer's.
    expect(await marketplace.openCarts()).toMatchObject([{ name: nusrat.name, address_id: null, address: null, additional_info: null }]);
  });

  test("is known as soon as its cart has been read", async () => {
    await closeApp();
    Object.assign(stove, { scheduleDate: tomorrow, scheduleSlot: slot });
    const late = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void cart().updateFixedServicePrice(stove, 1));
    // Kept as a promise, so that narrowing starts while the cart is still unread. It has to wait
    // for the answer, because the details of the waiting order are in there and `chooseForStove`
    // would overwrite them.
    const isNarrowed = cart().setCartsForOrderNow([300]);
    await late.arrived();
    await isNarrowed;
    await chooseForStove();
    await cart().setCartsForAddToCart();
    expect(await marketplace.openCarts()).toMatchObject([asItWas]);
  });

  test("comes back to a guest who has signed in, though their cart can't be moved yet", async () => {
    await marketplace.signOut();
    await closeApp();
    Object.assign(stove, { scheduleDate: tomorrow, scheduleSlot: slot });
    await fill([services().getServiceWithId(7, 703)!, 1], [stove, 1]);
    choose({ additionalInfo: "Mind the dog" });
    await cart().setCartsForOrderNow([300]);
    choose({ additionalInfo: "Ring for the stove" });
    await marketplace.control("faults", { method: "PATCH", path: "/cart/", status: 500, times: 1000 });
    await marketplace.signIn(tanvir);
    await cart().clearCart();
    // Moving the guest's cart needs a PATCH, which fails, so the read fails with it. The note
    // can't come from the service then and has to be found on the phone, under the new owner.
    expect(await cart().getCartFromApi()).toMatchObject({ success: false });
    expect(order().additionalInfo).toBe("Mind the dog");
  });

  test.each([undefined, "Mind the dog"])("is the customer's own, though a guest has begun with the stove, and takes the guest's note along: %s", async (note) => {
    await marketplace.signOut();
    await closeApp();
    Object.assign(stove, { scheduleDate: tomorrow, scheduleSlot: slot });
    const balcony = services().getServiceWithId(7, 703)!;
    Object.assign(balcony, { scheduleDate: tomorrow, scheduleSlot: slot });
    await fill([stove, 1], [balcony, 1]);
    if (note) choose({ additionalInfo: note });
    await cart().updateCart();
    await cart().setCartsForOrderNow([300]);
    await marketplace.signIn(nusrat);
    await cart().mergeGuestCartWithCustomerCart();
    // The order at once outlasts the sign-in: of the customer's deep clean and the guest's balcony
    // and stove, just the stove is in view.
    expect(cart().getCartCount).toBe(1);
    await chooseForStove();
    await cart().setCartsForAddToCart();
    // The customer's own contact and address win, as the guest gave none. A guest's note replaces
    // "Ring twice", and without one that stays.
    expect(await marketplace.openCarts()).toMatchObject([{ ...asItWas, additional_info: note ?? asItWas.additional_info }]);
  });
});

test("what was ordered leaves the cart, also after a bad connection", async () => {
  await fill([deepClean, 2]);
  await marketplace.control("faults", { method: "PATCH", path: "/cart/", fail: "drop" });
  await fill([deepClean, 3]);
  expect(await cart().prepareOrder()).toMatchObject({ success: true });
  const { cart_id: id, cart_detail_ids: ids } = await cart().createPlaceOrderBody("pay_later");
  expect(ids).toEqual([cart().cartList[0]!.cartItemId]);
  // Plays the part of the order, which takes the cart away without this phone's lists being
  // changed. The next read has to draw the conclusion.
  await marketplace.call("DELETE", `/cart/api/v1/carts/${id}`);
  await cart().getCartFromApi();
  expect(cart().cartList).toEqual([]);
  expect(deepClean.priceModel?.cartQty).toBe(0);
  // Whoever orders it again is asked for another time.
  expect(deepClean).toMatchObject({ scheduleDate: undefined, scheduleSlot: undefined });
  // The order data keeps a date and slot per category beside those on the service object. Both
  // have to be emptied, or the old time would be offered again.
  expect(OrderDataManager.instance.categoryWiseOrderData(7)).toMatchObject({ selectedDate: undefined, selectedSlot: undefined });
  expect(await marketplace.openCarts()).toEqual([]);
});

test.each<[string, () => unknown]>([
  ["quantity", () => cart().updateFixedServicePrice(deepClean, 3)],
  ["time", () => cart().updateAllCartScheduleFromServiceId(12, "2024-05-03", slot)],
])("what another phone has ordered isn't put back by another %s, and the customer hears of it", async (_, change) => {
  await fill([deepClean, 2], [stove, 1]);
  // Goes past the cart manager, so the phone still believes in its cart. The change that follows
  // is refused, and no new cart may be made from the old lines, as they have been ordered already.
  await marketplace.call("DELETE", `/cart/api/v1/carts/${cart().cartId}`);
  await change();
  await expect.poll(() => snackBar.current?.text).toBe("Your cart has changed. Please check it again.");
  expect(cart().cartList).toEqual([]);
  expect(await marketplace.openCarts()).toEqual([]);
});

test("what is added where no screen showed the cart is added, though another phone has ordered the one from before", async () => {
  await fill([deepClean, 2]);
  await cart().clearCart();
  // `cartId` is still known after `clearCart()`, which empties the list alone. As the customer saw
  // no lines, this add isn't based on an outdated cart, and a new one with a quantity of 1 is
  // right.
  await marketplace.call("DELETE", `/cart/api/v1/carts/${cart().cartId}`);
  await cart().updateFixedServicePrice(deepClean, 1);
  expect(await itemsOnService()).toMatchObject([{ service_id: 12, quantity: 1 }]);
});

test("what was ordered stays away when something is added before the cart is read again", async () => {
  await fill([deepClean, 2]);
  expect(await cart().prepareOrder()).toMatchObject({ success: true });
  const { cart_id: id } = await cart().createPlaceOrderBody("pay_later");
  await marketplace.call("DELETE", `/cart/api/v1/carts/${id}`);
  // The phone made the order's body itself, so it can know that those lines are spent. The stove
  // must start a cart of its own without bringing the deep clean back, though no read has come in
  // between.
  await fill([stove, 1]);
  expect((await itemsOnService()).map((item) => item.service_id)).toEqual([300]);
});

describe("after the sign-in", () => {
  test.each(["", ", also where the phone can't note that it is theirs"])("a guest's cart becomes the customer's%s", async (isFull) => {
    await fill([deepClean, 2]);
    await marketplace.signIn(tanvir);
    const write = vi.spyOn(preferences, "set");
    // Set up after the sign-in, so that nothing but the merge meets the full storage. The note
    // about the owner is a help for later, and failing to write it must not stop the move.
    if (isFull) write.mockRejectedValue(new Error("The storage is full"));
    expect(await cart().mergeGuestCartWithCustomerCart()).toMatchObject({ success: true });
    write.mockRestore();
    expect(await marketplace.openCarts()).toMatchObject([
      { customer_id: tanvir.id, guest_id: null, name: "Tanvir Ahmed", payment_method: "cod", cart_items: [{ service_id: 12 }] },
    ]);
    expect(cart().cartList).toMatchObject([{ quantity: 2 }]);
  });

  test("nothing is lost that was chosen after leaving a sign-up half done", async () => {
    // A customer without a name, followed by another sign-in with no sign-out between. What 555
    // put into the cart has to reach the customer who signs in next.
    await marketplace.signIn({ ...nusrat, id: 555, name: null });
    await fill([deepClean, 2]);
    await marketplace.signIn(tanvir);
    expect(await cart().mergeGuestCartWithCustomerCart()).toMatchObject({ success: true });
    expect(await marketplace.openCarts()).toMatchObject([{ customer_id: tanvir.id, cart_items: [{ service_id: 12 }] }]);
  });

  test("it isn't taken for somebody else's while it is being read", async () => {
    await fill([deepClean, 2]);
    const [{ id }] = await marketplace.openCarts();
    const late = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void cart().getCartFromApi());
    void cart().updateFixedServicePrice(stove, 1);
    await marketplace.signIn(tanvir);
    const merged = cart().mergeGuestCartWithCustomerCart();
    // Waits until the phone has noted whose cart this will be, and only then lets the held answer
    // in. The order matters: the answer was asked for as a guest and comes to a signed-in
    // customer, yet the cart, with the stove added meanwhile, must keep its id and its lines.
    await vi.waitFor(async () => expect(await isGuestCartLeft(String(tanvir.id))).toBe(true));
    await late.arrived();
    await merged;
    expect(await marketplace.openCarts()).toMatchObject([{ id, cart_items: [{ service_id: 12 }, { service_id: 300 }] }]);
  });

  test("it joins the customer's own, and is kept until all of it is there", async () => {
    await marketplace.signIn(nusrat);
    await fill([deepClean, 1], [stove, 1]);
    await cart().clearCart();
    await marketplace.signOut();
    await cart().getCartFromApi();
    await fill([deepClean, 4]);
    void cart().updateOptionServicePrice(repair, [1, 1], 2);
    await cart().syncCart();

    await marketplace.signIn(nusrat);
    await marketplace.control("faults", { method: "POST", path: "/items", fail: "drop" });
    // Listening starts before the merge, as the event could be over by the time anyone asked. If
    // it never came, the await below would run into the test's timeout.
    const offersWanted = new Promise((resolve) => EventBusUtils.getInstance().on(PromoListRefresh, resolve));
    expect(await cart().mergeGuestCartWithCustomerCart()).toMatchObject({ success: false });
    expect(cart().getCartCount).toBe(2);
    expect(OrderDataManager.instance.contactName).toBe(nusrat.name);
    await offersWanted;
    // The next time the cart is needed, it is tried again: also when the app was closed meanwhile.
    expect(await isGuestCartLeft(String(nusrat.id))).toBe(true);
    await cart().getCartFromApi();
    expect(await isGuestCartLeft(String(nusrat.id))).toBe(false);
    const quantities = cart().cartList.map(({ serviceId, quantity }) => [serviceId, quantity]);
    // The deep clean is 4 and not 5: the guest's quantity isn't added to the customer's 1.
    // `toSorted` compares the pairs as text, which gives this order because the ids all have
    // different first digits.
    expect(quantities.toSorted()).toEqual([[12, 4], [205, 2], [300, 1]]);
    expect(await marketplace.openCarts()).toHaveLength(1);
  });
});

describe("the next customer's cart", () => {
  // In the first case the move has failed, in the second its answer is still held back and never
  // let in. Either way the guest's cart already belongs to nusrat, and the steps below are the
  // same.
  test.each<[string, () => Promise<unknown>]>([
    [
      "couldn't be moved",
      async () => {
        await marketplace.control("faults", { path: "/cart/", method: "PATCH", fail: "drop", times: 9 });
        expect(await cart().mergeGuestCartWithCustomerCart()).toMatchObject({ success: false });
      },
    ],
    [
      "was only being read to be moved",
      () => marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void cart().mergeGuestCartWithCustomerCart()),
    ],
  ])("gets nothing of a guest's cart that %s to the one before", async (_why, merge) => {
    await fill([deepClean, 2]);
    await marketplace.signIn(nusrat);
    await merge();
    await marketplace.signOut();
    await marketplace.call("DELETE", "/_control/faults");

    await cart().getCartFromApi();
    // The phone is a guest's again with the same device id, but the cart promised to the customer
    // before must not be shown to whoever uses it now.
    expect(cart().getCartCount).toBe(0);
    void cart().updateFixedServicePrice(services().getServiceWithId(22, 300) ?? stove, 1);
    await marketplace.signIn(tanvir);
    await cart().mergeGuestCartWithCustomerCart();
    // Tanvir gets the stove alone. The deep clean isn't lost either: it turns up once nusrat signs
    // in again and reads the cart.
    expect(await marketplace.openCarts()).toMatchObject([{ customer_id: tanvir.id, cart_items: [{ service_id: 300 }] }]);
    await marketplace.signOut();
    await marketplace.signIn(nusrat);
    await cart().getCartFromApi();
    expect(await marketplace.openCarts()).toMatchObject([{ customer_id: nusrat.id, cart_items: [{ service_id: 12 }] }]);
  });

  test("gets nothing of it either when the one before has come back with another guest's cart", async () => {
    void cart().updateOptionServicePrice(repair, [1, 1], 2);
    await fill([deepClean, 2]);
    await marketplace.signIn(nusrat);
    await marketplace.control("faults", { path: "/cart/", method: "PATCH", fail: "drop", times: 9 });
    await cart().mergeGuestCartWithCustomerCart();
    await marketplace.signOut();
    await marketplace.call("DELETE", "/_control/faults");

    await cart().getCartFromApi();
    await services().getCategoryServices(7);
    await fill([stove, 1], [deepClean, 3]);
    await marketplace.signIn(nusrat);
    expect(await cart().mergeGuestCartWithCustomerCart()).toMatchObject({ success: true });
    // Two guest carts end up with one customer: 205 from the first, 300 from the second, and 12
    // from both. The later quantity of 3 holds, neither the earlier 2 nor the sum of 5.
    expect(cart().cartList.map(({ serviceId, quantity }) => [serviceId, quantity]).toSorted()).toEqual([[12, 3], [205, 2], [300, 1]]);
    await marketplace.signOut();
    await cart().getCartFromApi();
    expect(cart().getCartCount).toBe(0);
  });

  test("gets none of the changes that were still on their way to the one before", async () => {
    await marketplace.signIn(tanvir);
    await fill([stove, 1]);
    await marketplace.signOut();
    await marketplace.signIn(nusrat);
    await cart().getCartFromApi();
    await services().getCategoryServices(7);
    await fill([deepClean, 1]);
    const late = await marketplace.lateAnswer({ path: "/cart/" }, () => void cart().updateFixedServicePrice(deepClean, 3));
    // Waits behind the change to 3, whose answer is held back. By the time that arrives another
    // customer is signed in, and going on with the queue would act on the wrong cart.
    void cart().updateFixedServicePrice(deepClean, 0);
    await marketplace.signOut();
    await marketplace.signIn(tanvir);
    await cart().getCartFromApi();
    await late.arrived();
    expect(await selectedOnService()).toEqual([300]);
  });
});

describe("what is said about the order", () => {
  const order = () => OrderDataManager.instance;

  test("a cart that arrives after the sign-out tells the next customer nothing", async () => {
    await marketplace.signIn(nusrat);
    await fill([stove, 1]);
    choose({ contactName: nusrat.name!, contactMobile: nusrat.mobile });
    await cart().updateCart();
    const late = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void cart().getCartFromApi());
    await marketplace.signOut();
    await marketplace.signIn(tanvir);
    await late.arrived();
    expect([order().contactName, order().contactMobile, cart().getCartCount]).toEqual([undefined, undefined, 0]);
  });

  test("an emptied note doesn't come back after a failed call", async () => {
    await fill([deepClean, 1]);
    choose({ additionalInfo: "The key is under the mat" });
    await cart().updateCart();
    choose({ additionalInfo: "" });
    await marketplace.control("faults", { method: "PATCH", path: "/cart/", fail: "drop" });
    expect(await cart().updateCart()).toMatchObject({ success: false });
    await cart().syncCart();
    // An empty string is a choice like any other. Treating it as nothing chosen would let the old
    // note come back from the service, which still has it after the failed call.
    expect(order().additionalInfo).toBe("");
    await cart().updateCart();
    expect(await marketplace.openCarts()).toMatchObject([{ additional_info: "" }]);
  });

  test("a note for a cart that another phone has emptied shows that it is empty", async () => {
    await fill([deepClean, 1]);
    await marketplace.call("DELETE", `/cart/api/v1/carts/${cart().cartId}`);
    choose({ additionalInfo: "Ring twice" });
    // Success here would leave the customer believing in a cart that no longer exists, so the call
    // fails and the phone empties its list.
    expect(await cart().updateCart()).toMatchObject({ success: false });
    expect(cart().getCartCount).toBe(0);
  });

  test("a cart without a contact is the customer's who has signed in", async () => {
    const without = { customer_id: tanvir.id, name: "", mobile: "", payment_method: "cod", cart_items: [] };
    await marketplace.call("POST", "/cart/api/v1/carts/", without);
    await fill([deepClean, 1]);
    await marketplace.signIn(tanvir);
    await cart().mergeGuestCartWithCustomerCart();
    expect([order().contactName, order().contactMobile]).toEqual([tanvir.name, tanvir.mobile]);
  });

  test("so is one that is read without a contact, and the cart service needn't hear of it", async () => {
    await marketplace.signIn(tanvir);
    await marketplace.call("POST", "/cart/api/v1/carts/", { customer_id: tanvir.id, payment_method: "cod", cart_items: [] });
    await cart().getCartFromApi();
    expect([order().contactName, order().contactMobile]).toEqual([tanvir.name, tanvir.mobile]);
    // The contact is filled in from the profile on the phone. It isn't a change the customer made,
    // so merely reading a cart must not cause a write.
    expect((await marketplace.requests("/carts/", "PATCH")).length).toBe(0);
  });

  test("a name that is corrected in the profile reaches the open cart, unless somebody else takes the order", async () => {
    await marketplace.signIn(nusrat);
    await fill([stove, 1]);
    choose({ contactName: nusrat.name! });
    await cart().updateCart();
    const correct = (name: string) => storeProfile(Profile.fromJson({ name, mobile: nusrat.mobile }));
    await correct("Nusrat J. Khan");
    // Polled because `storeProfile` may be done before the cart has been written. The name follows
    // the profile here since the order's contact was still the profile's old name.
    await vi.waitFor(async () => expect(await marketplace.openCarts()).toMatchObject([{ name: "Nusrat J. Khan" }]));
    choose({ contactName: "Rina" });
    // Rina was chosen on the phone but not sent yet. The held answer belongs to the profile's
    // correction and still carries the customer's name, which must not replace her.
    const late = await marketplace.lateAnswer({ path: "/carts/" }, () => void correct("Nusrat Khan"));
    await late.arrived();
    expect(order().contactName).toBe("Rina");
  });

  test("a note that another phone writes while the app is closed is there, though nobody has chosen anything here", async () => {
    await marketplace.signIn(nusrat);
    await cart().getCartFromApi();
    await fill([stove, 1]);
    await cart().getCartFromApi();
    endSession();
    const [{ id, ...known }] = await marketplace.openCarts();
    // The other fields are sent back as they were, so the note is the one thing that differs.
    // After `endSession` nothing chosen here stands against it, and the service's version has to
    // be taken.
    await marketplace.call("PATCH", `/cart/api/v1/carts/${id}`, { ...known, additional_info: "From the tablet" });
    await cart().getCartFromApi();
    expect(order()).toMatchObject({ additionalInfo: "From the tablet", contactName: nusrat.name });
  });

  test("a guest's note goes along into the customer's own cart", async () => {
    await marketplace.signIn(nusrat);
    await fill([stove, 1]);
    await cart().clearCart();
    await marketplace.signOut();
    await cart().getCartFromApi();
    await fill([deepClean, 1]);
    choose({ additionalInfo: "Ring twice" });
    await cart().updateCart();
    await marketplace.signIn(nusrat);
    await cart().mergeGuestCartWithCustomerCart();
    // The customer's own cart has no note, so the guest's must be carried over with the lines
    // instead of being left behind with the guest's cart.
    expect(order().additionalInfo).toBe("Ring twice");
  });
});
