/*
 * Lists the customer's current and past orders and requests, and fetches what there is to rate.
 * Each method takes the id and token from asCustomer, makes one GET request and has ask read the
 * reply with a model. Nothing is kept between calls, so a caller that pages through orders has to
 * keep track of the offset itself.
 */
import { OrderResponse } from "../models/order_response.ts";
import { RatingResponse } from "../models/rating_response.ts";
import { RequestResponse } from "../models/request_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { ask, asCustomer, type Reply } from "./reply.ts";

/**
 * Sent as the limit by getCurrentOrders alone; getPastOrders passes just its offset to the
 * address.
 */
const pageSize = 5;

interface CurrentOrders {
  offset: number;
  filter?: "ongoing";
  status?: "Initiated";
}

/** What the customer has ordered and asked for. */
export class OrderRepository {
  /** A page beyond the last is refused with code 404. */
  getCurrentOrders({ offset, filter, status }: CurrentOrders): Promise<Reply<OrderResponse>> {
    return asCustomer(({ id, token }) => {
      // A filter or status that the caller leaves out is undefined here, and undefined values
      // don't appear in the address.
      const query = { remember_token: token, offset, limit: pageSize, filter, status };
      return ask(OrderResponse, ApiClient.get(UrlUtils.currentOrders(id), query));
    });
  }

  getPastOrders({ offset }: { offset: number }): Promise<Reply<OrderResponse>> {
    return asCustomer(({ id, token }) =>
      ask(OrderResponse, ApiClient.get(UrlUtils.pastOrders(id, offset), { remember_token: token })),
    );
  }

  getCurrentOrdersHome(): Promise<Reply<OrderResponse>> {
    return asCustomer(({ id, token }) =>
      ask(OrderResponse, ApiClient.get(UrlUtils.currentOrdersHome(id), { remember_token: token })),
    );
  }

  /** What the stars ask, and the job to rate. */
  getCustomerRating(): Promise<Reply<RatingResponse>> {
    // The token goes in through the address builder, so no separate query is passed.
    return asCustomer(({ id, token }) => ask(RatingResponse, ApiClient.get(UrlUtils.getRating(id, token))));
  }

  getRequests(): Promise<Reply<RequestResponse>> {
    return asCustomer(({ id, token }) =>
      ask(RequestResponse, ApiClient.get(UrlUtils.requests(id), { remember_token: token })),
    );
  }
}
