import type { ReactElement } from "react";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { taka } from "toolkit/amounts.ts";
import { clock } from "toolkit/clock.ts";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { type Begun, carryOn } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import type { WalletLogin } from "zelvo_pay_sdk/index.ts";
import { tanvir } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aSlot } from "../../models/schedule_response.ts";
import { dataOf } from "../../testing/data_of.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { PromoAddViewState } from "../checkout/promo/promo_add_view.tsx";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { type PromoWish, wish } from "../orderjourney/cart_decisions.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { PromoDataManager } from "../orderjourney/promo_data_manager.ts";
import { ScheduleDataManager } from "../orderjourney/schedule_data_manager.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { LandingView, PaymentFirstSuccessView, PaymentSuccessScreen } from "../screens.tsx";
import { tellArrived } from "./earlier_payments.ts";
import type { PaymentOrigin } from "./order_payment.ts";
import { OnlinePaymentScreenState } from "./online_payment_view.tsx";
import { OrderPaymentViewState } from "./order_payment_view.tsx";

vi.mock("toolkit/clock.ts", async (original) => ({ ...(await original<object>()), wait: async () => {} }));

const navigator = NavigationUtil.navigatorKey;
const cart = CartDataManager.instance;
const checkout = "/checkout";
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

beforeEach(async () => {
  await cart.clearCart();
  ScheduleDataManager.instance.forget(7);
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(tanvir);
  navigator.replaceAll(null, { name: "home-page" });
  toast.dismiss();
  snackBar.dismiss();
});

const promotion = { id: 31, code: "CLEAN100", amount: 100, category_id: 7, category_name: "", title: "", priority: 1 };

