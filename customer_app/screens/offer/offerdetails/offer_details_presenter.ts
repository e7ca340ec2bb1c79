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
    return reply.data.offer ? success(reply.data.offer) : refusal(reply.data.message ?? generalError);
  }

  /** The home names vouchers, not their offers. */
  async getOfferIdFromVoucherType(voucherId: string): Promise<string | undefined> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const { data } = await this.repository.getOfferList({ latitude: latitude!, longitude: longitude! });
    // What other offers are about is counted apart: a category can have the voucher's number.
    const isVoucher = ({ type = "voucher" }: Offers) => type.toLowerCase() === "voucher";
    return data?.offers?.find((offer) => isVoucher(offer) && String(offer.type_id) === voucherId)?.id?.toString();
  }
}
