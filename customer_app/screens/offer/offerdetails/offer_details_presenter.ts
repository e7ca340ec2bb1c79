import type { Offer } from "../../../models/offer_details_response.ts";
import type { Offers } from "../../../models/offer_list_response.ts";
import { OfferRepository } from "../../../repository/offer_repository.ts";
import { generalError, refusal, type Reply, success } from "../../../repository/reply.ts";
import { LocationUtil } from "../../../utils/location_util.ts";

export class OfferDetailsPresenter {
  private readonly repository = new OfferRepository();

  async getOfferDetails(offerId: string): Promise<Reply<Offer>> {
    const reply = await this.repository.getOfferDetails({ offerId });
    if (!reply.ok) return reply;
    return reply.data.offer ? success(reply.data.offer) : refusal(reply.data.message || generalError, 404);
  }

  /** The home names vouchers, not their offers: gives the id of the offer. */
  async getOfferIdFromVoucherType(voucherId: string): Promise<Reply<string>> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await this.repository.getOfferList({ latitude: latitude!, longitude: longitude! });
    if (!reply.ok) return reply;
    const offers = reply.data.offers?.filter(({ type_id }) => String(type_id) === voucherId) ?? [];
    // What other offers are about is counted apart: a category can have the voucher's number.
    const isVoucher = ({ type }: Offers) => type?.toLowerCase() === "voucher";
    const { id } = offers.find(isVoucher) ?? offers[0] ?? {};
    return id === undefined ? refusal(generalError, 404) : success(String(id));
  }
}
