import { bool, type Codec, int, JsonError, list, looseReal, maybe, type Model, model, optional, or, text } from "toolkit/model.ts";

export const Message = model({ status: optional(text), log: optional(text), type: optional(text) });
export type Message = Model<typeof Message>;

/** A number, or a text of one. An order without its price is no order. */
const price: Codec<number> = {
  read(value) {
    const number = value === null || value === "" ? NaN : Number(value);
    if (Number.isFinite(number)) return number;
    throw new JsonError("expected a price");
  },
  write: (value) => value,
};

/** One order of the customer's lists. */
export const Orders = model({
  id: optional(int),
  job_id: optional(int),
  subscription_order_id: optional(int),
  category_name: optional(text),
  category_thumb: optional(text),
  /** "yyyy-MM-dd" */
  schedule_date: optional(text),
  schedule_date_for_b2b: optional(text),
  served_date: optional(text),
  /** When the work began, or was done: "yyyy-MM-dd HH:mm:ss". */
  process_date: optional(text),
  /** "yyyy-MM-dd" */
  cancelled_date: optional(text),
  schedule_date_readable: optional(text),
  preferred_time: optional(text),
  /** The status in words, for its chip. */
  readable_status: optional(text),
  status: optional(text),
  is_on_premise: optional(int),
  customer_favorite: optional(int),
  isRentCar: optional(int),
  status_color: optional(text),
  partner_name: optional(text),
  partner_logo: optional(text),
  partner_mobile_number: optional(text),
  partner_total_rating: optional(int),
  partner_avg_rating: or(looseReal, 0),
  /** Who does the work, once that is known. */
  resource_name: optional(text),
  resource_pic: optional(text),
  resource_mobile_number: optional(text),
  resource_total_rating: optional(int),
  resource_avg_rating: or(looseReal, 0),
  contact_number: optional(text),
  contact_person: optional(text),
  /** The customer's own stars; 0 without any. */
  rating: or(looseReal, 0),
  price,
  order_code: optional(text),
  created_at: optional(text),
  /** Unix seconds. */
  created_at_timestamp: optional(int),
  version: optional(text),
  original_price: price,
  discount: price,
  discounted_price: price,
  complain_count: optional(int),
  message: maybe(Message),
  can_pay: optional(bool),
  can_take_review: optional(bool),
  /** "due" or "paid", in any case. */
  payment_status: optional(text),
  /** Shared by the orders of one checkout. */
  invoice_number: optional(text),
});
export type Orders = Model<typeof Orders>;

export const OrderResponse = model({ code: optional(int), message: optional(text), orders: maybe(list(Orders)) });
export type OrderResponse = Model<typeof OrderResponse>;
