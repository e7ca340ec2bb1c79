import { OrderPromoListResponse, type ValidPromotions } from "../models/order_promo_list_response.ts";
import { PlaceOrderBody } from "../models/place_order/place_order_body.ts";
import { PlaceOrderResponse } from "../models/place_order/place_order_response.ts";
import { PreferredPartnersResponse } from "../models/preferred_partners_response.ts";
import { ScheduleResponse } from "../models/schedule_response.ts";
import { ScheduleDataManager } from "../screens/orderjourney/schedule_data_manager.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, failureOf, picked, read, refusal, type Reply, success } from "./reply.ts";

const salesChannel = "App";
const offeredDays = 14;

/** One category's services as they would be ordered, and where and when. */
export interface PromotedOrder {
  categoryId: number;
  categoryName?: string;
  /** The services as a JSON text. */
  services: string;
  /** Something among them gets its price after an inspection. */
  hasOpenPrice?: boolean;
  latitude: number | null;
  longitude: number | null;
  locationId: number | null;
  date: string;
  time: string;
}

/** The marketplace calls that lead to an order. */
export class OrderJourneyRepository {
  /** The days and slots of a category, from the phone's memory when some are left there. */
  async getSchedules({ categoryId }: { categoryId: number }): Promise<Reply<ScheduleResponse>> {
    const kept = ScheduleDataManager.instance.categoryWiseSchedules(categoryId);
    if (kept.length) return success({ code: 200, message: "Success", dates: kept });
    const reply = await ask(ScheduleResponse, ApiClient.get(UrlUtils.schedules(), { category: categoryId, limit: offeredDays }));
    if (reply.ok) ScheduleDataManager.instance.setCategoryWiseSchedules(categoryId, reply.data.dates ?? []);
    return reply;
  }

  /** The days and slots of one provider, asked for anew each time. */
  getSchedulesWithPartner(asked: { partnerId: number | null; categoryId: number | null }): Promise<Reply<ScheduleResponse>> {
    const query = { category: asked.categoryId, partner: asked.partnerId, limit: offeredDays };
    return ask(ScheduleResponse, ApiClient.get(UrlUtils.schedules(), query));
  }

  /** The promotions that apply. The marketplace refuses when there is none. */
  getOrderPromoList(order: PromotedOrder): Promise<Reply<OrderPromoListResponse>> {
    return asCustomer(async ({ id, token }) => {
      const body = { ...promoted(order), remember_token: token };
      const reply = await ask(promotionsOf(order), ApiClient.post(UrlUtils.orderPromoList(id), undefined, body));
      return picked(reply, (data) => ({ ...data, valid_promotions: data.valid_promotions?.filter((one) => !isInVain(one, order)) }));
    });
  }

  /** Tries a code that the customer typed. */
  applyPromo(order: PromotedOrder & { code: string }): Promise<Reply<OrderPromoListResponse>> {
    return asCustomer(async ({ id, token }) => {
      const all = { ...promoted(order), code: order.code, partner: 0, remember_token: token };
      const body = Object.fromEntries(Object.entries(all).filter(([, value]) => value !== null));
      const reply = await ask(promotionsOf(order), ApiClient.post(UrlUtils.addPromoFromCheckout(id), undefined, body));
      const promotion = reply.ok ? reply.data.promotion : undefined;
      return promotion && isInVain(promotion, order) ? refusal("This promo code takes nothing off your order.") : reply;
    });
  }

  /** The providers whom the customer has had before and can ask for again: at least one, or it is a refusal. */
  getPreferredPartners({ services, ...place }: Place & { services: string }): Promise<Reply<PreferredPartnersResponse>> {
    return asCustomer(async ({ id, token }) => {
      const query = { services, ...placeTexts(place), remember_token: token };
      const reply = await ask(PreferredPartnersResponse, ApiClient.get(UrlUtils.preferredPartners(id), query));
      return reply.ok && !reply.data.partners?.length ? refusal(reply.data.message) : reply;
    });
  }

  /** Places the cart's orders. Gives those that were placed: at least one, or it is a failure. One that may be placed is no refusal. */
  async placeOrder(body: PlaceOrderBody): Promise<Reply<PlaceOrderResponse & { isSomeRefused: boolean }>> {
    const failure = "Failed to place order";
    const call = ApiClient.post(UrlUtils.checkout(body.cart_id), undefined, PlaceOrderBody.toPlaceOrderJson(body));
    const reply = await read(PlaceOrderResponse, call, failure);
    if (!reply.ok) return reply;
    const { orders = [], code } = reply.data;
    const placed = orders.filter((order) => order.code === 200);
    if (placed.length) return success({ ...reply.data, orders: placed, isSomeRefused: placed.length < orders.length });
    return failureOf(orders.length ? Math.max(...orders.map((order) => order.code ?? 500)) : code, failure);
  }
}

function promoted({ services, latitude, longitude, locationId, date, time }: PromotedOrder) {
  return { services, lat: latitude, lng: longitude, location: locationId, sales_channel: salesChannel, date, time };
}

/** It would be used up for nothing: it says so, or names no amount where there is no price yet. */
const isInVain = ({ amount }: ValidPromotions, { hasOpenPrice = false }: PromotedOrder) => amount === 0 || (hasOpenPrice && !amount);

/** The services often leave the category out: it is the one that was asked for. */
function promotionsOf({ categoryId, categoryName }: PromotedOrder) {
  return { fromJson: (json: unknown) => OrderPromoListResponse.fromJson(json, categoryId, categoryName) };
}
