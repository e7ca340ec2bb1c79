export interface AddressListInterface {
  onAddressDeleted(id: number): void;
  onAddressDeleteError(message: string): void;
}
