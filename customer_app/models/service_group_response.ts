/*
 * Reads groups of services in a reduced form: these entries carry just names and pictures, and are
 * a different type from the full Service of the service list.
 */
import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Services = model({
  id: optional(int),
  category_id: optional(int),
  name: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
});
export type Services = Model<typeof Services>;

export const ServiceGroups = model({
  id: optional(int),
  name: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
  short_description: optional(text),
  services: maybe(list(Services)),
});
export type ServiceGroups = Model<typeof ServiceGroups>;

/**
 * A missing `service_groups` and a group's missing `services` both stay undefined.
 */
export const ServiceGroupResponse = model({
  code: optional(int),
  message: optional(text),
  service_groups: maybe(list(ServiceGroups)),
});
export type ServiceGroupResponse = Model<typeof ServiceGroupResponse>;
