export interface AddressListInterface {
  hideAddress(id: number, isHidden: boolean): void;
  onAddressDeleteError(message: string): void;
}
