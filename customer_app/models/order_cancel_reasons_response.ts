import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const OrderCancelReasonsResponse = model({ code: optional(int), message: optional(text) });
export type OrderCancelReasonsResponse = Model<typeof OrderCancelReasonsResponse>;
