import type { MapPoint } from "toolkit/map.tsx";
import { placesClient } from "toolkit/places.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { failureOf, generalFailure, type Reply, success } from "../../repository/reply.ts";
import { Config } from "../../utils/config.ts";
import { detailsOf } from "../location/look_up_place.ts";
import type { LocationMap } from "../location/location_map.ts";
import { beginsWith, liesIn } from "./address_text.ts";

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
  const around = await new AddressRepository().getGeoAddress({ latitude: location.lat, longitude: location.lng });
  if (!around.ok && around.kind !== "refused") return around;
  const area = (around.ok && around.data.location?.area) || name;
  return success({ ...location, address: formattedAddress || name, area });
}
