import type { MapPoint } from "toolkit/map.tsx";
import { type PlacePrediction, placesClient } from "toolkit/places.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { failureOf, generalFailure, picked, type Reply, success } from "../../repository/reply.ts";
import { Config } from "../../utils/config.ts";
import { detailsOf } from "../location/look_up_place.ts";
import type { LocationMap } from "../location/location_map.ts";
import { namesHouse } from "../location/named_parts.ts";
import { beginsWith, liesIn } from "./address_text.ts";

export interface Area extends MapPoint {
  address: string;
  /** What the marketplace calls the neighbourhood there, if it has a name for it. */
  area: string | null | undefined;
}

/** Hardly a neighbourhood reaches farther from its middle: in degrees, some 3 km. */
const isNear = ({ lat, lng }: LocationMap, found: Area): boolean =>
  lat !== null && lng !== null && Math.hypot(found.lat - lat, found.lng - lng) < 0.03;

/**
 * A place as it counts when another area is typed for it. Of a saved one the map hasn't been asked yet where it lies, and whoever
 * leaves the house that the address names means that very house.
 */
export async function asMeant(place: LocationMap, house: string): Promise<Reply<LocationMap>> {
  const { address_object: saved, lat, lng } = place;
  const isLeft = namesHouse(place.address ?? "", place.house_no) && place.house_no?.trim() === house.trim();
  const isUnasked = saved && !place.area && lat !== null && lng !== null;
  const area = isUnasked ? await areaAt({ lat, lng }) : success(place.area);
  return picked(area, (known) => ({ ...place, area: known, isPointedAt: place.isPointedAt || isLeft }));
}

/** What the marketplace calls the neighbourhood at a point, if it has a name for it. */
async function areaAt({ lat: latitude, lng: longitude }: MapPoint): Promise<Reply<string | null | undefined>> {
  const reply = await new AddressRepository().getGeoAddress({ latitude, longitude });
  return !reply.ok && reply.kind === "refused" ? success(undefined) : picked(reply, ({ location }) => location?.area);
}

/**
 * Whether a place is already where its area was typed anew; `found` is where that lies, if any map knows it. Where the place's
 * own area isn't known, only a distance contradicts whoever has pointed there.
 */
export function isIn(place: LocationMap, typed: string, found: Area | undefined): boolean {
  const { address, area, isPointedAt = false } = place;
  const known = [address, area].join();
  // "Gulshan" is another word for Gulshan 2, though the map may show the middle of both.
  if (liesIn(known, typed)) return true;
  if (!found) return area ? liesIn(typed, area) : isPointedAt;
  return liesIn(known, found.area || typed) || (!area && isPointedAt && isNear(place, found));
}

/**
 * Whether a name that was written over a pin belongs to a place elsewhere. As a part of an address only that of a far
 * neighbourhood counts: houses and shops share their names, and who lives between two areas may name either.
 */
export async function isElsewhere(name: string, pin: LocationMap, { isPart }: { isPart: boolean }): Promise<boolean> {
  const reply = await findArea(name, liesIn, pin.area ?? "");
  const found = reply.ok ? reply.data : undefined;
  if (!found || isIn(pin, name, found)) return false;
  return !isPart || (liesIn(found.area ?? "", name) && !isNear(pin, found));
}

/**
 * Where an area lies that was typed. Nothing when no place has that very name: a similar one may be far away. Of several, the
 * one in the area `near` is meant.
 */
export async function findArea(name: string, bears = beginsWith, near = ""): Promise<Reply<Area | undefined>> {
  const places = placesClient(Config.mapSource);
  const predictions = await places.autocomplete(name, "bd");
  if (!predictions) return failureOf(undefined, generalFailure);
  const lineOf = ({ mainText, secondaryText }: PlacePrediction) => [mainText, secondaryText].join();
  const named = predictions.filter((place) => bears(lineOf(place), name));
  const { placeId } = named.find((place) => liesIn(lineOf(place), near)) ?? named[0] ?? {};
  if (!placeId) return success(undefined);
  const details = await detailsOf(places, placeId);
  if (!details.ok) return details;
  const { location, formattedAddress } = details.data;
  if (!location) return success(undefined);
  return picked(await areaAt(location), (area) => ({ ...location, address: formattedAddress || name, area }));
}
