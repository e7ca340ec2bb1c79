import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const CancelReason = model({
  id: optional(int),
  name: optional(text),
  /** What the services are told. */
  key: optional(text),
});
export type CancelReason = Model<typeof CancelReason>;

export const OrderCancelReasonsResponse = model({
  code: optional(int),
  message: optional(text),
  reasons: ["cancel-reason", maybe(list(CancelReason))],
});
export type OrderCancelReasonsResponse = Model<typeof OrderCancelReasonsResponse>;
