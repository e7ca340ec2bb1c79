/*
 * Reads the reply to paying a bill through the wallet: a status, the number to pay to and the
 * payment itself.
 */
import { int, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** The wallet payment of a bill. */
export const Payment = model({
  transaction_id: optional(looseText),
  id: optional(int),
  type: optional(text),
  success_url: optional(text),
  fail_url: optional(text),
});
export type Payment = Model<typeof Payment>;

/**
 * `payment` may be missing, so a reply with just a code and a message can still be read.
 */
export const BillClearWithZelvoPayResponse = model({
  code: optional(int),
  message: optional(text),
  /** Whom the customer pays. */
  zelvo_pay_marchant_number: optional(text),
  payment: maybe(Payment),
});
export type BillClearWithZelvoPayResponse = Model<typeof BillClearWithZelvoPayResponse>;
