/*
 * Reads the reply that lists the customer's call requests. The date is kept as the text that was
 * sent, with no parsing, so it can't be sorted by as it stands.
 */
import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** A service that the customer asked to be called about. */
export const InfoCallLists = model({
  id: optional(int),
  code: optional(text),
  service_name: optional(text),
  status: optional(text),
  formatted_date: optional(text),
  address: optional(text),
});
export type InfoCallLists = Model<typeof InfoCallLists>;

export const RequestResponse = model({
  code: optional(int),
  message: optional(text),
  info_call_lists: maybe(list(InfoCallLists)),
});
export type RequestResponse = Model<typeof RequestResponse>;
