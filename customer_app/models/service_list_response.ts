import { type Codec, int, list, looseInt, looseReal, maybe, type Model, type ModelCodec, model, optional, real, text } from "toolkit/model.ts";
import { PriceModel } from "../screens/orderjourney/datamodel/price_model.ts";
import { ServiceDataForPriceModel } from "../screens/orderjourney/datamodel/service_data_for_price_model.ts";
import { Addon, Discount, OptionPrices, UpsellPrice } from "./option_prices.ts";
import type { Slots } from "./schedule_response.ts";
import { OverView } from "./service_overview.ts";
import { textList } from "./text_list.ts";

export { Addon, Discount, OptionPrices, UpsellPrice };

/** The marketplace leaves gaps in some lists. */
function listWithGaps<T>(codec: Codec<T>): Codec<T[]> {
  const whole = list(codec);
  return {
    read: (value) => whole.read(Array.isArray(value) ? value.filter((item) => item !== null) : value),
    write: whole.write,
  };
}

/** A category holds services and a service its category: this end of the circle is tied when it is used. */
const itsCategory: Codec<Category> = {
  read: (value) => Category.fromJson(value),
  write: (value) => Category.toJson(value),
};

export const Faqs = model({ question: optional(text), answer: optional(text) });
export type Faqs = Model<typeof Faqs>;

export const Contents = model({
  short_description: optional(text),
  descriptions: textList,
  image: optional(text),
  images: textList,
});
export type Contents = Model<typeof Contents>;

/** What is told of one answer. */
export const AnswerContents = model({
  key: optional(int),
  content: maybe(Contents),
  priceModel: maybe(PriceModel),
});
export type AnswerContents = Model<typeof AnswerContents>;

/** One question of a service that is priced by answers. */
export const Questions = model({
  title: optional(text),
  question: optional(text),
  answers: textList,
  input_type: optional(text),
  screen: optional(text),
  contents: maybe(listWithGaps(Contents)),
  /** One for each answer, in the same order. */
  answer_contents: maybe(list(AnswerContents)),
});
export type Questions = Model<typeof Questions>;

const serviceRecord = model({
  id: optional(int),
  category_id: optional(int),
  /** Its place among the regular services of its category. */
  servicePosition: optional(int),
  category_name: optional(text),
  unit: optional(text),
  name: optional(text),
  bn_name: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
  app_banner: optional(text),
  short_description: optional(text),
  description: optional(text),
  banner: optional(text),
  /** Selling points. */
  usp: textList,
  overview: maybe(OverView),
  details: optional(text),
  category: maybe(itsCategory),
  faqs: maybe(list(Faqs)),
  /** "Options" in any case: priced by the answers to its questions. "Fixed": by `fixed_price`. */
  variable_type: optional(text),
  min_quantity: optional(looseInt),
  terms_and_conditions: textList,
  features: { read: (value) => (Array.isArray(value) ? textList.read(value) : []), write: textList.write } satisfies Codec<string[]>,
  /** 1: the price is told after an inspection. */
  is_inspection_service: optional(looseInt),
  is_add_on: optional(looseInt),
  option_prices: maybe(list(OptionPrices)),
  discount: maybe(Discount),
  priceModel: maybe(PriceModel),
  serviceWithPriceModel: maybe(ServiceDataForPriceModel),
  max_price: optional(looseReal),
  min_price: optional(looseReal),
  start_price: optional(looseReal),
  addon: maybe(Addon),
  slug: optional(text),
  type: optional(text),
  questions: maybe(list(Questions)),
  fixed_price: optional(looseReal),
  fixed_upsell_price: maybe(list(UpsellPrice)),
  avg_rating: optional(looseReal),
  total_ratings: optional(looseReal),
  total_services: optional(int),
  order_count: optional(looseInt),
});

/**
 * One service of the catalogue. Lists, pages and the cart share the very same object, so that a price
 * or a slot set in one place is seen in all.
 */
export interface Service extends Model<typeof serviceRecord> {
  /** The chosen day, "yyyy-MM-dd", and time. Never part of the JSON form. */
  scheduleDate?: string;
  scheduleSlot?: Slots;
}
export const Service: ModelCodec<Service> = serviceRecord;

export function aService(known: Partial<Service> = {}): Service {
  return { usp: [], terms_and_conditions: [], features: [], ...known };
}

export const Subscriptions = model({
  id: optional(int),
  service_id: optional(int),
  title: optional(text),
  short_description: optional(text),
  description: optional(text),
  faq: optional(text),
  is_weekly: optional(looseInt),
  is_monthly: optional(looseInt),
  is_yearly: optional(looseInt),
  min_weekly_qty: optional(looseInt),
  min_monthly_qty: optional(looseInt),
  min_yearly_qty: optional(looseInt),
  is_active: optional(looseInt),
  is_published_for_business: optional(looseInt),
  created_at: optional(text),
  max_price: optional(looseReal),
  min_price: optional(looseReal),
  unit: optional(text),
  thumb: optional(text),
  banner: optional(text),
  discount: maybe(Discount),
});
export type Subscriptions = Model<typeof Subscriptions>;

export const SubscriptionFaq = model({ title: optional(text), body: optional(text), image: optional(text) });
export type SubscriptionFaq = Model<typeof SubscriptionFaq>;

export const CrossSale = model({
  title: optional(text),
  description: optional(text),
  icon: optional(text),
  category_id: optional(looseInt),
  service_id: optional(looseInt),
});
export type CrossSale = Model<typeof CrossSale>;

export const DeliveryDiscount = model({
  value: optional(real),
  is_percentage: optional(looseInt),
  cap: optional(looseReal),
  min_order_amount: optional(looseReal),
});
export type DeliveryDiscount = Model<typeof DeliveryDiscount>;

const categoryRecord = model({
  id: optional(int),
  parent_id: optional(int),
  name: optional(text),
  slug: optional(text),
  service_title: optional(text),
  terms_and_conditions: textList,
  banner: optional(text),
  app_banner: optional(text),
  is_auto_sp_enabled: optional(int),
  is_vat_applicable: optional(int),
  /** An order of this category must come to at least this, and at most `max_order_amount`. */
  min_order_amount: optional(looseReal),
  max_order_amount: optional(looseReal),
  vat_percentage: optional(looseReal),
  parent_name: optional(text),
  parent_slug: optional(text),
  services: maybe(listWithGaps(Service)),
  subscriptions: maybe(list(Subscriptions)),
  cross_sale: maybe(CrossSale),
  delivery_charge: optional(looseReal),
  delivery_discount: maybe(DeliveryDiscount),
  disclaimer: optional(text),
  subscription_faq: maybe(SubscriptionFaq),
});

/** A category with its services. */
export interface Category extends Model<typeof categoryRecord> {}
export const Category: ModelCodec<Category> = categoryRecord;

export function aCategory(known: Partial<Category> = {}): Category {
  return { terms_and_conditions: [], ...known };
}

export const ServiceListResponse = model({ code: optional(int), message: optional(text), category: maybe(Category) });
export type ServiceListResponse = Model<typeof ServiceListResponse>;
