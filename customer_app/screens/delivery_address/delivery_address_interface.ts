export interface DeliveryAddressInterface {
  showLoader(isLoading: boolean): void;
  onContactFetchSuccess(receiver: { name: string; number: string }): void;
}
