import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const CheckTransactionResponse = model({ code: ["code", orNull(int)], message: ["message", orNull(text)] });
export type CheckTransactionResponse = Model<typeof CheckTransactionResponse>;
