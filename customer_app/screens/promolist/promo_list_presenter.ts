/*
 * Fetches the customer's promotions and turns their order round; a failed reply is passed on as it
 * came.
 */
import type { Promotions } from "../../models/promo_list_response.ts";
import { OfferRepository } from "../../repository/offer_repository.ts";
import { type Reply, success } from "../../repository/reply.ts";

export class PromoListPresenter {
  private readonly repository = new OfferRepository();

  /** The newest first. */
  async getPromos(): Promise<Reply<Promotions[]>> {
    const reply = await this.repository.getPromos();
    // A reply without a list counts as an empty list, and toReversed copies, so the reply's own
    // array keeps its order.
    return reply.ok ? success((reply.data.promotions ?? []).toReversed()) : reply;
  }
}
