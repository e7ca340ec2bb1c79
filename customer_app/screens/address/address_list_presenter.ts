import type { Address } from "../../models/address_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { generalError, isUnknown, type Reply, success } from "../../repository/reply.ts";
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
    const reply = await this.repository.deleteAddress({ addressId: id });
    if (reply.ok || (isUnknown(reply) && (await this.isGone(id)))) {
      const order = OrderDataManager.instance;
      if (order.selectedAddress?.id === id) order.isAddressChosen = false;
    } else {
      this.view.hideAddress(id, false);
      this.view.onAddressDeleteError(generalError);
    }
  }

  private async isGone(id: number): Promise<boolean> {
    const reply = await this.repository.getAddresses();
    return reply.ok && !reply.data.addresses?.some((address) => address.id === id);
  }
}
