import { int, list, looseReal, maybe, type Model, model, optional, real, text } from "toolkit/model.ts";

/** A promotion that applies to one category of the cart. */
const promotion = model({
  id: optional(int),
  title: optional(text),
  amount: optional(looseReal),
  code: optional(text),
  priority: optional(real),
  category_id: optional(int),
  category_name: optional(text),
});
export type ValidPromotions = Model<typeof promotion>;
export const ValidPromotions = {
  /** The services often leave the category out: it is the one that was asked for. */
  fromJson(json: unknown, categoryId?: number, categoryName?: string): ValidPromotions {
    const read = promotion.fromJson(json);
    return { ...read, category_id: read.category_id ?? categoryId, category_name: read.category_name ?? categoryName };
  },
  toJson: promotion.toJson,
};

export const Voucher = model({
  amount: optional(looseReal),
  code: optional(text),
  id: optional(int),
});
export type Voucher = Model<typeof Voucher>;

const head = model({ code: optional(int), message: optional(text), voucher: maybe(Voucher) });

/** What both promotion calls answer: the list, and the promotion that a typed code gave. */
export interface OrderPromoListResponse extends Model<typeof head> {
  valid_promotions?: ValidPromotions[];
  promotion?: ValidPromotions;
  /** The category that was asked for. */
  categoryId?: number;
  categoryName?: string;
}
export const OrderPromoListResponse = {
  fromJson(json: unknown, categoryId?: number, categoryName?: string): OrderPromoListResponse {
    const one = { read: (value: unknown) => ValidPromotions.fromJson(value, categoryId, categoryName), write: ValidPromotions.toJson };
    const rest = model({ valid_promotions: maybe(list(one)), promotion: maybe(one) });
    return { ...head.fromJson(json), ...rest.fromJson(json), categoryId, categoryName };
  },
};
