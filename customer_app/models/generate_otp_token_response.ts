import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const GenerateOtpTokenResponse = model({
  message: ["message", orNull(text)],
  code: ["code", orNull(int)],
  /** Goes with every later call about the one-time code. */
  token: ["token", orNull(text)],
});
export type GenerateOtpTokenResponse = Model<typeof GenerateOtpTokenResponse>;
