import type { Address } from "../../models/address_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { generalError, type Reply, success } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import type { AddressListInterface } from "./address_list_interface.ts";
import { homeAndOfficeFirst, withoutBlankOnes } from "./saved_addresses.ts";

export class AddressListPresenter {
  private readonly view: AddressListInterface;
  private readonly repository = new AddressRepository();

  constructor(view: AddressListInterface) {
    this.view = view;
  }

  /** The newest come first, after Home and Office. */
  async getAddresses(): Promise<Reply<Address[]>> {
    const reply = await this.repository.getAddresses();
    if (!reply.ok) return reply;
    const newest = withoutBlankOnes(reply.data.addresses ?? []).toReversed();
    homeAndOfficeFirst(newest);
    return success(newest);
  }

  /** The address is gone at once, and comes back when the server keeps it. */
  async deleteAddresses(id: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.hideAddress(id, true);
    if ((await this.repository.deleteAddress({ addressId: id })).ok) {
      const order = OrderDataManager.instance;
      if (order.selectedAddress?.id === id) order.isAddressChosen = false;
    } else {
      this.view.hideAddress(id, false);
      this.view.onAddressDeleteError(generalError);
    }
  }
}
