import type { Address } from "../../models/address_list_response.ts";

export interface AddNewAddressInterface {
  onError(message: string): void;
  onSuccessAddNewAddress(address: Address, isSave: 0 | 1): void;
  onContactFetchSuccess(receiver: { name: string; number: string }): void;
}
