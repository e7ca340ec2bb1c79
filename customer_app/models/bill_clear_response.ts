import { int, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** A payment that a gateway is to take. */
export const Payment = model({
  /** To ask the marketplace about, once the gateway is done. */
  transaction_id: optional(looseText),
  id: optional(int),
  type: optional(text),
  /** The gateway's page. */
  link: optional(text),
  /** Where the gateway leads after a payment. */
  success_url: optional(text),
  fail_url: optional(text),
});
export type Payment = Model<typeof Payment>;

export const BillClearResponse = model({
  code: optional(int),
  message: optional(text),
  link: optional(text),
  payment: maybe(Payment),
});
export type BillClearResponse = Model<typeof BillClearResponse>;
