/*
 * Reads the reply that lists the orders with money due. The amount may come as a number or as
 * text, while ids, when given, must be real integers.
 */
import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** An order with money to pay. */
export const DueOrders = model({
  id: optional(int),
  order_id: optional(int),
  job_id: optional(int),
  due: optional(looseReal),
  text: optional(text),
});
export type DueOrders = Model<typeof DueOrders>;

export const PaymentDueResponse = model({
  code: optional(int),
  message: optional(text),
  due_orders: maybe(list(DueOrders)),
});
export type PaymentDueResponse = Model<typeof PaymentDueResponse>;
