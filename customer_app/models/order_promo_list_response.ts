import { int, list, looseReal, maybe, type Model, model, orNull, real, text } from "toolkit/model.ts";

/** A promotion that applies to one category of the cart. */
const promotion = model({
  id: ["id", orNull(int)],
  title: ["title", orNull(text)],
  amount: ["amount", orNull(looseReal)],
  code: ["code", orNull(text)],
  priority: ["priority", orNull(real)],
  category_id: ["category_id", orNull(int)],
  category_name: ["category_name", orNull(text)],
});
export type ValidPromotions = Model<typeof promotion>;
export const ValidPromotions = {
  /** The services often leave the category out: it is the one that was asked for. */
  fromJson(json: unknown, categoryId: number | null, categoryName: string | null): ValidPromotions {
    const read = promotion.fromJson(json);
    return { ...read, category_id: read.category_id ?? categoryId, category_name: read.category_name ?? categoryName };
  },
  toJson: promotion.toJson,
};

export const Voucher = model({
  amount: ["amount", orNull(looseReal)],
  code: ["code", orNull(text)],
  id: ["id", orNull(int)],
});
export type Voucher = Model<typeof Voucher>;

const head = model({ code: ["code", orNull(int)], message: ["message", orNull(text)], voucher: ["voucher", maybe(Voucher)] });

/** What both promotion calls answer: the list, and the promotion that a typed code gave. */
export interface OrderPromoListResponse extends Model<typeof head> {
  valid_promotions?: ValidPromotions[];
  promotion?: ValidPromotions;
  /** The category that was asked for. */
  categoryId: number | null;
  categoryName: string | null;
}
export const OrderPromoListResponse = {
  fromJson(json: unknown, categoryId: number | null, categoryName: string | null): OrderPromoListResponse {
    const one = { read: (value: unknown) => ValidPromotions.fromJson(value, categoryId, categoryName), write: ValidPromotions.toJson };
    const rest = model({ valid_promotions: ["valid_promotions", maybe(list(one))], promotion: ["promotion", maybe(one)] });
    return { ...head.fromJson(json), ...rest.fromJson(json), categoryId, categoryName };
  },
};
