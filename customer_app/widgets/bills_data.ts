import type { CartInfo } from "../screens/orderjourney/datamodel/model_classes_for_oder.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../screens/orderjourney/order_data_manager.ts";
import { isOptionsService } from "../screens/orderjourney/price_calculation.ts";
import { PriceDataManager } from "../screens/orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../screens/orderjourney/service_data_manager.ts";

/** Where a bill is shown: decides its layout. */
export const FromWhere = {
  NEW_CHECKOUT: "NEW_CHECKOUT",
  BEFORE_ORDER_PLACE: "BEFORE_ORDER_PLACE",
} as const;
export type FromWhere = (typeof FromWhere)[keyof typeof FromWhere];

/** One service of a bill. */
export interface CustomServiceData {
  id: number | undefined;
  name: string;
  type: "Fixed" | "Option";
  quantity: number;
  price: number;
  /** For a service priced by answers: one for each combination ordered. */
  cartItems: CartInfo[];
}

/** The figures of a bill, wherever they come from. */
export interface CustomBillsData {
  serviceData: CustomServiceData[];
  /** Before discounts. */
  subTotal: number;
  deliveryCharge: number;
  /** All discounts together. */
  totalDiscount: number;
  total: number;
}

/** The bill of what is selected in the cart. */
export function checkoutBill(codCharge = 0): CustomBillsData {
  const cart = CartDataManager.instance;
  const { discountedTotal, originalTotal, grandTotal, originalGrandTotal } = PriceDataManager.instance.availableTotals;
  const promotion = OrderDataManager.instance.selectedPromotion;
  const promoted = promotion && cart.isCategorySelected(promotion.category_id) ? (promotion.amount ?? 0) : 0;
  return {
    serviceData: ServiceDataManager.instance.allSelectedServices.flatMap((service) => {
      const cartItems = cart.getSelectedCartListFromServiceId(service.id);
      const last = cartItems.at(-1);
      if (!last) return [];
      return {
        id: service.id,
        name: service.name ?? "",
        type: isOptionsService(service) ? "Option" : "Fixed",
        quantity: last.quantity,
        price: last.priceModel?.discountPrices?.originalPrice ?? 0,
        cartItems,
      };
    }),
    subTotal: originalTotal,
    deliveryCharge: originalGrandTotal - originalTotal,
    totalDiscount: originalTotal - discountedTotal + promoted,
    total: grandTotal + codCharge,
  };
}
