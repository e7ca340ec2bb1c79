/*
 * Reads the vouchers on sale together with questions and answers about them. Credit and price may
 * come as numbers or as text.
 */
import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** A voucher on sale. */
export const GiftCards = model({
  id: optional(int),
  image: optional(text),
  type: optional(text),
  /** What the customer gets, in taka. */
  credit: optional(looseReal),
  /** What it costs, in taka. */
  price: optional(looseReal),
  start_date: optional(text),
  end_date: optional(text),
  validity_in_months: optional(int),
  created_at: optional(text),
  validity: optional(text),
  valid_time: optional(text),
});
export type GiftCards = Model<typeof GiftCards>;

export const Instructions = model({ question: optional(text), answer: optional(text) });
export type Instructions = Model<typeof Instructions>;

/**
 * Not exported: callers reach both lists through `data` of the response. Either list can be
 * missing even when `data` is there, so one doesn't vouch for the other.
 */
const Data = model({ gift_cards: maybe(list(GiftCards)), instructions: maybe(list(Instructions)) });

export const VoucherResponse = model({ code: optional(int), message: optional(text), data: maybe(Data) });
export type VoucherResponse = Model<typeof VoucherResponse>;
