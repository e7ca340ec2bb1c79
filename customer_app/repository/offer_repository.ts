import { type ModelCodec, realText } from "toolkit/model.ts";
import { CommonResponse } from "../models/common_response.ts";
import { OfferDetailsResponse } from "../models/offer_details_response.ts";
import { OfferListResponse } from "../models/offer_list_response.ts";
import { PromoListResponse } from "../models/promo_list_response.ts";
import { ApiClient, type Query } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type Success<T> = (reply: T) => void;
type Failure = (message: string) => void;

const failed = "An Error Has Occurred!";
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
    return load(OfferListResponse, UrlUtils.offers, query, onFailure, onSuccess);
  }

  async getOfferDetails(
    customerId: string,
    offerId: string,
    onFailure: Failure,
    onSuccess: Success<OfferDetailsResponse>,
  ): Promise<void> {
    const query = { remember_token: await token() };
    await load(OfferDetailsResponse, UrlUtils.offerDetails(customerId, offerId), query, onFailure, onSuccess);
  }

  async getPromos(customerId: string, onFailure: Failure, onSuccess: Success<PromoListResponse>): Promise<void> {
    const query = { remember_token: await token() };
    await load(PromoListResponse, UrlUtils.promos(customerId), query, onFailure, onSuccess);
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
      return onFailure(failed);
    }
    onSuccess(reply);
  }
}

async function load<T extends { code?: number; message?: string }>(
  form: ModelCodec<T>,
  url: string,
  query: Query,
  onFailure: Failure,
  onSuccess: Success<T>,
): Promise<void> {
  let reply: T;
  try {
    reply = form.fromJson(await ApiClient.get(url, query));
  } catch (error) {
    return onFailure(error instanceof Error ? error.message : String(error));
  }
  if (reply.code === 200) onSuccess(reply);
  else onFailure(reply.message ?? failed);
}
