import { type Model, model, orNull, text } from "toolkit/model.ts";

export const ValidateOtpResponse = model({
  /** The kit code: proof of the number for the marketplace and the accounts service. */
  authorizationCode: ["authorization_code", orNull(text)],
});
export type ValidateOtpResponse = Model<typeof ValidateOtpResponse>;
