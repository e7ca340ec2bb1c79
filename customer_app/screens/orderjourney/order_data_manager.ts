import { makeAutoObservable, observable } from "mobx";
import { ofSession } from "toolkit/session.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { Dates, Slots } from "../../models/schedule_response.ts";

/** Who takes an order, where, and the note: chosen for services, not for a visit. */
export type OrderChoices = Pick<OrderDataManager, "contactName" | "contactMobile" | "selectedAddress" | "additionalInfo"> &
  Partial<Pick<OrderDataManager, "isContactSuggested" | "suggestedAddressId">>;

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

  // What is shown of the choices. The customer's word on them is `chooseReceiver`, `chooseAddress` or `writeNote`; all else is `show`.
  readonly contactName: string | undefined = undefined;
  readonly contactMobile: string | undefined = undefined;
  /** It is the customer, whom the app knows: nobody else was named. */
  readonly isContactSuggested: boolean = false;
  readonly selectedAddress: Address | undefined = undefined;
  /** The app has filled it in: as long as it is selected, nobody has said where the order goes. */
  readonly suggestedAddressId: number | null | undefined = undefined;
  /** The customer's note. */
  readonly additionalInfo: string | undefined = undefined;

  /** Those that the cart can be delivered to. */
  deliveryAddresses: Address[] = [];
  validPromotions: ValidPromotions[] = [];
  selectedPromotion: ValidPromotions | undefined = undefined;
  paymentMethod: string | undefined = "cod";
  readonly categoryWiseOrderDataMap = new Map<number | undefined, CategoryWiseOrderData>();

  /** They keep what the customer says, as it is shown, for the services that are selected. `before` was shown until then. */
  static orders: () => { say(before: OrderChoices, what?: { isNote: boolean }): Promise<void> };

  constructor() {
    makeAutoObservable(this, { categoryWiseOrderDataMap: false, categoryWiseOrderData: false }, { deep: false });
  }

  categoryWiseOrderData(categoryId: number | undefined): CategoryWiseOrderData {
    return scheduleIn(this.categoryWiseOrderDataMap, categoryId);
  }

  /** Whoever passes by, maybe before their profile is there, has chosen nobody. */
  chooseReceiver(name: string | undefined, mobile: string | undefined): void {
    if ((!name && !mobile) || (name === this.contactName && mobile === this.contactMobile)) return;
    this.say({ contactName: name, contactMobile: mobile, isContactSuggested: false });
  }

  /** Who takes an order at which address is one choice: whoever goes on with the address has said both. */
  chooseAddress(selectedAddress: Address): void {
    this.say({ selectedAddress, suggestedAddressId: undefined, isContactSuggested: false });
  }

  writeNote(additionalInfo: string): void {
    this.say({ additionalInfo }, { isNote: true });
  }

  private say(now: Partial<OrderChoices>, what?: { isNote: boolean }): void {
    const before = this.choices;
    this.show({ ...before, ...now });
    void OrderDataManager.orders().say(before, what);
  }

  get choices(): OrderChoices {
    const { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo } = this;
    return { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo };
  }

  /** Nothing of what was shown before stays, also where the choices have nothing. */
  show({ contactName, contactMobile, isContactSuggested = false, selectedAddress, suggestedAddressId, additionalInfo }: OrderChoices): void {
    Object.assign(this, { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo });
  }

  /** Forgets a visit. What belongs to the cart stays as long as there is one. */
  clearOrderData({ hasCart = true } = {}): void {
    ofSession(CurrentOrder).box.set(Object.assign(new OrderDataManager(), hasCart && this.choices));
  }
}

class CurrentOrder {
  readonly box = observable.box(new OrderDataManager(), { deep: false });
}