/** Two deep cleans for tomorrow morning, ready to be ordered. */
async function fillCart(): Promise<void> {
  await cart.getCartFromApi();
  await ServiceDataManager.instance.refreshCategory(7);
  const service = ServiceDataManager.instance.getServiceWithId(7, 12)!;
  void CartDataManager.instance.updateFixedServicePrice(service, 2);
  cart.updateAllCartScheduleFromServiceId(12, "2024-05-02", aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" }));
  choose({ selectedAddress: anAddress({ id: 50_127, address: "Gulshan" }), contactName: "Tanvir", contactMobile: tanvir.mobile });
  PriceDataManager.instance.calculateTotalPrices();
  expect(await cart.updateCart()).toMatchObject({ success: true });
}

async function openScreen({ jobIds = [] as number[], from = "checkout" as PaymentOrigin } = {}): Promise<OrderPaymentViewState> {
  const { entry } = navigator.open("page", null, { name: "OrderPaymentView" });
  const context = new ViewContext(navigator, entry);
  const state = new OrderPaymentViewState(context, { from, jobIds, categoryIds: [7] });
  state.initState();
  await vi.waitFor(() => expect(state.payment.page.screenState).not.toBe(ScreenStates.LOADING_START), 3000);
  return state;
}

async function ordersPlaced(): Promise<number> {
  const query = `remember_token=${tanvir.rememberToken}&filter=ongoing`;
  return (await marketplace.get(`/marketplace/v2/customers/${tanvir.id}/orders?${query}`)).orders?.length ?? 0;
}
const placements = () => marketplace.requests(checkout);
const sheetTitle = () => (navigator.top?.kind === "sheet" ? (navigator.top.content as any).props.title : undefined);

test("an order is placed once, however often the button is tapped", async () => {
  await fillCart();
  const screen = await openScreen();
  await Promise.all([screen.onCodConfirm(), screen.onCodConfirm(), screen.onPay()]);
  expect((await placements()).map(({ body }) => body)).toEqual([{ remember_token: tanvir.rememberToken, pay_type: "pay_later" }]);
  expect(screen.payment).toMatchObject({ beforeOrderPlace: false, immediateOrderPlaced: true, page: { state: "ready" }, payableAmount: 1060 });

  await screen.onCodConfirm();
  expect(await placements()).toHaveLength(1);
  await vi.waitFor(() => expect(cart.cartList).toHaveLength(0));
});

test("whoever goes home while the bill of a new order loads isn't covered there by its payment", async () => {
  await fillCart();
  const screen = await openScreen();
  await marketplace.control("faults", { path: "/bills", waitMs: 300, times: 9 });
  const paying = screen.onPay();
  await vi.waitFor(() => expect(screen.payment.page.state).toBe("reading"));
  await navigator.back();
  const opening = vi.spyOn(navigator, "open");
  await paying;
  expect(opening).not.toHaveBeenCalled();
  opening.mockRestore();
});

test("the way to a wallet speaks of an order that is paid at the door only once there is one", async () => {
  await fillCart();
  const screen = await openScreen();
  screen.payment.wallet = { hasWalletAccess: false } as WalletLogin;
  for (const isPaidAtDoor of [false, true]) {
    void screen.enterWallet();
    expect(navigator.top?.content).toMatchObject({ props: { isPaidAtDoor } });
    navigator.pop();
    await screen.onCodConfirm();
  }
});

const ordersList = `/customers/${tanvir.id}/orders`;
const lost = { path: checkout, fail: "drop" } as const;
const notKnown = "We don’t know yet whether your order is placed. Check My Orders before you order again.";
test.each([
  ["the request is lost", [lost], "Failed to place order"],
  ["the service refuses", [{ path: checkout, body: { code: 422, message: "No" } }], "Failed to place order"],
  ["the answer is lost", [{ ...lost, afterwards: true }], undefined],
  [
    "the answer is lost and the network with it",
    [{ ...lost, afterwards: true }, { path: ordersList, fail: "drop", times: 4 }],
    notKnown,
  ],
  [
    "the phone's system sends it twice, so that the second is refused, and the network is lost",
    [{ path: checkout, body: { code: 404, message: "No cart" }, afterwards: true }, { path: ordersList, fail: "drop", times: 7 }],
    notKnown,
  ],
])("when %s, the customer is told and a second try makes one order", async (_, faults, message) => {
  await fillCart();
  const screen = await openScreen();
  for (const fault of faults) await marketplace.control("faults", fault);
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe(message);
  expect(screen.payment.page.state).toBe("ready");
  if (message) await screen.onCodConfirm();
  expect(await ordersPlaced()).toBe(1);
  expect(screen.payment).toMatchObject({ immediateOrderPlaced: true, due: 1060 });
  expect(snackBar.current).toBeUndefined();
});

test.each([
  ["receiver", { name: "Rahim", mobile: "+8801911000000" }],
  ["note", { additional_info: "The key is under the mat" }],
])("an order doesn't go out with a %s that another phone has put there meanwhile", async (_, change) => {
  await fillCart();
  // By then nobody doubts any more that the cart has the receiver.
  clock.set("2024-05-01T08:05:00");
  await cart.getCartFromApi();
  const screen = await openScreen();
  const [{ id }] = await marketplace.openCarts();
  await marketplace.call("PATCH", `/cart/api/v1/carts/${id}`, change);
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe("Your cart has changed. Please check it again.");
  expect(await ordersPlaced()).toBe(0);
});

test("an order that never arrived isn't the one like it that another phone has made while the page lay open", async () => {
  await fillCart();
  const screen = await openScreen();
  await vi.waitFor(async () => expect(await marketplace.requests(ordersList)).toHaveLength(1));
  const sums = { price: 1060, original_price: 1000, discount: 0, discounted_price: 1060 };
  const theirs = { job_id: 999_999, category_name: ServiceDataManager.instance.getCategory(7)!.name, schedule_date: "2024-05-02", ...sums };
  await marketplace.fault({ path: ordersList, body: { code: 200, orders: [theirs] }, times: 9 });
  await marketplace.fault(lost);
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe("Failed to place order");
});

/** The order is placed, and nobody hears of it. */
async function loseOrder(): Promise<void> {
  await fillCart();
  // The checkout lies below the payment.
  cart.orders.open(new ViewContext(navigator, navigator.open("page", null, { name: "checkout" }).entry));
  const screen = await openScreen();
  await marketplace.fault({ ...lost, afterwards: true });
  await marketplace.fault({ path: ordersList, fail: "drop", times: 4 });
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe(notKnown);
  navigator.close(navigator.top!);
}

test("an order that was made at another price than is shown now is told of with both, and can't be made twice", async () => {
  await loseOrder();
  OrderDataManager.instance.selectedPromotion = promotion;
  PriceDataManager.instance.calculateTotalPrices();
  const placing = (await openScreen()).onCodConfirm();
  await vi.waitFor(() => expect(sheetTitle()).toBe("You have ordered already"), 5000);
  const { message, bottomButtonText } = (navigator.top!.content as any).props;
  expect(message.props.children).toContain("\nfor ৳1,060, not ৳960\n");
  expect(bottomButtonText).toBeUndefined();
  navigator.close(navigator.top!);
  await placing;
  expect(navigator.topPage?.name).toBe("orderDetail");
  expect(await ordersPlaced()).toBe(1);
});

test.each<[waiting: PromoWish[], after: string | undefined, offered?: string[]]>([
  [[], "FRESH10"],
  [[{ categoryId: 7, code: "CLEAN100" }], "FRESH10"],
  [[{ categoryId: 7, code: "EID300", isTyped: true }], "EID300", ["EID300"]],
  [[{ categoryId: 7 }], undefined],
])("a promotion that was used for a service ordered now is gone from the rest of the cart, for which %o was wanted", async (waiting, after, offered = ["FRESH10"]) => {
  await fillCart();
  await cart.updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, 703)!, 6);
  cart.updateAllCartScheduleFromServiceId(703, "2024-05-02", aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" }));
  PromoDataManager.instance.clearAllPromos();
  for (const wanted of waiting) await wish(cart.order, wanted);
  await cart.setCartsForOrderNow([12]);
  await wish(cart.order, { categoryId: 7, code: "CLEAN100" });
  const below = new PromoAddViewState(new ViewContext(navigator, navigator.open("page", null).entry), () => {});
  await below.start();
  expect(OrderDataManager.instance.selectedPromotion?.code).toBe("CLEAN100");
  PriceDataManager.instance.calculateTotalPrices();

  const screen = await openScreen();
  const undo = wrapTransport((inner) => async (request) => {
    const answer = await inner(request);
    if (request.url.includes(checkout)) await marketplace.control("catalogue", { promo: "CLEAN100", ended: true });
    return answer;
  });
  await screen.onCodConfirm();
  undo();
  expect(screen.payment.immediateOrderPlaced).toBe(true);
  await vi.waitFor(() => expect(OrderDataManager.instance.validPromotions.map(({ code }) => code)).toEqual(offered));
  expect(OrderDataManager.instance.selectedPromotion?.code).toBe(after);
  expect(toast.current).toBeUndefined();
});

