import { int, list, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Location = model({ id: ["id", orNull(int)], name: ["name", orNull(text)] });
export type Location = Model<typeof Location>;

/** A service or a category of the cart at the asked point. Only 0 means unavailable. */
const Entry = model({ id: ["id", orNull(int)], isAvailable: ["is_available", orNull(int)] });

export const Service = Entry;
export type Service = Model<typeof Service>;
export const Category = Entry;
export type Category = Model<typeof Category>;

/** Whether a point is served, and the cart's services there. */
export const ServiceAvailabilityCheckResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  location: ["location", maybe(Location)],
  service: ["service", maybe(list(Service))],
  category: ["category", maybe(list(Category))],
});
export type ServiceAvailabilityCheckResponse = Model<typeof ServiceAvailabilityCheckResponse>;
