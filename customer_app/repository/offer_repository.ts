import { realText } from "toolkit/model.ts";
import { CommonResponse } from "../models/common_response.ts";
import { OfferDetailsResponse } from "../models/offer_details_response.ts";
import { OfferListResponse } from "../models/offer_list_response.ts";
import { PromoListResponse } from "../models/promo_list_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { generalError, handOver } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type Success<T> = (reply: T) => void;
type Failure = (message: string) => void;

const token = () => SharedPreference.getValue("remember");

/** The marketplace's offers and the customer's own promo codes. Each call ends in one of its callbacks. */
export class OfferRepository {
  getOfferList(
    customerId: string,
    rememberToken: string,
    onFailure: Failure,
    onSuccess: Success<OfferListResponse>,
    latitude: number,
    longitude: number,
    { categoryId }: { categoryId?: number } = {},
  ): Promise<void> {
    const query = {
      user_type: "customer",
      user: customerId,
      remember_token: rememberToken,
      lat: realText(latitude),
      lng: realText(longitude),
      category: categoryId,
    };
    return handOver(OfferListResponse, ApiClient.get(UrlUtils.offers, query), onFailure, onSuccess);
  }

  async getOfferDetails(
    customerId: string,
    offerId: string,
    onFailure: Failure,
    onSuccess: Success<OfferDetailsResponse>,
  ): Promise<void> {
    const query = { remember_token: await token() };
    await handOver(OfferDetailsResponse, ApiClient.get(UrlUtils.offerDetails(customerId, offerId), query), onFailure, onSuccess);
  }

  async getPromos(customerId: string, onFailure: Failure, onSuccess: Success<PromoListResponse>): Promise<void> {
    const query = { remember_token: await token() };
    await handOver(PromoListResponse, ApiClient.get(UrlUtils.promos(customerId), query), onFailure, onSuccess);
  }

  /** Hands over every readable reply: whether the code was taken says the reply's own code. */
  async addPromo(
    customerId: string,
    promoCode: string,
    onFailure: Failure,
    onSuccess: Success<CommonResponse>,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    const query = { promo: promoCode, remember_token: await token(), lat: realText(latitude), lng: realText(longitude) };
    let reply: CommonResponse;
    try {
      reply = CommonResponse.fromJson(await ApiClient.post(UrlUtils.promos(customerId), query));
    } catch {
      return onFailure(generalError);
    }
    onSuccess(reply);
  }
}