test.each<[string, () => unknown]>([
  ["quantity", () => cart.updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, 12)!, 3)],
  ["time", () => cart.updateAllCartScheduleFromServiceId(12, "2024-05-03", aSlot({ key: "09:00:00-11:00:00" }))],
])("after an order that nobody has answered for, another %s is another order: the customer hears of the first, and decides", async (_, change) => {
  await loseOrder();
  await change();
  PriceDataManager.instance.calculateTotalPrices();

  const next = await openScreen();
  const placing = next.onCodConfirm();
  await vi.waitFor(() => expect(navigator.top?.kind).toBe("sheet"), 5000);
  expect((navigator.top!.content as any).props.message.props.children).toContain("2 × Deep Clean");
  expect(await ordersPlaced()).toBe(1);
  navigator.close(navigator.top!, "both");
  await placing;
  expect(await ordersPlaced()).toBe(2);
  expect(next.payment.immediateOrderPlaced).toBe(true);
});

test.each<[string, object, RegExp]>([
  ["costs more now", { service: 12, price: 980 }, /price of your order has changed/],
  ["costs less now", { service: 12, price: 380 }, /price of your order has changed/],
  ["can’t be had any more", { service: 12, offered: false }, /^Deep Clean is no longer available/],
  ["has lost its promotion", { promo: "CLEAN100", ended: true }, /^Promo CLEAN100 no longer applies/],
])("what %s isn't ordered before the customer has seen it", async (_, change, message) => {
  await fillCart();
  OrderDataManager.instance.selectedPromotion = promotion;
  const screen = await openScreen();
  await marketplace.control("catalogue", change);
  await screen.onPay();
  expect(snackBar.current?.text).toMatch(message);
  expect(await ordersPlaced()).toBe(0);
  // Back at the cart.
  expect(navigator.top?.name).toBe("home-page");
});

