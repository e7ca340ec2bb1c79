import { OfferRepository } from "../../repository/offer_repository.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { addPromo } from "../offer/add_promo.ts";
import type { PromoListInterface } from "./promo_list_interface.ts";

export class PromoListPresenter {
  private readonly view: PromoListInterface;
  private readonly repository = new OfferRepository();

  constructor(view: PromoListInterface) {
    this.view = view;
  }

  async getPromos(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    const customer = (await SharedPreference.getValue("user_id")) ?? "";
    this.view.showLoader(true);
    await this.repository.getPromos(
      customer,
      () => this.view.onPromoLoadError(),
      ({ promotions }) => this.view.onPromoLoadSuccess(promotions ?? []),
    );
  }

  addPromo(promoCode: string): Promise<void> {
    return addPromo(this.view, promoCode);
  }
}
