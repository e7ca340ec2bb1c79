import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const OrderCancelReasonsResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type OrderCancelReasonsResponse = Model<typeof OrderCancelReasonsResponse>;
