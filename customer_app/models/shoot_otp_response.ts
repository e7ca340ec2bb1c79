import { int, type Model, model, orNull, text } from "toolkit/model.ts";

/** A code is on its way only when the message says "good". */
export const ShootOtpResponse = model({
  /** Seconds until another code may be asked for. */
  canRetryAfter: ["can_retry_after", orNull(int)],
  message: ["message", orNull(text)],
  code: ["code", orNull(int)],
});
export type ShootOtpResponse = Model<typeof ShootOtpResponse>;
