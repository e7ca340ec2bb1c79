import { AddressRepository } from "../../repository/address_repository.ts";
import { generalError } from "../../utils/networking/hand_over.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import type { AddressListInterface } from "./address_list_interface.ts";
import { withoutBlankOnes } from "./saved_addresses.ts";

export class AddressListPresenter {
  private readonly view: AddressListInterface;
  private readonly addressRepository = new AddressRepository();

  constructor(view: AddressListInterface) {
    this.view = view;
  }

  async getAddresses(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    this.view.showLoader();
    const { data } = await this.addressRepository.getAddresses();
    const usable = withoutBlankOnes(data?.addresses ?? []);
    if (usable.length) this.view.onAddressListSuccess(usable);
    else this.view.onAddressListError();
  }

  /** The address is gone at once, and comes back when the server keeps it. */
  async deleteAddresses(id: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.hideAddress(id, true);
    if ((await this.addressRepository.deleteAddress({ addressId: id })).ok) {
      const order = OrderDataManager.instance;
      if (order.selectedAddress?.id === id) order.isAddressChosen = false;
    } else {
      this.view.hideAddress(id, false);
      this.view.onAddressDeleteError(generalError);
    }
  }
}
