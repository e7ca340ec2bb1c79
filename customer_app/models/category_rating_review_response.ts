import { int, list, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** What one customer said of an order. */
export const Reviews = model({
  category_id: optional(int),
  customer_id: optional(int),
  partner_id: optional(int),
  /** The stars given. */
  rating: optional(int),
  partner_name: optional(text),
  customer_name: optional(text),
  review: optional(text),
  id: optional(int),
  customer_picture: optional(text),
  order_created_at: optional(text),
});
export type Reviews = Model<typeof Reviews>;

/** How often each number of stars was given. */
export const GroupRating = model({
  "1": optional(int),
  "2": optional(int),
  "3": optional(int),
  "4": optional(int),
  "5": optional(int),
});
export type GroupRating = Model<typeof GroupRating>;

export const Info = model({
  avg_rating: optional(looseReal),
  total_review_count: optional(int),
  total_rating_count: optional(int),
});
export type Info = Model<typeof Info>;

export const CategoryRatingReviewResponse = model({
  code: optional(int),
  message: optional(text),
  reviews: maybe(list(Reviews)),
  group_rating: maybe(GroupRating),
  info: maybe(Info),
});
export type CategoryRatingReviewResponse = Model<typeof CategoryRatingReviewResponse>;
