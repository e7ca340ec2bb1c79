import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const BillClearResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type BillClearResponse = Model<typeof BillClearResponse>;
