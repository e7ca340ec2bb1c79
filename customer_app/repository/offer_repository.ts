/*
 * Reads offers and promo codes for the signed-in customer, and adds a code. Each method gets the
 * customer's id and token from `asCustomer`. The three reads hand their call straight to `ask`,
 * while `addPromo` goes through `makeOnce` and uses `getPromos` to find out whether a code whose
 * answer got lost was added after all.
 */
import { CommonResponse } from "../models/common_response.ts";
import { OfferDetailsResponse } from "../models/offer_details_response.ts";
import { OfferListResponse } from "../models/offer_list_response.ts";
import { PromoListResponse, type Promotions } from "../models/promo_list_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { makeOnce } from "./make_once.ts";
import { asCustomer, ask, generalError, listOf, picked, type Reply } from "./reply.ts";

/** The marketplace's offers and the customer's own promo codes. */
export class OfferRepository {
  getOfferList({ categoryId, ...place }: Place & { categoryId?: number }): Promise<Reply<OfferListResponse>> {
    return asCustomer(({ id, token }) => {
      // Here the customer's id is part of the query, whereas the other URLs are built from it.
      const customer = { user_type: "customer", user: id, remember_token: token };
      const query = { ...customer, ...placeTexts(place), category: categoryId };
      return ask(OfferListResponse, ApiClient.get(UrlUtils.offers, query));
    });
  }

  getOfferDetails({ offerId }: { offerId: string }): Promise<Reply<OfferDetailsResponse>> {
    return asCustomer(({ id, token }) =>
      ask(OfferDetailsResponse, ApiClient.get(UrlUtils.offerDetails(id, offerId), { remember_token: token })),
    );
  }

  getPromos(): Promise<Reply<PromoListResponse>> {
    return asCustomer(({ id, token }) =>
      ask(PromoListResponse, ApiClient.get(UrlUtils.promos(id), { remember_token: token })),
    );
  }

  /** Known not to be added is a refusal. */
  addPromo({ promoCode, ...place }: Place & { promoCode: string }): Promise<Reply<CommonResponse>> {
    return asCustomer(async ({ id, token }) => {
      const query = { promo: promoCode, remember_token: token, ...placeTexts(place) };
      // Ignores case, and blanks around what was typed: " new " matches "NEW". A promotion without
      // a voucher or a code gives undefined and never matches.
      const isIt = ({ voucher }: Promotions) => voucher?.code?.toUpperCase() === promoCode.trim().toUpperCase();
      // The id is kept in plain text, so it names only the customer; the typed code goes into
      // `wish`, which stays in memory.
      const reply = await makeOnce({
        id: `promo code of ${id}`,
        wish: promoCode,
        send: () => ask(CommonResponse, ApiClient.post(UrlUtils.promos(id), query), generalError),
        // Needs no earlier ids, since a code that is in the list serves the customer whenever it
        // was added. A list that can't be read stays a failure, which `makeOnce` reports as
        // unanswered.
        find: async () => {
          const codes = listOf(await this.getPromos(), ({ promotions }) => promotions);
          return picked(codes, (all) => (all.some(isIt) ? { code: 200, message: "Promo code added" } : undefined));
        },
        failure: "The promo code wasn’t added. Please try again.",
      });
      // The service takes no code twice: another try needn't wait until the list can be read.
      if (!reply.ok) await reply.makeAnyway?.();
      // The caller still gets the outcome of this try; giving up only clears the way for the next.
      return reply;
    });
  }
}
