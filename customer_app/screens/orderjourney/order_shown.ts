import { CartDataManager } from "./cart_data_manager.ts";
import { PriceDataManager } from "./price_data_manger.ts";

/** What the customer sees as ordered, and for how much. */
export function orderShown(): string {
  const lines = CartDataManager.instance.getSelectedCartList();
  return JSON.stringify([
    lines.map(({ serviceId, option, quantity, scheduleDate, slot }) => [serviceId, option, quantity, scheduleDate, slot?.key]),
    PriceDataManager.instance.availableTotals.grandTotal,
  ]);
}

/** Tells the customer that the order is no longer the one that was shown. Nothing when it is. */
export function changeSince(shown: string): string | undefined {
  if (orderShown() === shown) return undefined;
  return CartDataManager.instance.isScheduleUnavailable()
    ? "Some services are unavailable, Reschedule."
    : "Your cart has changed. Please check it again.";
}
