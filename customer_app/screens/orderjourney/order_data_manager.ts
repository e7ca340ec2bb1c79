import { makeAutoObservable, observable, reaction } from "mobx";
import { ofSession } from "toolkit/session.ts";
import type { Address } from "../../models/address_list_response.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";
import type { Dates, Slots } from "../../models/schedule_response.ts";

/** Who takes an order, where, and the note: chosen for services, not for a visit. */
export type OrderChoices = Pick<
  OrderDataManager,
  "contactName" | "contactMobile" | "isContactSuggested" | "selectedAddress" | "additionalInfo"
> &
  Partial<Pick<OrderDataManager, "suggestedAddressId">>;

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
  /** The app has filled it in: as long as it is selected, nobody has said where the order goes. */
  suggestedAddressId: number | null | undefined = undefined;
  validPromotions: ValidPromotions[] = [];
  selectedPromotion: ValidPromotions | undefined = undefined;
  paymentMethod: string | undefined = "cod";
  /** The customer's note. */
  additionalInfo: string | undefined = undefined;
  readonly categoryWiseOrderDataMap = new Map<number | undefined, CategoryWiseOrderData>();

  /** Hears at once what a screen changes about the choices, for the app may be closed at any moment. */
  static onChange = (_before: OrderChoices): void => {};
  /** The choices as they were last shown or heard of. */
  private known: OrderChoices;

  constructor() {
    const unobserved = { known: false, categoryWiseOrderDataMap: false, categoryWiseOrderData: false } as const;
    makeAutoObservable<this, "known">(this, unobserved, { deep: false });
    this.known = this.ofCart;
    reaction(() => this.ofCart, () => this.tell());
  }

  private tell(): void {
    const { known, ofCart } = this;
    this.known = ofCart;
    if (known !== ofCart && this === OrderDataManager.instance) OrderDataManager.onChange(known);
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
    const { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo } = this;
    return { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo };
  }

  /** Nothing of the order before stays, also where this one has nothing. */
  set ofCart({ contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo }: OrderChoices) {
    Object.assign(this, { contactName, contactMobile, isContactSuggested, selectedAddress, suggestedAddressId, additionalInfo });
  }

  /** Shows what was said before: nobody says it now. As one action, so that nobody hears of it either. */
  show(choices: OrderChoices): void {
    this.tell();
    this.ofCart = choices;
    this.known = this.ofCart;
  }

  /** Forgets a visit. What belongs to the cart stays as long as there is one. */
  clearOrderData({ hasCart = true } = {}): void {
    const next = new OrderDataManager();
    if (hasCart) next.show(this.ofCart);
    ofSession(CurrentOrder).box.set(next);
  }
}

class CurrentOrder {
  readonly box = observable.box(new OrderDataManager(), { deep: false });
}
