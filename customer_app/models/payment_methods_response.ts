import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const PaymentMethodsResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type PaymentMethodsResponse = Model<typeof PaymentMethodsResponse>;
