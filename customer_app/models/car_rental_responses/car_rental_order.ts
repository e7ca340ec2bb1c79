import { int, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** The order of a car, as it is sent. What isn't known is left out. */
export const CarRentalOrder = model({
  /** The trip: a list of one, as a JSON text. */
  services: text,
  location: maybe(int),
  address: maybe(text),
  name: maybe(text),
  mobile: maybe(text),
  date: maybe(text),
  time: maybe(text),
  partner: int,
  rememberToken: ["remember_token", maybe(text)],
  salesChannel: ["sales_channel", text],
  paymentMethod: ["payment_method", text],
  /** The promotion's id; 0 without one. */
  voucher: int,
});
export type CarRentalOrder = Model<typeof CarRentalOrder>;

const Order = model({ id: optional(int), code: optional(text), job: maybe(model({ id: optional(int) })) });

export const CarRentalOrderResponse = model({
  code: optional(int),
  message: optional(text),
  jobId: ["job_id", optional(int)],
  orderCode: ["order_code", optional(text)],
  payment: optional(text),
  order: maybe(Order),
});
export type CarRentalOrderResponse = Model<typeof CarRentalOrderResponse>;
