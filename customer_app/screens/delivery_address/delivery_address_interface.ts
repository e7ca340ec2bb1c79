/**
 * Takes the name and number of a contact picked as receiver.
 */
export interface DeliveryAddressInterface {
  onContactFetchSuccess(receiver: { name: string; number: string }): void;
}
