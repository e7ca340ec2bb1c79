import type { PlaceDetails, PlacePrediction } from "toolkit/places.ts";

export interface LocationSearchInterface {
  onShowLoading(isLoading: boolean): void;
  onAddressListLoading(isLoading: boolean): void;
  onAddressSearchSuccess(predictions: PlacePrediction[]): void;
  onAddressSearchError(): void;
  onAddressDetailsSuccess(place: PlaceDetails): void;
}
