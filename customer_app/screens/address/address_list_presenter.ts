import { AddressRepository } from "../../repository/address_repository.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { generalError } from "../../utils/networking/hand_over.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import type { AddressListInterface } from "./address_list_interface.ts";
import { withoutBlankOnes } from "./saved_addresses.ts";

export class AddressListPresenter {
  private readonly view: AddressListInterface;
  private readonly profileRepository = new ProfileRepository();
  private readonly addressRepository = new AddressRepository();

  constructor(view: AddressListInterface) {
    this.view = view;
  }

  async getAddresses(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    this.view.showLoader();
    await this.profileRepository.getAddresses(
      (await SharedPreference.getValue("user_id")) ?? "",
      (await SharedPreference.getValue("remember")) ?? "",
      () => this.view.onAddressListError(),
      ({ code, addresses }) => {
        const usable = code === 200 ? withoutBlankOnes(addresses ?? []) : [];
        if (usable.length) this.view.onAddressListSuccess(usable);
        else this.view.onAddressListError();
      },
    );
  }

  /** The address is gone at once, and comes back when the server keeps it. */
  async deleteAddresses(id: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.hideAddress(id, true);
    const failed = (message: string) => {
      this.view.hideAddress(id, false);
      this.view.onAddressDeleteError(message);
    };
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    await this.addressRepository.deleteAddress(userId, id, failed, ({ code }) => {
      if (code !== 200) return failed(generalError);
      const order = OrderDataManager.instance;
      if (order.selectedAddress?.id === id) order.isAddressChosen = false;
    });
  }
}