test.each([
  ["onPay", 980, 2020],
  ["onPay", 380, 820],
  ["onCodConfirm", 980, 2020],
] as const)("a price that changes at the very moment of the order is told, and not paid without another tap: %s, ৳%i", async (confirm, price, due) => {
  await fillCart();
  const screen = await openScreen();
  const undo = wrapTransport((inner) => async (request) => {
    if (request.url.includes(checkout)) await marketplace.control("catalogue", { service: 12, price });
    return inner(request);
  });
  await screen[confirm]();
  undo();
  expect(screen.payment).toMatchObject({ immediateOrderPlaced: true, due });
  expect(snackBar.current?.text).toBe(`Your order costs ${taka(due)}, not ৳1,060. Please check it.`);
  expect(navigator.top?.name).toBe("OrderPaymentView");
});

test("an order that never arrived can be changed and placed without a question", async () => {
  await fillCart();
  const screen = await openScreen();
  await marketplace.fault(lost);
  await screen.onCodConfirm();
  await cart.updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, 12)!, 3);
  PriceDataManager.instance.calculateTotalPrices();
  await screen.onCodConfirm();
  expect(await ordersPlaced()).toBe(1);
});

test("an order that nobody has answered for is told of at the next start, once", async () => {
  await fillCart();
  const screen = await openScreen();
  await marketplace.fault({ ...lost, afterwards: true });
  await marketplace.fault({ path: ordersList, fail: "drop", times: 4 });
  await screen.onCodConfirm();
  await carryOn();
  expect(toast.current?.text).toBe("Your order was placed.");
  toast.dismiss();
  await carryOn();
  expect(toast.current).toBeUndefined();
});

test("an order that is still on its way when the app starts again is told of once it has arrived, and leaves the cart", async () => {
  await fillCart();
  const screen = await openScreen();
  let arrive = async () => {};
  const undo = wrapTransport((inner) => async (request) => {
    if (!request.url.includes(checkout)) return inner(request);
    arrive = async () => void (await inner(request));
    throw new TransportFailure("timeout", request);
  });
  await screen.onCodConfirm();
  undo();
  await carryOn();
  expect(toast.current).toBeUndefined();
  await arrive();
  await carryOn();
  expect(toast.current?.text).toBe("Your order was placed.");
  await vi.waitFor(() => expect(cart.cartList).toHaveLength(0));
  // The page has nothing left to order.
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: LandingView, props: { initialIndex: 2 } }));
});

test("what is taken out of the cart after an order was lost doesn't pass for ordered", async () => {
  await fillCart();
  const screen = await openScreen();
  await marketplace.fault(lost);
  await screen.onCodConfirm();
  await cart.removeCartItem(cart.cartList[0]!);
  await carryOn();
  expect(toast.current).toBeUndefined();
});

