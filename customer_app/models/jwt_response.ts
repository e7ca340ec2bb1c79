import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const JWTResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  token: ["token", orNull(text)],
});
export type JWTResponse = Model<typeof JWTResponse>;
