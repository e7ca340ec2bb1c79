import { int, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** What is kept for the customer's payments. */
const Payments = model({ is_bkash_saved: optional(int) });

export const Settings = model({
  /** The marketplace credit left, in taka. */
  credit: optional(looseReal),
  rating: optional(looseReal),
  payments: maybe(Payments),
  pending_order: optional(int),
  has_rated_customer_app: optional(int),
});
export type Settings = Model<typeof Settings>;

export const ZelvoCreditResponse = model({ code: optional(int), message: optional(text), settings: maybe(Settings) });
export type ZelvoCreditResponse = Model<typeof ZelvoCreditResponse>;
