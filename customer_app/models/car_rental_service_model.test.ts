import { expect, test } from "vitest";
import { aPoint, CarRentalServiceModel } from "./car_rental_service_model.ts";

test("a trip goes to the marketplace with decimal coordinates, whatever stands in its address", () => {
  const trip = { id: 42, categoryId: 222, categoryName: "Inside City", pickUpAddress: '"lat":5,', pickUpGeo: aPoint(23, 90.41), quantity: 1 };
  expect(CarRentalServiceModel.toServicesText(trip)).toBe(
    '[{"category_id":222,"category_name":"Inside City","destination_address":null,"id":42,"pick_up_address":"\\"lat\\":5,",' +
      '"pick_up_location_geo":{"lat":23.0,"lng":90.41,"radius":1},"quantity":1,"option":null}]',
  );
});
