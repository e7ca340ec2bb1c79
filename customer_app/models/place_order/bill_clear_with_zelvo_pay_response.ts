import { int, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** The wallet payment of a bill. */
export const Payment = model({
  transaction_id: ["transaction_id", orNull(text)],
  id: ["id", orNull(int)],
  type: ["type", orNull(text)],
  success_url: ["success_url", orNull(text)],
  fail_url: ["fail_url", orNull(text)],
});
export type Payment = Model<typeof Payment>;

export const BillClearWithZelvoPayResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  /** Whom the customer pays. */
  zelvo_pay_marchant_number: ["zelvo_pay_marchant_number", orNull(text)],
  payment: ["payment", maybe(Payment)],
});
export type BillClearWithZelvoPayResponse = Model<typeof BillClearWithZelvoPayResponse>;
