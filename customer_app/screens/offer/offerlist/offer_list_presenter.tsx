/*
 * Fetches the offers for the customer's place and opens the details of a chosen one. The location
 * is awaited first because its coordinates are part of the request.
 */
import type { Offers } from "../../../models/offer_list_response.ts";
import { OfferRepository } from "../../../repository/offer_repository.ts";
import { type Reply, success } from "../../../repository/reply.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { OfferDetailsView } from "../../screens.tsx";

export class OfferListPresenter {
  private readonly repository = new OfferRepository();

  async getOffers(): Promise<Reply<Offers[]>> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await this.repository.getOfferList({ latitude: latitude!, longitude: longitude! });
    // A good reply without a list becomes an empty list, so the caller can tell "no offers" from a
    // failure, which passes through unchanged.
    return reply.ok ? success(reply.data.offers ?? []) : reply;
  }

  goToDetails(offerId: number | undefined): void {
    void NavigationUtil.goToNextScreen(<OfferDetailsView id={String(offerId)} source="fromOfferList" />);
  }
}
