import { CartDataManager } from "./cart_data_manager.ts";
import { cartChanged } from "./cart_on_phone.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { PriceDataManager } from "./price_data_manger.ts";

interface OrderShown {
  services: { id: string; name: string | undefined }[];
  address: string | undefined;
  receiver: string | undefined;
  note: string;
  /** Before the promotion, which is worked out anew whenever the lines change. */
  price: number;
  /** What the customer is to pay. */
  total: number;
}

/** What the customer sees as ordered: what, when, where and for how much. */
export function orderShown(): OrderShown {
  const lines = CartDataManager.instance.getSelectedCartList().filter((line) => line.isOffered);
  const { selectedAddress, contactName, contactMobile, additionalInfo } = OrderDataManager.instance;
  const { discountedTotal, originalTotal, originalGrandTotal, grandTotal } = PriceDataManager.instance.availableTotals;
  return {
    services: lines.map(({ serviceId, serviceName, option, quantity, scheduleDate, slot }) => {
      return { id: JSON.stringify([serviceId, option, quantity, scheduleDate, slot?.key]), name: serviceName };
    }),
    address: selectedAddress && `${selectedAddress.id} ${selectedAddress.address}`,
    receiver: contactName && `${contactName} ${contactMobile}`,
    note: additionalInfo ?? "",
    price: discountedTotal + (originalGrandTotal - originalTotal),
    total: grandTotal,
  };
}

const idsOf = ({ services }: OrderShown) => String(services.map(({ id }) => id));

/** Tells the customer that it is no longer the order that was shown, but for its price. Nothing when it is. */
export function changeSince(shown: OrderShown): string | undefined {
  const now = orderShown();
  const isSame = (part: "address" | "receiver") => !shown[part] || now[part] === shown[part];
  if (isSame("address") && isSame("receiver") && now.note === shown.note && idsOf(now) === idsOf(shown)) return undefined;
  const cart = CartDataManager.instance;
  if (cart.isScheduleUnavailable()) return "Some services are unavailable, Reschedule.";
  const withdrawn = cart.cartList.find(({ isOffered, serviceName }) => !isOffered && shown.services.some(({ name }) => name === serviceName));
  return withdrawn ? `${withdrawn.serviceName} is no longer available. Please check your cart again.` : cartChanged;
}

/** What the order costs instead of what was shown. A promotion that takes off more than it did needs no words. */
export function newPriceSince(shown: OrderShown): number | undefined {
  const { price, total } = orderShown();
  return total > shown.total || (total < shown.total && price !== shown.price) ? total : undefined;
}
