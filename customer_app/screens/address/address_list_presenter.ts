import type { ViewContext } from "toolkit/view_state.ts";
import type { Address } from "../../models/address_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { answerOf } from "../../repository/answer_of.ts";
import { type Reply, success, whyRefused } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { addressDeleted } from "../orderjourney/cart_decisions.ts";
import type { AddressListInterface } from "./address_list_interface.ts";
import { homeAndOfficeFirst, withoutBlankOnes } from "./saved_addresses.ts";

export class AddressListPresenter {
  private readonly view: AddressListInterface;
  private readonly context: ViewContext;
  private readonly repository = new AddressRepository();

  constructor(view: AddressListInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  /** The newest come first, after Home and Office. */
  async getAddresses(): Promise<Reply<Address[]>> {
    const reply = await this.repository.getAddresses();
    if (!reply.ok) return reply;
    const newest = withoutBlankOnes(reply.data.addresses ?? []).toReversed();
    homeAndOfficeFirst(newest);
    return success(newest);
  }

  async deleteAddresses(id: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const reply = await this.context.whileLoading("Please wait...", async () => {
      const deleted = await this.repository.deleteAddress({ addressId: id });
      // The deletion of an address that is gone already is refused, too.
      const isGone = !deleted.ok && deleted.kind !== "unsent" && (await this.isGone(id));
      return isGone ? success(undefined) : deleted;
    });
    if (!reply.ok) return this.view.onAddressDeleteError(whyRefused(reply));
    // Orders of the cart may still name the deleted address, though the customer doesn't want it any more.
    await addressDeleted(CartDataManager.instance.cartId, id);
    this.view.onAddressDeleted(id);
  }

  private async isGone(id: number): Promise<boolean> {
    const reply = await answerOf(() => this.repository.getAddresses());
    return reply.ok && !reply.data.addresses?.some((address) => address.id === id);
  }
}
