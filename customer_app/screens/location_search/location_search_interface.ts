import type { PlaceDetails, PlacePrediction } from "toolkit/places.ts";

export interface LocationSearchInterface {
  onShowLoading(isLoading: boolean): void;
  onAddressListLoading(isLoading: boolean): void;
  onAddressSearchSuccess(predictions: PlacePrediction[]): void;
  /** Nothing was found, or the answer got lost. */
  onAddressSearchError(why: { isLost: boolean }): void;
  onAddressDetailsSuccess(place: PlaceDetails): void;
}
