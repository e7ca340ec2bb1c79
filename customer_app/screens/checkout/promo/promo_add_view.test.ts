import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { Debouncer } from "toolkit/debouncer.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import { tanvir } from "local_services/seed/people.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange, PromoListRefresh } from "../../../utils/event_bus_utils.ts";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { wish } from "../../orderjourney/cart_decisions.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { PromoDataManager } from "../../orderjourney/promo_data_manager.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { PromoAddViewState } from "./promo_add_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const cart = CartDataManager.instance;
const services = ServiceDataManager.instance;
const order = () => OrderDataManager.instance;
const asked = async () => (await marketplace.requests("/orders/promotions")).map(({ body }) => JSON.parse(body.services)[0]?.id);

let loading: boolean[];
let leave: (() => void)[] = [];

/** Runs its work when the customer has stopped changing the order. */
const whenQuiet = vi.spyOn(Debouncer.prototype, "run");

beforeEach(async () => {
  whenQuiet.mockImplementation(() => {});
  for (const undo of leave.splice(0)) undo();
  await cart.clearCart({ clearFromServer: true });
  PromoDataManager.instance.clearAllPromos();
  await marketplace.reset("2026-03-12T08:00:00");
  await marketplace.signIn(tanvir);
});

/** A checkout with so many of each service, by category and id. */
async function open(...lines: [category: number, service: number, quantity: number][]): Promise<PromoAddViewState> {
  for (const [category, service, quantity] of lines) {
    await services.getCategoryServices(category);
    await cart.updateFixedServicePrice(services.getServiceWithId(category, service)!, quantity);
  }
  await cart.syncCart();
  loading = [];
  const context = { mounted: true, onTop: true, whenGone: (undo: () => void) => leave.push(undo) } as unknown as ViewContext;
  const state = new PromoAddViewState(context, (isLoading) => loading.push(isLoading));
  await state.start();
  return state;
}

test("the first promotion is selected; a category with a discount of its own is not asked for", async () => {
  await open([15, 101, 2], [7, 12, 2]);
  expect(await asked()).toEqual([12]);
  expect(order().selectedPromotion).toMatchObject({ code: "CLEAN100", amount: 100, category_id: 7 });
  expect(order().validPromotions.map(({ code }) => code)).toEqual(["CLEAN100", "FRESH10", "WELCOME200"]);
  expect(loading).toEqual([true, false]);
});

test("a discounted service that waits takes no promotion from what is ordered at once", async () => {
  await open([15, 101, 2], [15, 1501, 1]);
  expect(order().selectedPromotion).toBeUndefined();
  await cart.setCartsForOrderNow([1501]);
  await open();
  expect(order().selectedPromotion?.code).toBe("SAVE15");
  await cart.setCartsForAddToCart();
});

test("the voucher that the customer came for goes first", async () => {
  services.offerPromoCode = "FRESH10";
  await open([7, 12, 2]);
  expect(order().selectedPromotion?.code).toBe("FRESH10");
});

test("a code that fits only the second category is applied there and stays", async () => {
  const state = await open([22, 300, 1], [7, 12, 4]);
  await state.apply("clean100");
  expect(order().selectedPromotion).toMatchObject({ code: "CLEAN100", category_id: 7 });
  state.remove();
  await state.apply("EID300");
  expect(order().selectedPromotion).toMatchObject({ code: "EID300", amount: 300, category_id: 7 });
  expect(loading.filter(Boolean).length).toBe(loading.length / 2);
  expect(loading.at(-1)).toBe(false);
});

