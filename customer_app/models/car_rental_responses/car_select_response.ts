import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One car offered for a trip, with its price. */
export const Cars = model({
  name: optional(text),
  image: optional(text),
  number_of_seats: optional(text),
  info: optional(text),
  discounted_price: optional(looseReal),
  original_price: optional(looseReal),
  discount: optional(looseReal),
  /** The discount in taka. */
  calculated_discount_amount: optional(looseReal),
  quantity: optional(int),
  is_surcharge_applied: optional(int),
  is_vat_applicable: optional(int),
  vat_percentage: optional(looseReal),
  surcharge_percentage: optional(looseReal),
  /** In taka; the prices have it in them. */
  surcharge_amount: optional(looseReal),
  unit_price: optional(looseReal),
  zelvo_contribution: optional(looseReal),
  partner_contribution: optional(looseReal),
  is_discount_percentage: optional(int),
});
export type Cars = Model<typeof Cars>;

/** Codes from 700 on say that another route fits the trip, or none. */
export const CarSelectResponse = model({ code: optional(int), message: optional(text), cars: maybe(list(Cars)) });
export type CarSelectResponse = Model<typeof CarSelectResponse>;
