/*
 * Reads the cities and the locations within them, each with an optional centre point.
 */
import { int, list, maybe, type Model, model, optional, real, text } from "toolkit/model.ts";

export const Center = model({ lat: optional(real), lng: optional(real) });
export type Center = Model<typeof Center>;

/**
 * `city_id` is taken as sent; nothing here compares it with the id of the city that the location
 * is nested under.
 */
export const Locations = model({ id: optional(int), city_id: optional(int), name: optional(text), center: maybe(Center) });
export type Locations = Model<typeof Locations>;

export const Cities = model({ id: optional(int), name: optional(text), locations: maybe(list(Locations)) });
export type Cities = Model<typeof Cities>;

export const ServiceRequestLocationResponse = model({
  code: optional(int),
  message: optional(text),
  cities: maybe(list(Cities)),
});
export type ServiceRequestLocationResponse = Model<typeof ServiceRequestLocationResponse>;
