import type { ModelCodec } from "toolkit/model.ts";
import { OrderResponse } from "../models/order_response.ts";
import { RatingResponse } from "../models/rating_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => void;
type OnSuccess<T> = (reply: T) => void;

/** The customer's orders. Each call ends in one of its callbacks. */
export class OrderRepository {
  async getCurrentOrdersHome(customerId: string, onError: OnError, onSuccess: OnSuccess<OrderResponse>): Promise<void> {
    const query = { remember_token: await SharedPreference.getValue("remember") };
    await load(OrderResponse, ApiClient.get(UrlUtils.currentOrdersHome(customerId), query), onError, onSuccess);
  }

  /** What the stars ask, and the job to rate. */
  async getCustomerRating(
    customerId: string,
    rememberToken: string,
    onError: OnError,
    onSuccess: OnSuccess<RatingResponse>,
  ): Promise<void> {
    await load(RatingResponse, ApiClient.get(UrlUtils.getRating(customerId, rememberToken)), onError, onSuccess);
  }
}

/** Hands over only a reply with code 200. */
async function load<T extends { code?: number; message?: string }>(
  form: ModelCodec<T>,
  call: Promise<unknown>,
  onError: OnError,
  onSuccess: OnSuccess<T>,
): Promise<void> {
  let reply: T;
  try {
    reply = form.fromJson(await call);
  } catch (error) {
    return onError(error instanceof Error ? error.message : String(error));
  }
  if (reply.code === 200) onSuccess(reply);
  else onError(reply.message ?? "An Error Has Occurred!");
}