test("an order that was made at the second try doesn't pass for the next one", async () => {
  await fillCart();
  const screen = await openScreen();
  await marketplace.fault(lost);
  await screen.onCodConfirm();
  await screen.onCodConfirm();
  expect(await ordersPlaced()).toBe(1);
  await vi.waitFor(() => expect(cart.cartList).toHaveLength(0));
  await fillCart();
  await (await openScreen()).onCodConfirm();
  expect(sheetTitle()).toBeUndefined();
  expect(await ordersPlaced()).toBe(2);
});

test("a request that arrives after the phone has given it up is not sent again", async () => {
  await fillCart();
  const screen = await openScreen();
  let arrive = () => {};
  const undo = wrapTransport((inner) => async (request) => {
    if (!request.url.includes(checkout)) return inner(request);
    arrive = () => void inner(request);
    throw new TransportFailure("timeout", request);
  });
  await screen.onCodConfirm();
  undo();
  arrive();
  await vi.waitFor(async () => expect(await ordersPlaced()).toBe(1));
  await screen.onCodConfirm();
  expect(screen.payment.immediateOrderPlaced).toBe(true);
  expect(await placements()).toHaveLength(1);
});

test.each(["onPay", "onCodConfirm"] as const)("what is refused of a cart stays in it, and the customer reads so before they pay for the rest: %s", async (confirm) => {
  await fillCart();
  await ServiceDataManager.instance.getCategoryServices(15);
  // More than the category takes at once.
  void CartDataManager.instance.updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(15, 101)!, 6);
  cart.updateAllCartScheduleFromServiceId(101, "2024-05-02", aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" }));
  const screen = await openScreen();
  await screen[confirm]();
  expect(screen.payment.jobIds).toHaveLength(1);
  await vi.waitFor(() => expect(sheetTitle()).toBe("Some services could not be ordered"));
  expect((navigator.top!.content as any).props.message).toBe("Still in your cart: Basic Wash.");
  navigator.pop();
  expect(cart.cartList.map(({ serviceId }) => serviceId)).toEqual([101]);
});

test("a cart that can't be read after an order doesn't pass for one with refused services in it", async () => {
  await fillCart();
  const screen = await openScreen();
  let readings = 0;
  const undo = wrapTransport((inner) => async (request) => {
    if (!screen.payment.jobIds.length || !request.url.includes("/carts")) return inner(request);
    readings++;
    throw new TransportFailure("offline", request);
  });
  const reading = vi.spyOn(cart, "getCartFromApi");
  await screen.onCodConfirm();
  await vi.waitFor(() => expect(readings).toBeGreaterThan(0));
  await reading.mock.results.at(-1)!.value;
  undo();
  await new Promise((resolve) => setTimeout(resolve));
  expect(snackBar.current).toBeUndefined();
  reading.mockRestore();
});

test("an order from a cart that the other phone has emptied says so, and leads back to it", async () => {
  await fillCart();
  const screen = await openScreen();
  const page = navigator.top;
  await marketplace.call("DELETE", `/cart/api/v1/carts/${cart.cart!.id}`);
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe("Your cart has changed. Please check it again.");
  expect(navigator.top).not.toBe(page);
});

test("a slot that has passed since the checkout isn't ordered; the customer is back at the cart", async () => {
  await fillCart();
  const screen = await openScreen();
  clock.set("2024-05-02T10:00:00");
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe("Some services are unavailable, Reschedule.");
  expect(navigator.top?.name).toBe("home-page");
  expect(await placements()).toHaveLength(0);
});

test("a slot that has filled up since the checkout is named, and the cart asks for another", async () => {
  await fillCart();
  const screen = await openScreen();
  const slots = [aSlot({ key: "09:00:00-11:00:00", is_valid: 1, is_available: 0 })];
  await marketplace.fault({ path: "/v3/times", body: { code: 200, dates: [{ value: "2024-05-02", slots }] } });
  await marketplace.fault({ path: checkout, body: { orders: [{ code: 422, message: "The time slot is no longer available." }] } });
  await screen.onCodConfirm();
  expect(snackBar.current?.text).toBe("Please choose another time for Deep Clean. The one you chose is fully booked.");
  expect(navigator.top?.name).toBe("home-page");
  expect(cart.isScheduleUnavailable()).toBe(true);
});