test("what the customer has decided about the offers holds at the next visit", async () => {
  const visit = async (decide: (state: PromoAddViewState) => unknown) => {
    await decide(await open([7, 12, 4]));
    PromoDataManager.instance.clearAllPromos();
    await open([7, 12, 4]);
    return order().selectedPromotion?.code;
  };
  expect(await visit((state) => state.remove())).toBeUndefined();
  expect(order().validPromotions).toHaveLength(3);
  expect(await visit((state) => state.apply("EID300"))).toBe("EID300");
  // Nor is it forgotten while the order is too small for it, or nobody can tell.
  PromoDataManager.instance.clearAllPromos();
  await open([7, 12, 2]);
  expect(order().selectedPromotion?.code).toBe("CLEAN100");
  PromoDataManager.instance.clearAllPromos();
  toast.dismiss();
  await marketplace.fault({ path: "/orders/promotions/add", fail: "drop" });
  const state = await open([7, 12, 4]);
  expect([toast.current, order().selectedPromotion, state.lacksOffers]).toEqual([undefined, undefined, true]);
  await state.loadAgain();
  expect(order().selectedPromotion?.code).toBe("EID300");
  await marketplace.control("catalogue", { promo: "EID300", ended: true });
  expect(await visit(() => {})).toBe("CLEAN100");
  expect(toast.current?.text).toBe("Promo EID300 no longer applies");
});

test("what the customer wants for one category holds there, and nowhere else", async () => {
  const selected = async (...lines: Parameters<typeof open>) => {
    PromoDataManager.instance.clearAllPromos();
    await open(...lines);
    return order().selectedPromotion?.code;
  };
  const choose = (...categories: number[]) => {
    for (const line of cart.cartList) line.isSelected = categories.includes(line.categoryId!);
  };
  (await open([7, 12, 4])).remove();
  expect(await selected([30, 3002, 2])).toBeUndefined();
  choose(30);
  expect(await selected()).toBe("FIXIT50");
  choose(7);
  expect(await selected()).toBeUndefined();
  // The latest word counts, be it a code that was applied at the services.
  await wish(cart.order, { categoryId: 7, code: "FRESH10" });
  expect(await selected()).toBe("FRESH10");
  choose(7, 30);
  expect(await selected()).toBe("FRESH10");
});

test("a typed code that nobody is offered stays when the order changes, and is worked out anew", async () => {
  const state = await open([7, 12, 4]);
  await state.apply("EID300");
  await cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, 5);
  expect(await state.recheck()).toBe(true);
  EventBusUtils.getInstance().fire(new PromoListRefresh());
  await vi.waitFor(() => expect(loading.at(-1)).toBe(false));
  expect(order().selectedPromotion).toMatchObject({ code: "EID300", amount: 300 });

  await cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, 1);
  expect(await state.recheck()).toBe(false);
  expect(toast.current?.text).toBe("Promo EID300 no longer applies");
});

test("a promotion goes with the last line of its category and comes back with it", async () => {
  await open([30, 3002, 2], [7, 12, 2]);
  order().selectedPromotion = order().validPromotions.find(({ category_id }) => category_id === 7);
  for (const line of cart.getCartListFromCatId(7)) line.isSelected = false;
  EventBusUtils.getInstance().fire(new OnCartChange("remove"));
  await Promise.resolve();
  expect(order().selectedPromotion).toBeUndefined();
  expect(order().validPromotions.every(({ category_id }) => category_id === 30)).toBe(true);
});

test("a promotion that went because its category's time had passed comes back when the category is chosen again", async () => {
  const state = await open([7, 12, 2]);
  for (const line of cart.getCartListFromCatId(7)) line.isSelected = false;
  await state.recheck();
  expect(order().selectedPromotion).toBeUndefined();
  for (const line of cart.getCartListFromCatId(7)) line.isSelected = true;
  EventBusUtils.getInstance().fire(new OnCartChange("add"));
  await expect.poll(() => order().selectedPromotion?.code).toBe("CLEAN100");
});

test("a promotion is worked out for the lines as they are now, and nobody is stopped for it", async () => {
  const state = await open([7, 12, 3], [7, 703, 1]);
  order().selectedPromotion = order().validPromotions.find(({ code }) => code === "FRESH10");
  expect(order().selectedPromotion?.amount).toBe(185);

  // What waits in the cart earns nothing.
  cart.getCartListFromServiceId(703)[0]!.isSelected = false;
  expect(await state.recheck()).toBe(true);
  expect(order().selectedPromotion).toMatchObject({ code: "FRESH10", amount: 150 });

  // While the answer is on its way, one more is chosen.
  const deepClean = services.getServiceWithId(7, 12)!;
  await cart.updateFixedServicePrice(deepClean, 2);
  const checking = state.recheck();
  await cart.updateFixedServicePrice(deepClean, 4);
  expect(await checking).toBe(true);
  expect(order().selectedPromotion).toMatchObject({ code: "FRESH10", amount: 200 });
});

