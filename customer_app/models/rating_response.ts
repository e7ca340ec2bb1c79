/*
 * Reads what the rating screen needs in one reply: the job to rate, the customer's own rating and
 * the settings for the stars. Settings hold questions and questions hold answers, so each model is
 * declared before the one that nests it; the codecs are built as the module loads, and another
 * order would fail there.
 */
import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Answers = model({ id: optional(int), answer: optional(text), asset: optional(text), badge: optional(text) });
export type Answers = Model<typeof Answers>;

export const Questions = model({
  id: optional(int),
  question: optional(text),
  /** "checkbox" or "text". */
  type: optional(text),
  is_compliment: optional(int),
  answers: maybe(list(Answers)),
});
export type Questions = Model<typeof Questions>;

/** What one star is called and asks. */
export const Settings = model({
  id: optional(int),
  name: optional(text),
  icon: optional(text),
  icon_off: optional(text),
  value: optional(int),
  asset: optional(text),
  height: optional(int),
  questions: maybe(list(Questions)),
});
export type Settings = Model<typeof Settings>;

/** The last job that the customer hasn't rated yet. */
export const RatingReviewJob = model({
  id: optional(int),
  resource_name: optional(text),
  resource_picture: optional(text),
  partner_name: optional(text),
  category_name: optional(text),
});
export type RatingReviewJob = Model<typeof RatingReviewJob>;

export const Customer = model({ rating: optional(int) });
export type Customer = Model<typeof Customer>;

/**
 * `job`, `customer` and `settings` can each be missing independently of the others, so check them
 * one by one before use.
 */
export const RatingResponse = model({
  code: optional(int),
  message: optional(text),
  job: maybe(RatingReviewJob),
  customer: maybe(Customer),
  /** In the order of the stars. */
  settings: maybe(list(Settings)),
});
export type RatingResponse = Model<typeof RatingResponse>;