test("an order to be paid at once goes on to its payment; without its bill it waits, and stays one to be paid at once", async () => {
  await fillCart();
  const screen = await openScreen();
  const { payment } = screen;
  await marketplace.control("faults", { path: "/bills", fail: "drop" });
  await screen.onPay();
  expect(payment).toMatchObject({ page: { state: "failed" }, beforeOrderPlace: false });
  expect(navigator.top?.name).toBe("OrderPaymentView");

  await payment.page.load();
  expect(payment).toMatchObject({ page: { screenState: ScreenStates.HAS_DATA }, due: 1060, payFirstPaymentPending: true });
  void screen.onPay();
  await vi.waitFor(() => expect(navigator.top?.name).toBe("OnlinePaymentScreen"));
  const { entry, content } = { entry: navigator.top!, content: navigator.top!.content as ReactElement<any> };
  await new OnlinePaymentScreenState(new ViewContext(navigator, entry), content.props).initState();

  // Back again, the bill is read anew: a tap that comes meanwhile counts.
  navigator.pop();
  await vi.waitFor(() => expect(payment.page.state).toBe("reading"), { interval: 1 });
  void screen.onPay();
  await vi.waitFor(() => expect(sheetTitle()).toBe("Have you paid already?"));

  // Whoever denies it while it arrives is told that it's paid.
  await fetch(`${content.props.billClearResponse.payment.link}/pay`);
  navigator.close(navigator.top, "repeat");
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentFirstSuccessView }));
  expect(payment.payFirstPaymentPending).toBe(false);
});

test("credit that is spent while its order is placed pays nothing, and no other way takes its place", async () => {
  await fillCart();
  await marketplace.fault({ path: `/customers/${tanvir.id}/settings`, body: { code: 200, message: "", settings: { credit: 350 } } });
  const screen = await openScreen();
  expect(screen.payment.choice.selectedMethodName).toBe("wallet");
  let paying: Promise<void> | undefined;
  const late = await marketplace.lateAnswer({ path: checkout }, () => void (paying = screen.onPay()));
  await screen.payment.refreshCredit();
  await late.arrived();
  await paying;
  expect(screen.payment).toMatchObject({ due: 1060, choice: { credit: 0 } });
  expect(toast.current?.text).toBe("Your credit has changed. Please check it again.");
  expect(await marketplace.requests("/bills/clear")).toEqual([]);
});

test("an order that their other phone has paid meanwhile is called paid, and no sum is said to be theirs", async () => {
  await fillCart();
  const screen = await openScreen();
  await screen.onCodConfirm();
  const { payment } = dataOf(await screen.payment.repository.billClear({ method: "bkash", jobIds: screen.payment.jobIds }));
  await fetch(`${payment!.link}/pay`);
  void screen.onPay();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentSuccessScreen }));
  expect(navigator.top!.content).not.toHaveProperty("props.amount");
});

test("a link that is opened while a payment begins waits for its next page", async () => {
  await fillCart();
  const screen = await openScreen();
  await screen.onCodConfirm();
  const late = await marketplace.lateAnswer({ path: "/bills/clear" }, () => void screen.onPay());
  const underLink = navigator.whenHeard().then(() => navigator.top?.name);
  await late.arrived();
  expect(await underLink).toBe("OnlinePaymentScreen");
});

test("what another phone cancels of several orders is no part any more of what is paid", async () => {
  await fillCart();
  await ServiceDataManager.instance.getCategoryServices(15);
  void CartDataManager.instance.updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(15, 101)!, 1);
  cart.updateAllCartScheduleFromServiceId(101, "2024-05-02", aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" }));
  const { payment, onCodConfirm } = await openScreen();
  await onCodConfirm();
  const [[cleaning, wash], [code]] = [payment.jobIds, payment.orderCodes];
  const cancel = `/marketplace/v2/customers/${tanvir.id}/jobs/${wash}/cancel`;
  await marketplace.call("POST", `${cancel}?remember_token=${tanvir.rememberToken}&cancel_reason=other`);
  await payment.page.load();
  expect(payment).toMatchObject({ jobIds: [cleaning], orderCode: code, due: 1060, bill: { total: 1060 } });
});

