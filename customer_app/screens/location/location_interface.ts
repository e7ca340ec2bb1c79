import type { Address } from "../../models/address_list_response.ts";
import type { LocationModel } from "../../models/location_model.ts";

export interface LocationInterface {
  onShowLoading(isLoading: boolean): void;
  onRecentAddressFetch?(recent: LocationModel[]): void;
  onAddressListSuccess?(addresses: Address[]): void;
  onAddressListError?(): void;
  onCurrentLocationSuccess(latitude: number, longitude: number): void;
  onCurrentLocationError(message: string): void;
}
