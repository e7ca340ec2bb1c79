import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const ComplainPostResponse = model({
  code: optional(int),
  message: optional(text),
  complain_id: optional(int),
});
export type ComplainPostResponse = Model<typeof ComplainPostResponse>;
