import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const CheckTransactionResponse = model({ code: optional(int), message: optional(text) });
export type CheckTransactionResponse = Model<typeof CheckTransactionResponse>;
