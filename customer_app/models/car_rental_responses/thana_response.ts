import { int, looseReal, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** The area around a point. */
export const Thana = model({
  id: optional(int),
  name: optional(text),
  location_id: optional(int),
  lat: optional(looseReal),
  lng: optional(looseReal),
});
export type Thana = Model<typeof Thana>;

export const ThanaResponse = model({ code: optional(int), message: optional(text), thana: maybe(Thana) });
export type ThanaResponse = Model<typeof ThanaResponse>;
