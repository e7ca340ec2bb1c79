import { any, int, list, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Job = model({ id: ["id", orNull(int)] });
export type Job = Model<typeof Job>;

export const Order = model({ id: ["id", orNull(int)], code: ["code", orNull(text)], job: ["job", maybe(Job)] });
export type Order = Model<typeof Order>;

/** What became of one of the orders that a cart is split into. */
export const Orders = model({
  /** 200: placed. */
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  job_id: ["job_id", orNull(int)],
  order_code: ["order_code", orNull(text)],
  payment: ["payment", orNull(any)],
  order: ["order", maybe(Order)],
});
export type Orders = Model<typeof Orders>;

export const PlaceOrderResponse = model({ cart_id: ["cart_id", orNull(text)], orders: ["orders", maybe(list(Orders))] });
export type PlaceOrderResponse = Model<typeof PlaceOrderResponse>;
