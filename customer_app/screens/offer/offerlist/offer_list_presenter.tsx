import { OfferRepository } from "../../../repository/offer_repository.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { OfferDetailsView } from "../../screens.tsx";
import type { OfferListInterface } from "./offer_list_interface.ts";

export class OfferListPresenter {
  private readonly view: OfferListInterface;
  private readonly repository = new OfferRepository();

  constructor(view: OfferListInterface) {
    this.view = view;
  }

  async getOffers(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    const customer = (await SharedPreference.getValue("user_id")) ?? "";
    const token = (await SharedPreference.getValue("remember")) ?? "";
    const { latitude, longitude } = await LocationUtil.checkLocation();
    this.view.showLoader(true);
    await this.repository.getOfferList(
      customer,
      token,
      () => this.view.onOfferListError(),
      ({ offers }) => this.view.onOfferListSuccess(offers ?? []),
      latitude!,
      longitude!,
    );
  }

  goToDetails(offerId: number | undefined): void {
    void NavigationUtil.goToNextScreen(<OfferDetailsView id={String(offerId)} source="fromOfferList" />);
  }
}
