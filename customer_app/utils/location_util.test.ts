/*
 * Tests how the stored home location is read and how the recent places are kept, through the real
 * preferences over a store emptied before each test.
 */
import { beforeEach, expect, test } from "vitest";
import { secureStore } from "toolkit/key_value_store.ts";
import { aLocation } from "../models/location_model.ts";
import { LocationUtil } from "./location_util.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

beforeEach(() => secureStore.clear());

test("the stored place survives odd numbers; an unreadable one counts as none", async () => {
  await secureStore.set("location_data", '{"latitude":"23.8","longitude":90.4,"name":"Banani"}');
  expect(await SharedPreference.getLocationData()).toMatchObject({ latitude: 23.8, longitude: 90.4, name: "Banani" });
  // A name that is no text makes the whole entry unreadable, so checkLocation falls back to the
  // default and stores it.
  await secureStore.set("location_data", '{"latitude":23.8,"name":5}');
  expect(await LocationUtil.checkLocation()).toMatchObject({ name: "Gulshan", locationId: 4 });
  expect(await SharedPreference.getLocationData()).toMatchObject({ name: "Gulshan" });
});

test("recent places: five at most, each name once, the older entry stays", async () => {
  const names = async () => (await LocationUtil.getRecentSearchedLocation())?.map(({ name, latitude }) => name! + latitude);
  for (const name of ["A", "B", "C", "D", "E", "F"]) await LocationUtil.setRecentSearchedLocation(aLocation({ name, latitude: 1 }));
  expect(await names()).toEqual(["F1", "E1", "D1", "C1", "B1"]);
  // The list is cut to D2, F1, E1, D1, C1 first; then D keeps its first place with its last data,
  // leaving four.
  await LocationUtil.setRecentSearchedLocation(aLocation({ name: "D", latitude: 2 }));
  expect(await names()).toEqual(["D1", "F1", "E1", "C1"]);
});
