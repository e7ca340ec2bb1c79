import type { Address } from "../../models/address_list_response.ts";
import type { LocationMap } from "../location/location_map.ts";

export interface AddNewAddressInterface {
  showLoader(isLoading: boolean): void;
  /** Lets the customer point at the place. Nothing when they turn back. */
  chooseOnMap(): Promise<LocationMap | undefined>;
  onError(message: string): void;
  onSuccessAddNewAddress(address: Address, isSave: 0 | 1): void;
  onContactFetchSuccess(receiver: { name: string; number: string }): void;
}
