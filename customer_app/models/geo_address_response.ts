import { int, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const GeoAddress = model({
  address: ["address", orNull(text)],
  houseNo: ["house_no", orNull(text)],
  roadNo: ["road_no", orNull(text)],
  area: ["area", orNull(text)],
});
export type GeoAddress = Model<typeof GeoAddress>;

/** What lies at a point of the map. */
export const GeoAddressResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  location: ["location", maybe(GeoAddress)],
});
export type GeoAddressResponse = Model<typeof GeoAddressResponse>;
