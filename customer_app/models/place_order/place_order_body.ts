import { type Codec, int, list, maybe, type Model, model, optional, orNull, text } from "toolkit/model.ts";

/** Whether the order is paid now or after the work is done. */
export const PayType = { payNow: "pay_now", payLater: "pay_later" } as const;
export type PayType = (typeof PayType)[keyof typeof PayType];

export const PromoCode = model({ category_id: optional(int), voucher: optional(int) });
export type PromoCode = Model<typeof PromoCode>;

/** The cart in the cart service says it; the key is written all the same. */
const inCart: Codec<undefined> = { read: () => undefined, write: () => null };

const body = model({
  name: inCart,
  customer: int,
  cart_id: text,
  address: inCart,
  address_id: inCart,
  mobile: inCart,
  payment_method: optional(text),
  additional_info: inCart,
  services: inCart,
  remember_token: orNull(text),
  voucher: inCart,
  cart_detail_ids: list(text),
  promo_codes: maybe(list(PromoCode)),
  pay_type: maybe(text as Codec<PayType>),
});

export type PlaceOrderBody = Model<typeof body>;
export const PlaceOrderBody = {
  toJson: body.toJson,
  /** What the cart service is sent: it knows the rest from the cart itself. */
  toPlaceOrderJson({ remember_token, pay_type, promo_codes }: PlaceOrderBody): Record<string, unknown> {
    return {
      remember_token,
      pay_type: pay_type ?? null,
      ...(promo_codes?.length && { promo_codes: promo_codes.map(PromoCode.toJson) }),
    };
  },
};