test.each([
  ["has grown meanwhile", [1000], { due: 1000, paid: 500 }, { due: 300, paid: 1500 }],
  ["doesn't say what was paid", [1000], { due: 1000 }, { due: 0 }],
  ["has got more before", [1000], {}, { due: 0, paid: 1350 }],
  ["has got something from another phone, too", [1000], { due: 1500, paid: 0 }, { due: 0, paid: 1500 }],
  ["tells of two payments at once", [350, 650], {}, { due: 0, paid: 1000 }],
])("the customer reads what they have paid, though the bill %s", async (_, amounts, before, bill) => {
  const { payment } = await openScreen({ jobIds: [1] });
  payment.bill = bill;
  const arrived = amounts.map((amount, at): Begun => ({ id: String(at), deed: "payment", begunMs: 0, amount }));
  await tellArrived(payment, { arrived, left: undefined, unknown: [], walletToAsk: undefined, open: [], lost: [] }, before);
  const { message, amount } = (navigator.top!.content as any).props;
  expect(message ?? amount).toEqual(message ? expect.stringContaining("BDT 1,000 ") : 1000);
});

test("an order that support has cancelled meanwhile is never called paid", async () => {
  await fillCart();
  const screen = await openScreen();
  await screen.onCodConfirm();
  const [jobId] = screen.payment.jobIds;
  const cancel = `/marketplace/v2/customers/${tanvir.id}/jobs/${jobId}/cancel`;
  await marketplace.call("POST", `${cancel}?remember_token=${tanvir.rememberToken}&cancel_reason=other`);
  await screen.onPay();
  expect(navigator.top?.name).toBe("OrderPaymentView");
  expect(screen.payment).toMatchObject({ page: { state: "ready" }, due: 0, paymentStatus: undefined });
});

test("a bill that is shown stays when it can't be read anew", async () => {
  await fillCart();
  const screen = await openScreen();
  await screen.onCodConfirm();
  await marketplace.fault({ path: "/bills", fail: "drop" });
  await screen.payment.page.refresh();
  expect(screen.payment).toMatchObject({ page: { screenState: ScreenStates.HAS_DATA }, due: 1060 });
  expect(toast.current).toBeUndefined();
});

test("who comes back while an older bill is still on its way sees the newest", async () => {
  await fillCart();
  const { payment, onCodConfirm } = await openScreen();
  await onCodConfirm();
  const older = await marketplace.lateAnswer({ path: "/bills" }, () => void payment.page.refresh());
  const cleared = dataOf(await payment.repository.billClear({ jobIds: payment.jobIds, method: "bkash", amount: 60 }));
  await fetch(`${cleared.payment!.link}/pay`);
  const newest = payment.page.refresh();
  await older.arrived();
  await newest;
  expect(payment.due).toBe(1000);
});

test("a bill that can't be loaded is a failure, never a paid order", async () => {
  const screen = await openScreen({ jobIds: [4711], from: "from Home" });
  expect(screen.payment.page.screenState).toBe(ScreenStates.ON_ERROR);
});

test("back leads to the cart before the order, and home after it, though its bill is still being read", async () => {
  await fillCart();
  const first = await openScreen();
  await navigator.back();
  expect(navigator.entries).toHaveLength(1);
  const screen = await openScreen();
  await marketplace.lateAnswer({ path: "/bills" }, () => void screen.onCodConfirm());
  await navigator.back();
  expect(navigator.entries.map(({ name }) => name)).toEqual(["home-page"]);
  expect(first.payment.beforeOrderPlace).toBe(true);
});
