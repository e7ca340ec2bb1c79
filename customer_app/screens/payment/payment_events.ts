/*
 * Turns what happens around a payment into events for `EventsTracker`. The functions for an order
 * in the making read the shared cart, order, price and service managers at the moment of the call,
 * so they must run before those are emptied or changed. The functions for placed orders work from
 * the payment or bill handed to them. Nothing is kept here between calls.
 */
import { realText } from "toolkit/model.ts";
import type { Bill } from "../../models/bills_response.ts";
import type { Service } from "../../models/service_list_response.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import type { CartInfo } from "../orderjourney/datamodel/model_classes_for_oder.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import type { Confirmed, OrderPayment } from "./order_payment.ts";

/**
 * Two answers a and b give "[a, b]", and an empty list gives "[]".
 */
const listText = (items: readonly unknown[]) => `[${items.join(", ")}]`;

/** The payment screen was opened. */
export function logPaymentLanding(): void {
  const services = ServiceDataManager.instance.allSelectedServices;
  // One text for each service. Questions answered with a and b, and with c, give "[a, b], [c]"; a
  // service without questions gives "null", and a question without answers "[]".
  const answers = services.map(({ questions }) => questions?.map((question) => listText(question.answers ?? [])).join(", ") ?? "null");
  EventsTracker.logForPlaceOrderFB({
    event_name: `${services.map(({ name }) => name).join(", ")} - ${answers.join(", ")}`,
    value: PriceDataManager.instance.selectedTotals.discountedTotal,
  });
}

/**
 * Ids, prices and quantities are all sent as text. A line without a service has an empty id, and
 * one without a price counts as 0.
 */
const contentsOf = (lines: readonly CartInfo[]) =>
  lines.map(({ serviceId, priceModel, quantity }) => ({
    id: String(serviceId ?? ""),
    item_price: realText(priceModel?.discountPrices?.discountedPrice ?? 0),
    quantity: String(quantity),
  }));

/** What the customer changed on the way: 0 or 1 each. */
export interface Changes {
  /**
   * The names go into the event as they are, by spreading, so renaming a field here renames it in
   * what is sent.
   */
  change_address: 0 | 1;
  change_schedule: 0 | 1;
  change_sp: 0 | 1;
}

/** To be called while the cart still holds what was ordered. */
export function logPlacement(secondsOnScreen: number, changes: Changes): void {
  const cart = CartDataManager.instance;
  // One event for each category, with the total of that category's lines alone.
  for (const { items } of cart.selectedCartItemsGroupedByCatIdList) {
    EventsTracker.setLogForUserPlaceOrder({
      contents: contentsOf(items),
      item_count: items.length,
      value: PriceDataManager.instance.getTotalPriceData(items).grandTotal,
    });
  }
  const { selectedServices } = cart;
  const locationId = OrderDataManager.instance.selectedAddress?.id;
  // One event for each service, with only the cart lines that belong to it.
  for (const service of selectedServices) {
    EventsTracker.setLogForPlaceOrder({
      ...serviceEvent(service),
      medium: "OrderJourney",
      location_id: locationId,
      cart_items: contentsOf(cart.getCartListFromServiceId(service.id)),
      time_spent: secondsOnScreen,
    });
  }
  // A loop of its own, so that all placement events are sent before the first one for leaving the
  // checkout.
  for (const service of selectedServices) {
    // Without an address the location is 0 here, while the placement event above passes undefined
    // on.
    EventsTracker.setLogForLeaveCheckout({ ...serviceEvent(service), location_id: locationId ?? 0, ...changes });
  }
}

/**
 * The part that both events for a service share. The amount covers the whole cart, so two services
 * in one order both carry the full total; the quantity counts the service's cart lines, not the
 * pieces in them.
 */
function serviceEvent({ id, category_id, category_name }: Service) {
  const { selectedAddress, categoryWiseOrderDataMap } = OrderDataManager.instance;
  return {
    source: "OrderPaymentViewState",
    secondary_category_id: category_id,
    secondary_category_name: category_name,
    cart_amount: PriceDataManager.instance.availableTotals.discountedTotal,
    cart_quantity: CartDataManager.instance.getCartListFromServiceId(id).length,
    address_name: selectedAddress?.name ?? "",
    location_name: selectedAddress?.address ?? "Address",
    schedule_time: categoryWiseOrderDataMap.get(category_id)?.selectedSlot?.value,
  };
}

/** The bill of placed orders is known. */
export function logBill({ bill: { due, category_name }, orderIds, categoryIds }: OrderPayment): void {
  // Each order is paired with each category: two orders and three categories give six events, all
  // with the full amount due. If either list is empty, nothing is sent.
  for (const order_id of orderIds) {
    for (const secondary_category_id of categoryIds) {
      const order = { order_id, secondary_category_id, secondary_category_name: category_name, order_amount: due };
      EventsTracker.setLogForOrderPlaceSuccessful(order);
    }
  }
}

/** The customer pays placed orders. */
export function logPaymentStart({ orderCodes, categoryIds, secondsOpen }: OrderPayment, { method, bill }: Confirmed): void {
  // Pairs codes and categories in the same way, but takes the amounts from the confirmed bill, so
  // a bill loaded since then doesn't change them.
  for (const order_id of orderCodes) {
    for (const secondary_category_id of categoryIds) {
      EventsTracker.setLogForInitiatePayment({
        secondary_category_id,
        secondary_category_name: bill.category_name,
        order_id,
        order_amount: bill.due,
        cart_amount: bill.due,
        payment_method: method.method_name,
        time_spent: secondsOpen,
      });
    }
  }
}

/** How a payment ended. The value is the credit used for it. */
export function logPaymentResultEvent({ bill, creditAmountUsed }: OrderPayment, success: 0 | 1): void {
  for (const { contents } of EventsTracker.getContentFromBillList(bill)) {
    // Credit that is zero or missing is sent as 0.01. With several contents, each event carries
    // the whole credit and not a share of it.
    EventsTracker.setLogForPayNow({ contents, success, value: creditAmountUsed || 0.01 });
  }
}

/** A page that says how a payment ended was opened. */
export function logPaymentResultView(bill: Bill | undefined, success: 0 | 1): void {
  // Unlike the event for the result itself, each content is sent with its own amount.
  for (const { contents, amount } of EventsTracker.getContentFromBillList(bill)) {
    EventsTracker.setLogForPayNow({ contents, success, value: amount });
  }
}
