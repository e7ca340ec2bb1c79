import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const ComplainResponse = model({ code: optional(int), message: optional(text) });
export type ComplainResponse = Model<typeof ComplainResponse>;
