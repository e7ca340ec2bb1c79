import { type Codec, int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** What the price of a trip covers, and what it doesn't. */
export const StructureDetail = model({ include: maybe(list(text)), exclude: maybe(list(text)) });
export type StructureDetail = Model<typeof StructureDetail>;

/** One way to book a car, such as "Half Day". */
export const TripService = model({
  id: optional(int),
  name: optional(text),
  unit: optional(text),
  min_quantity: optional(int),
  is_min_price_applicable: optional(int),
  short_description: optional(text),
  structure_detail: maybe(StructureDetail),
});
export type TripService = Model<typeof TripService>;

const category = {
  id: optional(int),
  name: optional(text),
  short_description: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
  banner: optional(text),
  app_banner: optional(text),
  icon: optional(text),
};

export const MasterCategory = model(category);
export type MasterCategory = Model<typeof MasterCategory>;

const routeOf = <T>(services: Codec<T>) =>
  model({ ...category, services: maybe(services), is_auto_sp_enabled: optional(int), is_vat_applicable: optional(int) });

export const InsideCity = routeOf(model({ full_day: maybe(TripService), half_day: maybe(TripService) }));
export type InsideCity = Model<typeof InsideCity>;

export const OutsideCity = routeOf(
  model({ one_way: maybe(TripService), round_trip: maybe(TripService), body_rent: maybe(TripService) }),
);
export type OutsideCity = Model<typeof OutsideCity>;

export const CarHomeSettings = model({
  master_category: maybe(MasterCategory),
  sub_cats: maybe(model({ inside_city: maybe(InsideCity), outside_city: maybe(OutsideCity) })),
});
export type CarHomeSettings = Model<typeof CarHomeSettings>;

export const CarHomeSettingsResponse = model({ code: optional(int), message: optional(text), settings: maybe(CarHomeSettings) });
export type CarHomeSettingsResponse = Model<typeof CarHomeSettingsResponse>;
