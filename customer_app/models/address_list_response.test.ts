import { expect, test } from "vitest";
import { Address, AddressListResponse, anAddress } from "./address_list_response.ts";

test("numbers of a house come as texts or as numbers, coordinates too", () => {
  const address = Address.fromJson({
    flat_no: 12,
    road_no: 3.5,
    house_no: "7/A",
    geo_informations: { lat: " 23.81 ", lng: "east" },
  });
  expect(address).toMatchObject({ flatNo: "12", roadNo: "3.5", houseNo: "7/A", geoInformations: { lat: 23.81, lng: 0 } });
});

test("an address is written whole, but without a place that it hasn't got", () => {
  const written = Address.toJson(anAddress({ id: 5 }));
  expect(Object.keys(written)).toHaveLength(16);
  expect(written).toMatchObject({ id: 5, flat_no: null, is_same: null });
  expect(written).not.toHaveProperty("geo_informations");
});

test("a list is refused for an id that is a text, and is no list when it is missing", () => {
  expect(() => AddressListResponse.fromJson({ code: 200, addresses: [{ id: "5" }] })).toThrow();
  expect(AddressListResponse.fromJson({ code: 200 }).addresses).toBeUndefined();
  expect(AddressListResponse.fromJson({ code: 200, addresses: [] }).addresses).toEqual([]);
});
