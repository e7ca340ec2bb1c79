import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const PaymentMethodsResponse = model({ code: optional(int), message: optional(text) });
export type PaymentMethodsResponse = Model<typeof PaymentMethodsResponse>;
