import type { LocationModel } from "../../models/location_model.ts";

export interface LocationInterface {
  onShowLoading(isLoading: boolean): void;
  onRecentAddressFetch?(recent: LocationModel[]): void;
  onCurrentLocationSuccess(latitude: number, longitude: number): void;
  onCurrentLocationError(message: string): void;
}
