import { looseReal, maybe, type Model, model, optional } from "toolkit/model.ts";
import { Discount } from "./discount.ts";

/** What an item costs. */
export const Variables = model({
  price: optional(looseReal),
  discounted_price: optional(looseReal),
  discount: maybe(Discount),
});
export type Variables = Model<typeof Variables>;
