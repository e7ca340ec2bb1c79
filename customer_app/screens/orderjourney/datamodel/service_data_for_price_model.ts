import { int, list, looseInt, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { Addon, Discount, OptionPrices, UpsellPrice } from "../../../models/option_prices.ts";
import { PriceModel } from "./price_model.ts";

/** What pricing needs to know of a service. */
export const ServiceDataForPriceModel = model({
  id: optional(int),
  category_id: optional(int),
  unit: optional(text),
  name: optional(text),
  /** "options" in any case: priced by answers. Anything else: by `fixed_price`. */
  variable_type: optional(text),
  min_quantity: optional(looseInt),
  is_inspection_service: optional(looseInt),
  is_add_on: optional(looseInt),
  option_prices: maybe(list(OptionPrices)),
  discount: maybe(Discount),
  priceModel: maybe(PriceModel),
  addon: maybe(Addon),
  type: optional(text),
  fixed_price: optional(looseReal),
  fixed_upsell_price: maybe(list(UpsellPrice)),
  start_price: optional(looseReal),
});
export type ServiceDataForPriceModel = Model<typeof ServiceDataForPriceModel>;
