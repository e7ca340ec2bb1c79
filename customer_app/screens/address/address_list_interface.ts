import type { Address } from "../../models/address_list_response.ts";

export interface AddressListInterface {
  noInternet(): void;
  onGuestUser(): void;
  showLoader(): void;
  onAddressListError(): void;
  onAddressListSuccess(addresses: Address[]): void;
  /** Takes an address out of sight, or brings it back. */
  hideAddress(id: number, isHidden: boolean): void;
  onAddressDeleteError(message: string): void;
}
