import { realText } from "toolkit/model.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";

/** One report for each category of the cart. */
export function logBeginCheckout(): void {
  const cart = CartDataManager.instance;
  const prices = PriceDataManager.instance;
  const address = OrderDataManager.instance.selectedAddress;
  for (const { categoryId, categoryName, items } of cart.cartItemsGroupedByCatIdList) {
    EventsTracker.setLogForCheckoutLanding({
      source: "CheckoutViewState",
      secondary_category_id: categoryId,
      secondary_category_name: categoryName,
      cart_amount: prices.getCategoryWiseTotalPrice(categoryId),
      cart_quantity: items.length,
      address_name: address?.name ?? "",
      schedule_time: items[0]?.slot?.value,
      location_id: address?.id ?? 0,
      location_name: address?.address ?? "Address",
    });
    EventsTracker.setLogForUserLandsOnCheckout({
      contents: items.map(({ serviceId, serviceName, quantity, priceModel }) => ({
        id: String(serviceId ?? ""),
        name: serviceName ?? "",
        item_price: realText(priceModel?.discountPrices?.discountedPrice ?? 0),
        quantity: String(quantity),
      })),
      item_count: cart.cartList.length,
      value: prices.selectedTotals.discountedTotal,
    });
  }
}

export function logScrolledToBottom(): void {
  EventsTracker.setLogForScrollToBottom({ medium: "Regular Service Order Journey", source: "checkout" });
}
