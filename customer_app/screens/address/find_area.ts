import type { MapPoint } from "toolkit/map.tsx";
import { placesClient } from "toolkit/places.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { failureOf, generalFailure, picked, type Reply, success } from "../../repository/reply.ts";
import { Config } from "../../utils/config.ts";
import { detailsOf } from "../location/look_up_place.ts";
import type { LocationMap } from "../location/location_map.ts";
import { namesHouse } from "../location/named_parts.ts";
import { beginsWith, liesIn } from "./address_text.ts";

export interface Area extends MapPoint {
  address: string;
  /** What the marketplace calls the neighbourhood there. */
  area: string;
}

/** In degrees, some 3 km: hardly a neighbourhood reaches farther from its middle. */
const reach = 0.03;

/**
 * A place as it counts against another area that is typed for it. The map hasn't been asked yet where a saved one lies, and
 * whoever leaves the house that the address names means that very house.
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
export function isIn({ address, area, lat, lng, isPointedAt = false }: LocationMap, typed: string, found: Area | undefined): boolean {
  if (!found) return area ? liesIn(typed, area) : isPointedAt;
  const isOpen = !area && isPointedAt && lat !== null && lng !== null;
  return liesIn([address, area].join(), found.area) || (isOpen && Math.hypot(found.lat - lat, found.lng - lng) < reach);
}

/** Where an area lies that was typed. Nothing when no place has that very name: a similar one may be far away. */
export async function findArea(name: string): Promise<Reply<Area | undefined>> {
  const places = placesClient(Config.mapSource);
  const predictions = await places.autocomplete(name, "bd");
  if (!predictions) return failureOf(undefined, generalFailure);
  const named = predictions.find(({ mainText, secondaryText }) => beginsWith([mainText, secondaryText].join(), name));
  if (!named?.placeId) return success(undefined);
  const details = await detailsOf(places, named.placeId);
  if (!details.ok) return details;
  const { location, formattedAddress } = details.data;
  if (!location) return success(undefined);
  return picked(await areaAt(location), (area) => ({ ...location, address: formattedAddress || name, area: area || name }));
}
