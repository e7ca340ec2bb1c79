import { refuse } from "../route.ts";
import { picture, serviceOf } from "./catalogue.ts";
import { addressAt } from "./places.ts";
import type { PricedLine, Sale } from "./sale.ts";

/** Where a rented car drives, and why it costs more at times. Part of its order. */
export interface Trip {
  pickUp: Stop;
  /** None inside the city. */
  destination?: Stop;
  surcharge?: { percentage: number; amount: number };
}

interface Stop {
  address: string;
  thana: string;
}

interface Point {
  lat: number;
  lng: number;
}

/** A trip as the app sends it: a list of one, as a text. */
export interface WantedTrip {
  category_id: number;
  id: number;
  quantity: number;
  /** The place of the chosen car among those offered; none before one is chosen. */
  option: number[] | null;
  pick_up_address: string | null;
  pick_up_location_geo: Point;
  destination_address: string | null;
  destination_location_geo?: Point;
}

const cars = [
  { name: "Sedan", seats: 4, info: "Air-conditioned, with room for two suitcases", image: "rental_sedan" },
  { name: "SUV", seats: 6, info: "Air-conditioned, high above bad roads", image: "rental_suv" },
  { name: "Microbus", seats: 10, info: "Air-conditioned, for the whole family", image: "rental_microbus" },
];

/** In percent of the usual price; the catalogue's prices have it in them. */
const surcharges: Record<string, number> = { "2221 0": 20, "2231 1": 12.5 };

const fuel = ["Driver", "Fuel"];
export const terms: Record<number, { include: string[]; exclude: string[] }> = {
  2221: { include: [...fuel, "5 hours", "50 km"], exclude: ["Each further hour: ৳350", "Each further km: ৳25", "Tolls and parking"] },
  2222: { include: [...fuel, "10 hours", "100 km"], exclude: ["Each further hour: ৳350", "Each further km: ৳25", "Tolls and parking"] },
  2231: { include: [...fuel, "One stop of 30 minutes"], exclude: ["Tolls, ferries and parking", "Waiting: ৳300 an hour"] },
  2232: { include: [...fuel, "4 hours at the destination"], exclude: ["Tolls, ferries and parking", "Each further hour: ৳300", "A night for the driver: ৳1,000"] },
  2233: { include: ["Driver", "10 hours"], exclude: ["Fuel", "Tolls, ferries and parking"] },
};

function surchargeOf({ id, option, price }: PricedLine): Trip["surcharge"] {
  const percentage = surcharges[`${id} ${option[0]}`];
  return percentage ? { percentage, amount: price - price / (1 + percentage / 100) } : undefined;
}

export function wantedTrip(services: string | undefined): WantedTrip | undefined {
  try {
    const [trip]: (WantedTrip | undefined)[] = JSON.parse(services ?? "[]");
    const point = trip?.pick_up_location_geo;
    const isTrip = trip && serviceOf(trip.id)?.category_id === trip.category_id && terms[trip.id];
    return isTrip && typeof point?.lat === "number" && typeof point.lng === "number" ? trip : undefined;
  } catch {
    return undefined;
  }
}

/** Why no car drives there, if so: by codes of its own. */
function refusalOf({ category_id, pick_up_location_geo: from, destination_location_geo: to }: WantedTrip) {
  const isInCity = (point: Point) => addressAt(point.lat, point.lng)?.address.includes("Dhaka") ?? false;
  const isInside = category_id === 222;
  if (!isInCity(from)) return isInside && addressAt(from.lat, from.lng) ? refuse(700, "Outside of the city") : refuse(701, "Not served yet");
  if (addressAt(from.lat, from.lng)?.location === null) return refuse(701, "Not served yet");
  if (isInside) return undefined;
  if (!to) return refuse(400, "Where does the trip go?");
  return isInCity(to) ? refuse(702, "Within the city") : undefined;
}

/** The cars for a trip. A booking names its car by the place in this list. */
export function offerFor(trip: WantedTrip, shop: Sale) {
  const refusal = refusalOf(trip);
  if (refusal) return refusal;
  // Everybody wants to leave the old town at once.
  const isEngaged = addressAt(trip.pick_up_location_geo.lat, trip.pick_up_location_geo.lng)?.location === 12;
  const offered = cars.map(({ name, seats, info, image }, at) => {
    const line = shop.priced({ id: trip.id, option: [at], quantity: 1 });
    const { price, discount } = line;
    const surcharge = surchargeOf(line);
    return {
      name,
      image: picture(image),
      number_of_seats: String(seats),
      info,
      discounted_price: price - discount,
      original_price: price,
      discount,
      calculated_discount_amount: discount,
      quantity: 1,
      is_surcharge_applied: surcharge ? 1 : 0,
      is_vat_applicable: 0,
      vat_percentage: 0,
      surcharge_percentage: surcharge?.percentage,
      surcharge_amount: surcharge?.amount,
      // The bill adds the surcharge to it.
      unit_price: price - (surcharge?.amount ?? 0),
      zelvo_contribution: 0,
      partner_contribution: discount,
      is_discount_percentage: 0,
    };
  });
  return { code: 200, message: "Successful", cars: isEngaged ? [] : offered };
}

const stopAt = (address: string | null, { lat, lng }: Point): Stop => ({ address: address ?? "", thana: addressAt(lat, lng)?.area ?? "" });

export function orderedTrip(trip: WantedTrip, shop: Sale): Trip {
  const { pick_up_location_geo: from, destination_location_geo: to } = trip;
  return {
    pickUp: stopAt(trip.pick_up_address, from),
    destination: to && stopAt(trip.destination_address, to),
    surcharge: surchargeOf(shop.priced({ id: trip.id, option: trip.option ?? [], quantity: 1 })),
  };
}
