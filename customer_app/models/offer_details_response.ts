import { bool, int, list, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const StructuredTitle = model({ value: optional(text), is_bold: optional(int) });
export type StructuredTitle = Model<typeof StructuredTitle>;

export const StructuredDescription = model({ title: optional(text), contents: optional(list(text)) });
export type StructuredDescription = Model<typeof StructuredDescription>;

export const Offer = model({
  id: optional(int),
  thumb: optional(text),
  banner: optional(text),
  original_banner: optional(text),
  title: optional(text),
  structured_title: maybe(list(StructuredTitle)),
  short_description: optional(text),
  target_link: optional(text),
  detail_description: optional(text),
  structured_description: maybe(list(StructuredDescription)),
  /** "category", "reward", "voucher", "category_group" or another thing the offer leads to. */
  target_type: optional(text),
  amount: optional(int),
  amount_text: optional(text),
  start_date: optional(text),
  end_date: optional(text),
  is_applied: optional(bool),
  target_id: optional(int),
  code: optional(text),
  voucher_title: optional(text),
  is_amount_percent: optional(bool),
  has_cap: optional(bool),
  category_id: optional(looseText),
  category_slug: optional(text),
  slug: optional(text),
  is_category_master: optional(bool),
  service_slug: optional(text),
  button_text: optional(text),
});
export type Offer = Model<typeof Offer>;

export const OfferDetailsResponse = model({ code: optional(int), message: optional(text), offer: maybe(Offer) });
export type OfferDetailsResponse = Model<typeof OfferDetailsResponse>;
