import { groupBy } from "toolkit/group_by.ts";
import type { CustomBillsData } from "../../widgets/bills_data.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { isOptionsService } from "../orderjourney/price_calculation.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";

/** The bill of what is selected in the cart. */
export function checkoutBill(codCharge = 0): CustomBillsData {
  const cart = CartDataManager.instance;
  const { discountedTotal, originalTotal, grandTotal, originalGrandTotal, hasOpenPrice } = PriceDataManager.instance.availableTotals;
  const promoted = cart.promotion?.amount ?? 0;
  const lines = groupBy(cart.getSelectedCartList(), (line) => line.serviceId);
  return {
    serviceData: ServiceDataManager.instance.allSelectedServices.flatMap((service) => {
      const cartItems = lines.get(service.id) ?? [];
      const last = cartItems.at(-1);
      if (!last) return [];
      return {
        id: service.id,
        name: service.name ?? "",
        type: isOptionsService(service) ? "Option" : "Fixed",
        quantity: last.quantity,
        price: last.priceModel?.discountPrices?.originalPrice ?? 0,
        cartItems,
        isInspected: service.is_inspection_service === 1,
      };
    }),
    subTotal: originalTotal,
    deliveryCharge: originalGrandTotal - originalTotal,
    totalDiscount: originalTotal - discountedTotal + promoted,
    total: grandTotal + codCharge,
    hasOpenPrice,
  };
}