test("the promotion follows the quantity: it goes when the order gets too small, and comes back", async () => {
  await open([7, 12, 2]);
  whenQuiet.mockImplementation((action) => action());
  const choose = (quantity: number) => {
    void cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, quantity);
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
  };
  choose(1);
  await expect.poll(() => order().selectedPromotion).toBeUndefined();
  expect(toast.current?.text).toBe("Promo CLEAN100 no longer applies");
  choose(3);
  await expect.poll(() => order().selectedPromotion?.code).toBe("CLEAN100");
  expect(toast.current).toBeUndefined();
});

test("who counted on a promotion is stopped when it went while the order was being checked, and can choose another", async () => {
  const state = await open([7, 12, 4]);
  await state.apply("EID300");
  const countedOn = order().selectedPromotion;
  await cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, 2);
  await state.recheck();
  expect(await state.recheck(countedOn)).toBe(false);
  expect(order().validPromotions.map(({ code }) => code)).toEqual(["CLEAN100", "FRESH10", "WELCOME200"]);
});

test("questions that overlap don't double the offers", async () => {
  const state = await open([7, 12, 2]);
  await cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, 3);
  PromoDataManager.instance.clearAllPromos();
  await Promise.all([state.recheck(), state.loadAgain()]);
  await state.loadAgain();
  expect(order().validPromotions).toHaveLength(3);
});

test("a lost connection stops the order until the promotion is known; one that is taken back stops it once", async () => {
  const state = await open([7, 12, 2]);
  await cart.updateFixedServicePrice(services.getServiceWithId(7, 12)!, 3);
  await marketplace.control("faults", { path: "/orders/promotions", fail: "drop" });
  expect(await state.recheck()).toBe(false);
  expect(snackBar.current?.text).toBe("Check your internet connection");
  expect(order().selectedPromotion?.code).toBe("CLEAN100");

  await marketplace.control("faults", { path: "/orders/promotions", body: { code: 404, message: "No promotion found." } });
  expect(await state.recheck()).toBe(false);
  expect(toast.current?.text).toBe("Promo CLEAN100 no longer applies");
  expect(await state.recheck()).toBe(true);
});

test("offers that can't be loaded don't count as none: they are asked for again", async () => {
  await marketplace.fault({ path: "/orders/promotions", fail: "drop" });
  const state = await open([7, 12, 2]);
  expect(order().selectedPromotion).toBeUndefined();
  expect(state.lacksOffers).toBe(true);
  await marketplace.fault({ path: "/orders/promotions", body: { code: 403, message: "Please log in." } });
  await state.loadAgain();
  expect(state.lacksOffers).toBe(true);
  await state.loadAgain();
  expect(order().selectedPromotion?.code).toBe("CLEAN100");

  // What is known already stays when a later question gets lost.
  PromoDataManager.instance.clearAllPromos();
  await marketplace.fault({ path: "/orders/promotions", status: 503 });
  await state.loadAgain();
  expect(order().selectedPromotion?.code).toBe("CLEAN100");
  expect(state.lacksOffers).toBe(false);

  await marketplace.fault({ path: "/orders/promotions", body: { code: 404, message: "No promotion found." } });
  await state.loadAgain();
  expect(order().selectedPromotion).toBeUndefined();
  expect(state.lacksOffers).toBe(false);
});

test("offers that come later than anybody waits are taken all the same", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  let opening!: Promise<PromoAddViewState>;
  const late = await marketplace.lateAnswer({ path: "/orders/promotions" }, () => (opening = open([7, 12, 2])));
  await vi.advanceTimersByTimeAsync(10_000);
  vi.useRealTimers();
  const state = await opening;
  expect(state.lacksOffers).toBe(true);
  await late.arrived();
  expect(order().selectedPromotion?.code).toBe("CLEAN100");
  expect(await asked()).toEqual([12]);
});
