import { type OrderChoices, OrderDataManager } from "../screens/orderjourney/order_data_manager.ts";

/** The customer says so much of who takes the order, where, and the note, as the screens hear it. */
export function choose({ contactName, contactMobile, selectedAddress, additionalInfo }: Partial<OrderChoices>): void {
  const order = OrderDataManager.instance;
  if (contactName) order.chooseReceiver(contactName, contactMobile ?? order.contactMobile);
  if (selectedAddress) order.chooseAddress(selectedAddress);
  if (additionalInfo !== undefined) order.writeNote(additionalInfo);
}
