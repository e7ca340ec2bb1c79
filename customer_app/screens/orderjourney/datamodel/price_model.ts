import { bool, looseInt, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One discount, worked out for a quantity. */
export const DiscountPrices = model({
  hasDiscount: optional(bool),
  isDiscountPercent: optional(looseInt),
  /** What is left to pay. */
  discountedPrice: optional(looseReal),
  originalPrice: optional(looseReal),
  /** The amount taken off. */
  discount: optional(looseReal),
  unitPriceFromDiscount: optional(looseReal),
});
export type DiscountPrices = Model<typeof DiscountPrices>;

/** The price state that screens and cart lines show: of a service, one answer or one line. */
export const PriceModel = model({
  startPrice: optional(looseReal),
  /** The price shown is the lowest one possible. */
  hasMinPrice: optional(bool),
  /** More than one must be ordered at once. */
  minQty: optional(bool),
  cartQty: optional(looseInt),
  unitPriceWithMinQty: optional(looseReal),
  /** One unit more has another price. */
  hasUpSell: optional(bool),
  canAdd: optional(bool),
  currentUnitPrice: optional(looseReal),
  upSellPrice: optional(looseReal),
  unit: optional(text),
  discountPricesWithMinQty: maybe(DiscountPrices),
  discountPrices: maybe(DiscountPrices),
});
export type PriceModel = Model<typeof PriceModel>;
