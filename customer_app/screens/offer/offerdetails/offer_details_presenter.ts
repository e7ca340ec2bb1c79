import type { Offers } from "../../../models/offer_list_response.ts";
import { OfferRepository } from "../../../repository/offer_repository.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { addPromo } from "../add_promo.ts";
import type { OfferDetailsInterface } from "./offer_details_interface.ts";

export class OfferDetailsPresenter {
  private readonly view: OfferDetailsInterface;
  private readonly repository = new OfferRepository();

  constructor(view: OfferDetailsInterface) {
    this.view = view;
  }

  /** The home names vouchers: `isVoucher` tells that the id is one's and not the offer's. */
  async getOfferDetails(id: string, isVoucher: boolean): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    const customer = (await SharedPreference.getValue("user_id")) ?? "";
    this.view.showLoader(true);
    const offerId = isVoucher ? await this.getOfferIdFromVoucherType(customer, id) : id;
    if (!offerId) return this.view.onOfferDetailsError();
    if (isVoucher) this.view.onOfferIdGet(offerId);
    await this.repository.getOfferDetails(
      customer,
      offerId,
      () => this.view.onOfferDetailsError(),
      ({ offer }) => (offer ? this.view.onOfferDetailsSuccess(offer) : this.view.onOfferDetailsError()),
    );
  }

  private async getOfferIdFromVoucherType(customer: string, voucherId: string): Promise<string | undefined> {
    const offers = await this.getOffers(customer);
    // What other offers are about is counted apart: a category can have the voucher's number.
    const isVoucher = ({ type = "voucher" }: Offers) => type.toLowerCase() === "voucher";
    return offers.find((offer) => isVoucher(offer) && String(offer.type_id) === voucherId)?.id?.toString();
  }

  private async getOffers(customer: string): Promise<Offers[]> {
    const token = (await SharedPreference.getValue("remember")) ?? "";
    const { latitude, longitude } = await LocationUtil.checkLocation();
    let found: Offers[] = [];
    await this.repository.getOfferList(customer, token, () => {}, ({ offers }) => (found = offers ?? []), latitude!, longitude!);
    return found;
  }

  addPromo(promoCode: string): Promise<void> {
    return addPromo(this.view, promoCode);
  }
}
