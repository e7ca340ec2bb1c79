import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One way to pay, as the marketplace offers it. */
export const Payments = model({
  name: optional(text),
  name_bn: optional(text),
  /** 0 hides it. */
  is_published: optional(int),
  description: optional(text),
  /** Names its picture. */
  asset: optional(text),
  /** "cod" is cash on delivery, "wallet" the marketplace credit, "zelvo_pay" the wallet. Several rows can share one. */
  method_name: optional(text),
  icon: optional(text),
  cash_in_charge: optional(int),
  discount_message: optional(text),
});
export type Payments = Model<typeof Payments>;

export const PaymentMethodsResponse = model({
  code: optional(int),
  message: optional(text),
  payments: maybe(list(Payments)),
  discount_message: optional(text),
});
export type PaymentMethodsResponse = Model<typeof PaymentMethodsResponse>;
