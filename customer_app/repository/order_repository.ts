import { OrderResponse } from "../models/order_response.ts";
import { RatingResponse } from "../models/rating_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { handOver } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => void;
type OnSuccess<T> = (reply: T) => void;

/** The customer's orders. Each call ends in one of its callbacks. */
export class OrderRepository {
  async getCurrentOrdersHome(customerId: string, onError: OnError, onSuccess: OnSuccess<OrderResponse>): Promise<void> {
    const query = { remember_token: await SharedPreference.getValue("remember") };
    await handOver(OrderResponse, ApiClient.get(UrlUtils.currentOrdersHome(customerId), query), onError, onSuccess);
  }

  /** What the stars ask, and the job to rate. */
  async getCustomerRating(
    customerId: string,
    rememberToken: string,
    onError: OnError,
    onSuccess: OnSuccess<RatingResponse>,
  ): Promise<void> {
    await handOver(RatingResponse, ApiClient.get(UrlUtils.getRating(customerId, rememberToken)), onError, onSuccess);
  }
}
