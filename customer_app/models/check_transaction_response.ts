import { int, looseReal, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";

const Info = model({
  /** What was paid. */
  amount: optional(looseReal),
  method: optional(text),
  created_at: optional(text),
  transaction_id: optional(looseText),
  store: optional(text),
});

export const CheckTransactionResponse = model({ code: optional(int), message: optional(text), info: maybe(Info) });
export type CheckTransactionResponse = Model<typeof CheckTransactionResponse>;
