import type { MapPoint } from "toolkit/map.tsx";
import { placesClient } from "toolkit/places.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { failureOf, generalFailure, type Reply, success } from "../../repository/reply.ts";
import { Config } from "../../utils/config.ts";
import { detailsOf } from "../location/look_up_place.ts";
import type { LocationMap } from "../location/location_map.ts";
import { beginsWith, isNumbered, liesIn } from "./address_text.ts";

export interface Area extends MapPoint {
  address: string;
  /** What the marketplace calls the neighbourhood there. */
  area: string;
}

/** In degrees, some 3 km: hardly a neighbourhood reaches farther from its middle. */
const reach = 0.03;

/** Where the map names no area, only a distance contradicts whoever has pointed there. */
export function isIn({ address, area, lat, lng, isGuessed }: LocationMap, found: Area): boolean {
  const isOpen = !area && !isGuessed && lat !== null && lng !== null;
  return liesIn([address, area].join(), found.area) || (isOpen && Math.hypot(found.lat - lat, found.lng - lng) < reach);
}

/**
 * Whether an address that was written over a pin names a place elsewhere: it was a search then, and nothing was chosen. In a
 * longer one only a neighbourhood counts, for houses and shops share their names.
 */
export async function isElsewhere(written: string, pin: LocationMap): Promise<boolean> {
  const known = [pin.address, pin.area].join();
  const names = written.split(",").filter((piece) => !isNumbered(piece) && !liesIn(known, piece));
  for (const name of names) {
    const reply = await findArea(name, liesIn);
    const found = reply.ok ? reply.data : undefined;
    if (found && !isIn(pin, found) && (name === written || liesIn(found.area, name))) return true;
  }
  return false;
}

/** Where an area lies that was typed. Nothing when no place has that very name: a similar one may be far away. */
export async function findArea(name: string, isNamed = beginsWith): Promise<Reply<Area | undefined>> {
  const places = placesClient(Config.mapSource);
  const predictions = await places.autocomplete(name, "bd");
  if (!predictions) return failureOf(undefined, generalFailure);
  const named = predictions.find(({ mainText, secondaryText }) => isNamed([mainText, secondaryText].join(), name));
  if (!named?.placeId) return success(undefined);
  const details = await detailsOf(places, named.placeId);
  if (!details.ok) return details;
  const { location, formattedAddress } = details.data;
  if (!location) return success(undefined);
  const around = await new AddressRepository().getGeoAddress({ latitude: location.lat, longitude: location.lng });
  if (!around.ok && around.kind !== "refused") return around;
  const area = (around.ok && around.data.location?.area) || name;
  return success({ ...location, address: formattedAddress || name, area });
}
