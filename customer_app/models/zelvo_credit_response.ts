import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const ZelvoCreditResponse = model({ code: optional(int), message: optional(text) });
export type ZelvoCreditResponse = Model<typeof ZelvoCreditResponse>;
