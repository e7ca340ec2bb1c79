import { maybe, type Model, model, text } from "toolkit/model.ts";

export const FbLoginRequestBody = model({
  fbId: ["fb_id", maybe(text)],
  name: ["fb_name", maybe(text)],
  email: ["fb_email", maybe(text)],
  gender: ["fb_gender", maybe(text)],
  picture: ["fb_picture", maybe(text)],
  from: ["from", text],
  accessToken: ["access_token", text],
});
export type FbLoginRequestBody = Model<typeof FbLoginRequestBody>;
