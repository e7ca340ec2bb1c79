import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const ZelvoCreditResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type ZelvoCreditResponse = Model<typeof ZelvoCreditResponse>;
