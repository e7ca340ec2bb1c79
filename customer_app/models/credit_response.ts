import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** What came into the customer's credit, or went out of it. */
export const Transactions = model({
  id: optional(int),
  customer_id: optional(int),
  /** "Credit" came in; anything else went out. */
  type: optional(text),
  /** Never negative. */
  amount: optional(looseReal),
  log: optional(text),
  /** "yyyy-MM-dd HH:mm:ss" */
  created_at: optional(text),
  partner_order_id: optional(int),
  valid_till: optional(text),
  order_code: optional(text),
  transaction_type: optional(text),
  category_name: optional(text),
});
export type Transactions = Model<typeof Transactions>;

export const CreditResponse = model({
  code: optional(int),
  message: optional(text),
  transactions: maybe(list(Transactions)),
  balance: optional(looseReal),
  credit: optional(looseReal),
  bonus: optional(looseReal),
  warning_message: optional(text),
});
export type CreditResponse = Model<typeof CreditResponse>;
