import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const ComplainPostResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  complain_id: ["complain_id", orNull(int)],
});
export type ComplainPostResponse = Model<typeof ComplainPostResponse>;
