import { any, int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Job = model({ id: optional(int) });
export type Job = Model<typeof Job>;

export const Order = model({ id: optional(int), code: optional(text), job: maybe(Job) });
export type Order = Model<typeof Order>;

/** What became of one of the orders that a cart is split into. */
export const Orders = model({
  /** 200: placed. */
  code: optional(int),
  message: optional(text),
  job_id: optional(int),
  order_code: optional(text),
  payment: optional(any),
  order: maybe(Order),
});
export type Orders = Model<typeof Orders>;

export const PlaceOrderResponse = model({
  /** Only when nothing was ordered. */
  code: optional(int),
  cart_id: optional(text),
  orders: maybe(list(Orders)),
});
export type PlaceOrderResponse = Model<typeof PlaceOrderResponse>;
