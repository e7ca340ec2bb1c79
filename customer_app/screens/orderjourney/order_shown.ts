import { CartDataManager } from "./cart_data_manager.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { PriceDataManager } from "./price_data_manger.ts";

interface OrderShown {
  lines: string;
  addressId: number | null | undefined;
  /** Before the promotion, which is worked out anew whenever the lines change. */
  price: number;
}

export const cartChanged = "Your cart has changed. Please check it again.";

/** What the customer sees as ordered: what, when, where and for how much. */
export function orderShown(): OrderShown {
  const lines = CartDataManager.instance.getSelectedCartList();
  const { discountedTotal, originalTotal, originalGrandTotal } = PriceDataManager.instance.availableTotals;
  return {
    lines: JSON.stringify(
      lines.map(({ serviceId, option, quantity, scheduleDate, slot }) => [serviceId, option, quantity, scheduleDate, slot?.key]),
    ),
    addressId: OrderDataManager.instance.selectedAddress?.id,
    price: discountedTotal + (originalGrandTotal - originalTotal),
  };
}

/** Tells the customer that the order is no longer the one that was shown. Nothing when it is, or costs less now. */
export function changeSince(shown: OrderShown): string | undefined {
  const now = orderShown();
  const isSamePlace = !shown.addressId || now.addressId === shown.addressId;
  if (now.lines === shown.lines && isSamePlace && now.price <= shown.price) return undefined;
  return CartDataManager.instance.isScheduleUnavailable() ? "Some services are unavailable, Reschedule." : cartChanged;
}
