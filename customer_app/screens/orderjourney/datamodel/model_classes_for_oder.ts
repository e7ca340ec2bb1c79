import { realText } from "toolkit/model.ts";
import type { CartItem } from "../../../models/cart/cart.ts";
import type { Slots } from "../../../models/schedule_response.ts";
import { PriceModel } from "./price_model.ts";

export { DiscountPrices, PriceModel } from "./price_model.ts";
export { ServiceDataForPriceModel } from "./service_data_for_price_model.ts";

/** How a line entered the journey. While one line is `orderNow`, only such lines count. */
export const OrderJourneyType = { addToCart: "OrderJourneyType.addToCart", orderNow: "OrderJourneyType.orderNow" } as const;
export type OrderJourneyType = (typeof OrderJourneyType)[keyof typeof OrderJourneyType];

/**
 * One line of the cart on the phone. Screens hold the very object: draw it with `follow(line)`, and say
 * `touched(line)` after changing it by hand.
 */
export class CartInfo {
  /** The line's id in the cart service, once it has one. */
  cartItemId: string | undefined = undefined;
  categoryId: number | undefined = undefined;
  serviceId: number | undefined = undefined;
  categoryName: string | undefined = undefined;
  serviceName: string | undefined = undefined;
  quantity = 0;
  /** For each question of the service, the place of the chosen answer. Empty at a fixed price. */
  option: number[] = [];
  answers: string[] = [];
  priceModel: PriceModel | undefined = undefined;
  /** Chosen for the next order, and part of the totals. */
  isSelected = true;
  /** "yyyy-MM-dd" */
  scheduleDate: string | undefined = undefined;
  slot: Slots | undefined = undefined;
  salesChannel: string | undefined = undefined;
  /** The slot still lies ahead. */
  isScheduleAvailable = true;
  /** The marketplace still has the service, with these answers. */
  isOffered = true;
  orderJourneyType: OrderJourneyType = OrderJourneyType.addToCart;

  constructor(known: Partial<CartInfo> = {}) {
    Object.assign(this, known);
  }

  /** What the cart service is to keep of this line. */
  toCartItem(): CartItem {
    const price = this.priceModel?.currentUnitPrice;
    return {
      id: this.cartItemId,
      serviceId: this.serviceId,
      categoryId: this.categoryId,
      partnerId: 0,
      quantity: this.quantity,
      price: price === undefined ? undefined : realText(price),
      scheduleDate: this.scheduleDate,
      slotKey: this.slot?.key ?? undefined,
      salesChannel: this.salesChannel ?? "App",
      options: [...this.option],
      isSelected: this.isSelected,
    };
  }

  toJson(): Record<string, unknown> {
    const { option, answers, quantity, serviceId, salesChannel, priceModel } = this;
    return { option, answers, quantity, serviceId, salesChannel, ...(priceModel && { priceModel: PriceModel.toJson(priceModel) }) };
  }
}

export const isOrderNow = (line: CartInfo): boolean => line.orderJourneyType === OrderJourneyType.orderNow;

/** The lines of one category. */
export interface CategoryCartInfo {
  categoryId: number | undefined;
  categoryName: string | undefined;
  /** Every slot of the category still lies ahead. */
  isAllAvailable: boolean;
  items: CartInfo[];
}

/** Sums over cart lines. Never changed once made: a new one takes its place. */
export interface TotalPriceData {
  discountedTotal: number;
  originalTotal: number;
  itemCount: number;
  /** With delivery, less the promotion. */
  grandTotal: number;
  originalGrandTotal: number;
  /** Something among it gets its price after an inspection. */
  hasOpenPrice: boolean;
  isEmiAvailable: boolean;
  isBelowMinOrderAmount: boolean;
  isAboveMaxOrderAmount: boolean;
}

export function noTotals(): TotalPriceData {
  return {
    discountedTotal: 0,
    originalTotal: 0,
    itemCount: 0,
    grandTotal: 0,
    originalGrandTotal: 0,
    hasOpenPrice: false,
    isEmiAvailable: false,
    isBelowMinOrderAmount: false,
    isAboveMaxOrderAmount: false,
  };
}

/** Finds a service in its category, by its place first. */
export interface ServiceIdentity {
  serviceId: number | undefined;
  position: number | undefined;
}

export interface CategoryOrderAmountLimitsResult {
  isBelowMinOrderAmount: boolean;
  isAboveMaxOrderAmount: boolean;
  minOrderAmount: number | undefined;
  maxOrderAmount: number | undefined;
  categoryName: string | undefined;
}

/** The price of a unit, and of one more. */
export interface ItemPriceWithUpSellModel {
  currentUnitPrice: number;
  upSellUnitPrice: number;
  isUpSellApplicable: boolean;
}

/** How an operation on the cart went, and the text for the customer. */
export interface CartResult {
  success: boolean;
  message: string;
}
