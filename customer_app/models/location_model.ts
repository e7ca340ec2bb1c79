import { bool, int, looseReal, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** The place that the catalogue, prices and slots are asked for. Set when its latitude is there. */
export const LocationModel = model({
  latitude: ["latitude", orNull(looseReal)],
  longitude: ["longitude", orNull(looseReal)],
  addressId: ["addressId", orNull(int)],
  address: ["address", orNull(text)],
  name: ["name", orNull(text)],
  locationId: ["locationId", orNull(int)],
  /** The phone was only somewhere around the place: nobody has pointed there. */
  isRough: ["isRough", maybe(bool)],
});
export type LocationModel = Model<typeof LocationModel>;

export function aLocation(known: Partial<LocationModel> = {}): LocationModel {
  return { latitude: null, longitude: null, addressId: null, address: null, name: null, locationId: null, ...known };
}
