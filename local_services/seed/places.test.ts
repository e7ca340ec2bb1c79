/*
 * Checks that drawing and lookup agree: the number on a drawn house must come back from addressAt
 * for its middle, and a road found by text must survive the trip through its id.
 */
import { expect, test } from "vitest";
import { addressAt, findPlaces, houseTile, placeById } from "./places.ts";

test("a house on the map has the number that its point is addressed with", () => {
  // The tile of Gulshan's north.
  const [column, row] = [24613, 14159];
  const { houses } = houseTile(column, row) as { houses: number[][] };
  expect(houses.length).toBeGreaterThan(100);
  const wrong = houses.filter((house) => {
    // Elements 0 and 4 belong to opposite corners, so their mean is the middle across; element 8
    // is the number.
    const x = (column + (house[0]! + house[4]!) / 2 / 4096) / 2 ** 15;
    const y = (row + (house[1]! + house[5]!) / 2 / 4096) / 2 ** 15;
    const lat = (Math.atan(Math.sinh(Math.PI * (1 - 2 * y))) * 180) / Math.PI;
    return addressAt(lat, x * 360 - 180)?.house_no !== String(house[8]);
  });
  expect(wrong).toEqual([]);
});

test("a road is found by its number and its quarter", () => {
  const [road] = findPlaces("banani road 11");
  expect(road).toMatchObject({ name: "Road 11", where: "Banani, Dhaka" });
  expect(placeById(road!.id)).toEqual(road);
  expect(addressAt(...road!.at)).toMatchObject({ road_no: "11", area: "Banani" });
});
