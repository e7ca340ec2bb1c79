import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const BillClearResponse = model({ code: optional(int), message: optional(text) });
export type BillClearResponse = Model<typeof BillClearResponse>;
