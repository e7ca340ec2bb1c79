import { int, list, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Statuses = model({
  text: ["text", orNull(text)],
  icon: ["icon", orNull(text)],
  /** Ready to be shown. */
  date: ["date", orNull(text)],
});
export type Statuses = Model<typeof Statuses>;

export const Notifications = model({
  /** "job" concerns an order. */
  type: ["type", orNull(text)],
  typeId: ["type_id", orNull(int)],
  text: ["text", orNull(text)],
  image: ["image", orNull(text)],
  updatedAt: ["updated_at", orNull(text)],
  /** The first one is shown. */
  statuses: ["statuses", maybe(list(Statuses))],
});
export type Notifications = Model<typeof Notifications>;

export const NotiResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  notifications: ["notifications", maybe(list(Notifications))],
});
export type NotiResponse = Model<typeof NotiResponse>;
