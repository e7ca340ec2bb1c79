/*
 * Loads the addresses an order can go to and leads from the address chooser to the map, the saved
 * list or the contacts. Addresses are written to the shared `OrderDataManager`, where the screens
 * read them, while a picked contact goes back through the view interface. `getDeliverAddress`
 * resolves to true or an error, so its caller learns of a failure without the order having been
 * changed.
 */
import type { ViewContext } from "toolkit/view_state.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { listOf, loaded } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { followInHome } from "../address/edited_address.ts";
import { chooseContact, receiverOf } from "../address/receiver_contact.tsx";
import { withoutBlankOnes } from "../address/saved_addresses.ts";
import { addressStep } from "../location/address_step.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { AddressMapView, SavedAddressView } from "../screens.tsx";
import type { DeliveryAddressInterface } from "./delivery_address_interface.ts";

export class DeliveryAddressPresenter {
  private readonly view: DeliveryAddressInterface;
  private readonly cameFromCheckout: boolean;
  private readonly repository = new AddressRepository();

  constructor(view: DeliveryAddressInterface, cameFromCheckout: boolean) {
    this.view = view;
    this.cameFromCheckout = cameFromCheckout;
  }

  /** Fills the order's addresses. Without an answer they stay as they are. */
  async getDeliverAddress(): Promise<true | Error> {
    // Needed first: the request and `followInHome` both work with this location.
    const location = await LocationUtil.checkLocation();
    const services = ServiceDataManager.instance;
    const reply = await this.repository.getDeliveryAddresses({
      categoryIds: services.selectedCategoryIds,
      serviceIds: services.selectedServiceIds,
      latitude: location.latitude,
      longitude: location.longitude,
    });
    const addresses = listOf(reply, (data) => data.addresses);
    // Leaves before the order is touched, which is what keeps its earlier addresses.
    if (!addresses.ok) return loaded(addresses);
    await followInHome(addresses.data, location);
    const usable = withoutBlankOnes(addresses.data);
    // With no usable address left, the order also keeps the list it had, and the result is still
    // true.
    if (usable.length) {
      const order = OrderDataManager.instance;
      order.deliveryAddresses = usable;
      // Looking at the addresses changes nothing about an order that has one.
      if (!order.selectedAddress?.id) await new OrderJourneyManager().suggestAddress();
    }
    return true;
  }

  navigateToAddNewDeliveryAddress({ navigator, entry }: ViewContext): void {
    const map = (
      <AddressMapView
        address={OrderDataManager.instance.selectedAddress}
        isEditFromCheckout={this.cameFromCheckout}
        fromScreen="from OrderJourney"
        purpose="toDeliveryAddressSet"
      />
    );
    // Replaces the chooser's own entry, so going back from the map does not lead to the chooser.
    // `addressStep()` marks the new page as the same step of the journey.
    navigator.replace(entry, map, { args: addressStep() });
  }

  /** The full list takes the place of the short one. */
  navigateToSavedAddress({ navigator, entry }: ViewContext): void {
    navigator.replace(entry, <SavedAddressView cameFromCheckout={this.cameFromCheckout} />, { args: addressStep() });
  }

  /**
   * The view hears nothing when no contact was chosen or when no receiver can be made of it, so
   * the receiver shown before stays.
   */
  async navigateToContactPermissionView(): Promise<void> {
    const contact = await chooseContact();
    const receiver = contact && receiverOf(contact);
    if (receiver) this.view.onContactFetchSuccess(receiver);
  }
}
