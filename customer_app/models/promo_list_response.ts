/*
 * Reads the promotions a customer holds, each wrapping the voucher that sets its terms.
 */
import { int, list, looseInt, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/**
 * Amount, cap and the percentage flag may come as text, so " 1 " is read as 1. `id` and
 * `max_order` are strict: a text there makes the whole reply unreadable.
 */
export const Voucher = model({
  id: optional(int),
  code: optional(text),
  amount: optional(looseReal),
  title: optional(text),
  /** 0: a fixed amount. */
  is_amount_percentage: optional(looseInt),
  cap: optional(looseReal),
  max_order: optional(int),
});
export type Voucher = Model<typeof Voucher>;

/** One promotion that the customer holds. */
export const Promotions = model({
  id: optional(int),
  voucher_id: optional(int),
  customer_id: optional(int),
  valid_till: optional(text),
  /** In seconds. */
  valid_till_timestamp: optional(int),
  usage_left: optional(text),
  voucher: maybe(Voucher),
});
export type Promotions = Model<typeof Promotions>;

export const PromoListResponse = model({
  code: optional(int),
  message: optional(text),
  promotions: maybe(list(Promotions)),
});
export type PromoListResponse = Model<typeof PromoListResponse>;
