/*
 * Checks that a chosen car is found again by its looks when the list is filled anew for another
 * trip, and that the first place counts before any choice.
 */
import { expect, test } from "vitest";
import { CarRentalDataManager } from "./car_rental_data_manager.ts";

const [sedan, van, suv] = [{ name: "Sedan" }, { name: "Van" }, { name: "SUV" }];

test.each([
  ["no car was chosen", undefined, [van, suv], 0],
  ["it stands elsewhere", 2, [suv, sedan], 0],
  ["two look alike", 1, [sedan, sedan, suv], 1],
  ["it isn't offered any more", 2, [sedan, van], -1],
])("for another trip the customer's car stays the chosen one, or none is: %s", (_, chosen, offered, place) => {
  const selection = new CarRentalDataManager();
  const toTrip = () => selection.generateService({ categoryId: 222, quantity: 1 });
  // A trip has to be there first: without one updateCarPriceData returns without choosing
  // anything.
  toTrip();
  if (chosen !== undefined) selection.updateCarPriceData([sedan, sedan, suv][chosen]!, chosen);
  toTrip();
  selection.carList.push(...offered);
  expect(selection.placeOfChosen()).toBe(place);
});
