import type { MapPoint } from "toolkit/map.tsx";
import type { PlaceDetails, PlacePrediction } from "toolkit/places.ts";
import type { GeoAddress } from "../../models/geo_address_response.ts";
import type { LocationModel } from "../../models/location_model.ts";
import type { KnownPlace } from "./address_text.ts";

/** A view that finds places. What only a map needs may be missing. */
export interface AddressMapInterface {
  isLoading(isLoading: boolean): void;
  /** `place` is what is known of the location, unless it is just where the phone is. */
  onInitialLocationGetSuccess?(location: LocationModel, place?: KnownPlace): void;
  onGetCenterLocation?(centre: MapPoint): void;
  onAddressLoadSuccess?(address: GeoAddress): void;
  /** Nobody knows what lies at the last asked point, or the answer got lost. */
  onAddressUnknown?(why: { isLost: boolean }): void;
  /** A search or a choice gave nothing. */
  onAddressLoadError(): void;
  /** The last search found no place, or got no answer. */
  onNothingFound?(why: { isLost: boolean }): void;
  onAddressSearchSuccess(predictions: PlacePrediction[]): void;
  onAddressDetailsSuccess(place: PlaceDetails, fromScreen: string): void;
  onAddressListLoading(isLoading: boolean): void;
}
