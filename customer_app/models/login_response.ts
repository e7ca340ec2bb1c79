import { int, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** The sign-in record. Without a name the profile must still be completed. */
export const Info = model({
  id: ["id", orNull(int)],
  name: ["name", orNull(text)],
  mobile: ["mobile", orNull(text)],
  email: ["email", orNull(text)],
  profileImage: ["profile_image", orNull(text)],
  /** The remember token. */
  token: ["token", orNull(text)],
  referral: ["referral", orNull(text)],
  orderCount: ["order_count", orNull(int)],
  voucherCode: ["voucher_code", orNull(text)],
  referrerId: ["referrer_id", orNull(int)],
  /** The JWT. */
  authToken: ["auth_token", orNull(text)],
  isNew: ["is_new", orNull(int)],
});
export type Info = Model<typeof Info>;

export const LoginResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  info: ["info", maybe(Info)],
});
export type LoginResponse = Model<typeof LoginResponse>;
