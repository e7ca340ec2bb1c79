import { int, list, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Info = model({
  id: ["id", orNull(text)],
  name: ["name", orNull(text)],
  parentId: ["parent_id", orNull(text)],
});
export type Info = Model<typeof Info>;

/** The categories that open car rental instead of a service list. */
export const CarRentalInfo = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  info: ["info", maybe(list(Info))],
});
export type CarRentalInfo = Model<typeof CarRentalInfo>;
