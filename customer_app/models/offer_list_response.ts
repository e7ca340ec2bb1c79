import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One line of a card's title. */
export const StructuredTitle = model({ value: optional(text), is_bold: optional(int) });
export type StructuredTitle = Model<typeof StructuredTitle>;

export const Offers = model({
  id: optional(int),
  title: optional(text),
  short_description: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
  banner: optional(text),
  app_banner: optional(text),
  /** What the offer is about; `type_id` says which one. */
  type: optional(text),
  type_id: optional(int),
  target_link: optional(text),
  /** "yyyy-MM-dd HH:mm:ss", like the end. */
  start_date: optional(text),
  end_date: optional(text),
  icon: optional(text),
  /** Hexadecimal colours; the first and the last are shown. */
  gradient: optional(list(text)),
  structured_title: maybe(list(StructuredTitle)),
  is_flash: optional(int),
  is_applied: optional(int),
  is_campaign: optional(int),
  promo_code: optional(text),
  slug: optional(text),
});
export type Offers = Model<typeof Offers>;

export const OfferListResponse = model({ code: optional(int), message: optional(text), offers: maybe(list(Offers)) });
export type OfferListResponse = Model<typeof OfferListResponse>;
