import { int, list, maybe, type Model, model, optional, real, text } from "toolkit/model.ts";

const LocationGeo = model({ lat: real, lng: real, radius: int });
export type LocationGeo = Model<typeof LocationGeo>;

export const aPoint = (lat: number, lng: number): LocationGeo => ({ lat, lng, radius: 1 });

const record = model({
  categoryId: ["category_id", optional(int)],
  categoryName: ["category_name", optional(text)],
  /** None inside the city, like its point. */
  destinationAddress: ["destination_address", optional(text)],
  destinationGeo: ["destination_location_geo", maybe(LocationGeo)],
  id: optional(int),
  pickUpAddress: ["pick_up_address", optional(text)],
  pickUpGeo: ["pick_up_location_geo", maybe(LocationGeo)],
  quantity: int,
  /** The place of the chosen car among those offered. */
  option: optional(list(int)),
});

/** One chosen trip. */
export interface CarRentalServiceModel extends Model<typeof record> {
  /** For people; never sent. */
  name?: string;
}
export const CarRentalServiceModel = {
  toJson: record.toJson,

  /** The form in which the marketplace takes a trip: a list of one, as a text. */
  toServicesText(trip: CarRentalServiceModel): string {
    // The services tell 23.0 from 23.
    return JSON.stringify([record.toJson(trip)]).replace(/"(lat|lng)":(-?\d+)(?=[,}])/g, '"$1":$2.0');
  },
};
