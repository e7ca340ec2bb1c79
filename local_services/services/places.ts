/*
 * Tells where a point on the map lies, what is offered there, and serves the local map with its
 * search. Coordinates and tile numbers arrive as text and are turned into numbers before the
 * seed's places look them up. What is offered follows from two tables of exceptions, so a category
 * or service that isn't listed for a location counts as available there.
 */
import { Answer, type Incoming, refuse, route } from "../route.ts";
import type { LocationId } from "../seed/city_plan.ts";
import { addressAt, cityMap, findPlaces, houseTile, locationAt, placeById, streetTile } from "../seed/places.ts";
import { sale } from "../seed/sale.ts";

/** Categories that don't reach everywhere: no lorry fits into the lanes of the old town. */
const missing: Partial<Record<LocationId, number[]>> = { 12: [50, 60], 5: [42], 14: [34] };
/** Single services likewise. */
const missingServices: Partial<Record<LocationId, number[]>> = { 8: [205], 13: [12] };

/**
 * The text '[12, "13"]' gives the numbers 12 and 13. A missing or empty text gives an empty list,
 * and so does JSON that is no array.
 */
export function idsOf(text: string | undefined): number[] {
  const ids: unknown = text ? JSON.parse(text) : [];
  return Array.isArray(ids) ? ids.map(Number) : [];
}

/** Whether a category or a service of it is offered in a location. */
export function isOffered(location: LocationId, categoryId: number, serviceId?: number): boolean {
  // A missing category takes its services along: in location 12, nothing of category 50 is
  // offered. A single service can be missing while its category stays, as 205 in location 8.
  if (missing[location]?.includes(categoryId)) return false;
  return serviceId === undefined || !missingServices[location]?.includes(serviceId);
}

function currentLocation({ query, world }: Incoming) {
  const location = locationAt(Number(query.lat), Number(query.lng));
  if (!location) return refuse(404, "We are not serving in this location yet");
  return {
    code: 200,
    message: "Successful",
    location,
    service: idsOf(query.service).map((id) => {
      // The service's own category is looked up so that both tables apply to it. An id without a
      // category there is reported as not available.
      const category = world.part(sale).service(id)?.category_id;
      return { id, is_available: category && isOffered(location.id, category, id) ? 1 : 0 };
    }),
    category: [...new Set(idsOf(query.category))].map((id) => ({ id, is_available: isOffered(location.id, id) ? 1 : 0 })),
  };
}

/**
 * Wraps a drawing function into a route handler, so that street and house tiles read column and
 * row from the path in the same way.
 */
const tile = (draw: (column: number, row: number) => object) =>
  ({ params }: Incoming) => draw(Number(params.column), Number(params.row));

export const routes = [
  route("GET", "/marketplace/v1/geo/geocode/reverse", ({ headers, query }) => {
    if (!headers["app-id"] || !headers["app-secret"]) return new Answer(401, { code: 401, message: "Unknown application" });
    const found = addressAt(Number(query.lat), Number(query.lng));
    if (!found) return refuse(404, "No address found");
    const { location: _, ...location } = found;
    return { code: 200, message: "Successful", location };
  }),
  route("GET", "/marketplace/v2/locations/current", currentLocation),

  // The local map and its search.
  route("GET", "/search/places", ({ query }) => findPlaces(query.text ?? "").map(({ id, name, where }) => ({ id, name, where }))),
  route("GET", "/search/places/:id", ({ params }) => placeById(params.id!) ?? new Answer(404, { message: "No such place" })),
  route("GET", "/search/map", cityMap),
  route("GET", "/search/map/streets/:column/:row", tile(streetTile)),
  route("GET", "/search/map/houses/:column/:row", tile(houseTile)),
];
