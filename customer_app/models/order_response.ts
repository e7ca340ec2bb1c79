import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One order of the customer's lists. */
export const Orders = model({
  job_id: optional(int),
  category_name: optional(text),
  category_thumb: optional(text),
  /** The status in words, for its chip. */
  readable_status: optional(text),
  discounted_price: looseReal,
});
export type Orders = Model<typeof Orders>;

export const OrderResponse = model({ code: optional(int), message: optional(text), orders: maybe(list(Orders)) });
export type OrderResponse = Model<typeof OrderResponse>;
