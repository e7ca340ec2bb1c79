import { bool, type Codec, int, list, looseReal, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const GeoInformations = model({ lat: ["lat", orNull(looseReal)], lng: ["lng", orNull(looseReal)] });
export type GeoInformations = Model<typeof GeoInformations>;

/** House and road numbers come as texts or as numbers. */
const printed: Codec<string> = { read: String, write: (value) => value };

/** One address of a customer: saved, offered for delivery or chosen for a cart. */
export const Address = model({
  id: ["id", orNull(int)],
  locationId: ["location_id", orNull(int)],
  address: ["address", orNull(text)],
  name: ["name", orNull(text)],
  geoInformations: ["geo_informations", maybe(GeoInformations)],
  flatNo: ["flat_no", orNull(printed)],
  roadNo: ["road_no", orNull(printed)],
  houseNo: ["house_no", orNull(printed)],
  blockNo: ["block_no", orNull(printed)],
  sectorNo: ["sector_no", orNull(printed)],
  city: ["city", orNull(text)],
  streetAddress: ["street_address", orNull(text)],
  area: ["area", orNull(text)],
  landmark: ["landmark", orNull(text)],
  count: ["count", orNull(int)],
  isValid: ["is_valid", orNull(int)],
  isSame: ["is_same", orNull(bool)],
});
export type Address = Model<typeof Address>;

export function anAddress(known: Partial<Address> = {}): Address {
  return { ...Address.fromJson({}), ...known };
}

/** Tells an address from the other things a closed screen may give. */
export function isAddress(value: unknown): value is Address {
  return typeof value === "object" && value !== null && "flatNo" in value;
}

export const AddressListResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  addresses: ["addresses", maybe(list(Address))],
  name: ["name", orNull(text)],
  mobile: ["mobile", orNull(text)],
});
export type AddressListResponse = Model<typeof AddressListResponse>;
