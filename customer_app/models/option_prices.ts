import { int, type Codec, JsonError, list, looseInt, looseReal, maybe, type Model, model, optional, or, text } from "toolkit/model.ts";
import { PriceModel } from "../screens/orderjourney/datamodel/price_model.ts";

/** A discount without a readable value would sell at the wrong price, so it spoils the reply. */
const discountValue: Codec<number> = {
  read(value) {
    if (value === undefined || value === null) return 0;
    const number = Number(String(value).trim() || "none");
    if (Number.isNaN(number)) throw new JsonError("expected a number");
    return number;
  },
  write: (value) => value,
};

export const Discount = model({
  value: discountValue,
  /** 1: the value is a percentage; otherwise an amount per unit. */
  is_percentage: optional(looseInt),
  /** The most that a percentage takes off. */
  cap: optional(looseReal),
});
export type Discount = Model<typeof Discount>;

/** From the `min`th to the `max`th unit, each costs this. */
export const UpsellPrice = model({
  min: optional(looseInt),
  max: optional(looseInt),
  price: or(looseReal, 0),
});
export type UpsellPrice = Model<typeof UpsellPrice>;

/** The price of one combination of answers. */
export const OptionPrices = model({
  /** For each question, the place of the chosen answer. */
  option: maybe(list(int)),
  price: or(looseReal, 0),
  upsell_price: maybe(list(UpsellPrice)),
  priceModel: maybe(PriceModel),
});
export type OptionPrices = Model<typeof OptionPrices>;

/** The add-on service that is offered with a service. */
export const Addon = model({
  title: optional(text),
  description: optional(text),
  icon: optional(text),
  category_id: optional(looseInt),
  service_id: optional(looseInt),
});
export type Addon = Model<typeof Addon>;
