import { touched } from "toolkit/follow.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { Dates, Slots } from "../../models/schedule_response.ts";

/** The days offered for a category, and the choice among them. */
export interface CategoryWiseOrderData {
  availableDates: Dates[];
  selectedDate?: Dates;
  selectedSlot?: Slots;
}

/** What an order needs besides its lines. Reach it through `instance` each time: a new order has a new one. */
export class OrderDataManager {
  static instance = new OrderDataManager();

  contactName: string | undefined = undefined;
  contactMobile: string | undefined = undefined;
  /** Those that the cart can be delivered to. */
  deliveryAddresses: Address[] = [];
  selectedAddress: Address | undefined = undefined;
  /** The customer picked it; otherwise the app did. */
  isAddressChosen = false;
  validPromotions: ValidPromotions[] = [];
  selectedPromotion: ValidPromotions | undefined = undefined;
  paymentMethod: string | undefined = "cod";
  /** The customer's note. */
  additionalInfo: string | undefined = undefined;
  readonly categoryWiseOrderDataMap = new Map<number | undefined, CategoryWiseOrderData>();

  categoryWiseOrderData(categoryId: number | undefined): CategoryWiseOrderData {
    const known = this.categoryWiseOrderDataMap.get(categoryId) ?? { availableDates: [] };
    this.categoryWiseOrderDataMap.set(categoryId, known);
    return known;
  }

  clearOrderData(): void {
    OrderDataManager.instance = new OrderDataManager();
    touched(this);
  }
}
