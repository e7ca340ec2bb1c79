import { makeAutoObservable, observable } from "mobx";
import { ofSession } from "toolkit/session.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { Dates, Slots } from "../../models/schedule_response.ts";

/** Who takes an order, and where: chosen for the cart, not for a visit. */
export type OrderChoices = Pick<
  OrderDataManager,
  "contactName" | "contactMobile" | "isContactSuggested" | "selectedAddress" | "additionalInfo"
>;

/** The days offered for a category, and the choice among them. */
export interface CategoryWiseOrderData {
  availableDates: Dates[];
  selectedDate?: Dates;
  selectedSlot?: Slots;
}

/** Those of one category, which are empty before anybody has read its days. Observable. */
export function scheduleIn(schedules: Map<number | undefined, CategoryWiseOrderData>, categoryId: number | undefined): CategoryWiseOrderData {
  const none: CategoryWiseOrderData = { availableDates: [], selectedDate: undefined, selectedSlot: undefined };
  const known = schedules.get(categoryId) ?? observable(none, {}, { deep: false });
  schedules.set(categoryId, known);
  return known;
}

/**
 * What an order needs besides its lines. Reach it through `instance` each time: a new order has a new one. Screens
 * hear of every field that is set anew, also of a category's days and of the choice among them.
 */
export class OrderDataManager {
  static get instance(): OrderDataManager {
    return ofSession(CurrentOrder).box.get();
  }

  contactName: string | undefined = undefined;
  contactMobile: string | undefined = undefined;
  /** Nobody has said who takes the order: the app has named the customer. */
  isContactSuggested = false;
  /** Those that the cart can be delivered to. */
  deliveryAddresses: Address[] = [];
  selectedAddress: Address | undefined = undefined;
  validPromotions: ValidPromotions[] = [];
  selectedPromotion: ValidPromotions | undefined = undefined;
  paymentMethod: string | undefined = "cod";
  /** The customer's note. */
  additionalInfo: string | undefined = undefined;
  readonly categoryWiseOrderDataMap = new Map<number | undefined, CategoryWiseOrderData>();

  constructor() {
    makeAutoObservable(this, { categoryWiseOrderDataMap: false, categoryWiseOrderData: false }, { deep: false });
  }

  categoryWiseOrderData(categoryId: number | undefined): CategoryWiseOrderData {
    return scheduleIn(this.categoryWiseOrderDataMap, categoryId);
  }

  /** Whoever passes by before their profile is there has chosen nobody. */
  chooseReceiver(name: string | undefined, mobile: string | undefined): void {
    if (!name && !mobile) return;
    [this.contactName, this.contactMobile, this.isContactSuggested] = [name, mobile, false];
  }

  get ofCart(): OrderChoices {
    const { contactName, contactMobile, isContactSuggested, selectedAddress, additionalInfo } = this;
    return { contactName, contactMobile, isContactSuggested, selectedAddress, additionalInfo };
  }

  /** Nothing of the order before stays, also where this one has nothing. */
  set ofCart({ contactName, contactMobile, isContactSuggested, selectedAddress, additionalInfo }: OrderChoices) {
    Object.assign(this, { contactName, contactMobile, isContactSuggested, selectedAddress, additionalInfo });
  }

  /** Forgets a visit. What belongs to the cart stays as long as there is one. */
  clearOrderData({ hasCart = true } = {}): void {
    ofSession(CurrentOrder).box.set(Object.assign(new OrderDataManager(), hasCart && this.ofCart));
  }
}

class CurrentOrder {
  readonly box = observable.box(new OrderDataManager(), { deep: false });
}
