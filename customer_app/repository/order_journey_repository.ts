import { realText } from "toolkit/model.ts";
import { AddNewAddressResponse } from "../models/add_new_address_response.ts";
import { AddressListResponse } from "../models/address_list_response.ts";
import { BillClearResponse } from "../models/bill_clear_response.ts";
import { type Bill, BillForJobsResponse, type Bills, BillsResponse } from "../models/bills_response.ts";
import { CheckTransactionResponse } from "../models/check_transaction_response.ts";
import { CommonPostResponse } from "../models/common_post_response.ts";
import { ComplainInfoResponse } from "../models/complain_info_response.ts";
import { ComplainPostResponse } from "../models/complain_post_response.ts";
import { ComplainResponse } from "../models/complain_response.ts";
import { EMIInfoResponse } from "../models/emi_response.ts";
import { OrderCancelReasonsResponse } from "../models/order_cancel_reasons_response.ts";
import { OrderPromoListResponse } from "../models/order_promo_list_response.ts";
import { PaymentMethodsResponse } from "../models/payment_methods_response.ts";
import { BillClearWithZelvoPayResponse } from "../models/place_order/bill_clear_with_zelvo_pay_response.ts";
import { PlaceOrderBody } from "../models/place_order/place_order_body.ts";
import { type Orders, PlaceOrderResponse } from "../models/place_order/place_order_response.ts";
import { PreferredPartnersResponse } from "../models/preferred_partners_response.ts";
import { RescheduleResponse } from "../models/reschedule_response.ts";
import { ScheduleResponse } from "../models/schedule_response.ts";
import { ZelvoCreditResponse } from "../models/zelvo_credit_response.ts";
import { ScheduleDataManager } from "../screens/orderjourney/schedule_data_manager.ts";
import { ApiClient, ApiFailure, type Query } from "../utils/networking/api_client.ts";
import { ApiResult } from "../utils/networking/api_result.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

/** A customer's id as the store keeps it. */
type Customer = string | number | null;
type Text = string | null;
type OnFailure = (message: string) => unknown;
type OnFailureWithCode = (code: number, message: string) => unknown;
type OnSuccess<R> = (reply: R) => unknown;

interface Reply {
  code?: number | null;
  message?: string | null;
}

const salesChannel = "App";
const offeredDays = 14;
const generalFailure = "Something went wrong";

/**
 * The marketplace calls around an order. Each calls one of its callbacks, once, and doesn't wait for what
 * that starts. Callers check the connection before.
 */
export class OrderJourneyRepository {
  /** The bill of one job as it is, or one bill put together from several. */
  async getBills(
    customerId: Customer,
    jobIds: (number | null)[],
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<BillsResponse>,
  ): Promise<void> {
    const bills =
      jobIds.length === 1
        ? read(BillsResponse, ApiClient.get(UrlUtils.getBills(idOf(customerId), jobIds[0] ?? 0, token ?? "")))
        : this.getBillsOfJobs(customerId, jobIds, token);
    await report(bills, onFailure, onSuccess, "Failed to get bills");
  }

  getPaymentMethods(
    payableType: string,
    categoryIds: (number | null)[],
    onFailure: OnFailure,
    onSuccess: OnSuccess<PaymentMethodsResponse>,
  ): Promise<void> {
    const ids = categoryIds.filter((id) => id !== null).join(",");
    const query = { payable_type: payableType || undefined, category_ids: ids || undefined };
    const reply = read(PaymentMethodsResponse, ApiClient.get(UrlUtils.getPaymentMethods(), query));
    return report(reply, onFailure, onSuccess, "Failed to get payment methods");
  }

  getZelvoCredit(
    customerId: Customer,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ZelvoCreditResponse>,
  ): Promise<void> {
    const url = UrlUtils.getZelvoCredit(idOf(customerId), token ?? "");
    return report(read(ZelvoCreditResponse, ApiClient.get(url)), onFailure, onSuccess);
  }

  /** The customer's addresses, with those marked that the given services are delivered to. */
  async getDeliveryAddresses(
    customerId: Customer,
    categoryIds: Text,
    serviceIds: Text,
    latitude: number | null,
    longitude: number | null,
  ): Promise<ApiResult<AddressListResponse>> {
    try {
      const query = {
        category: categoryIds,
        services: serviceIds,
        ...placeOf(latitude, longitude),
        remember_token: await SharedPreference.getValue("remember"),
      };
      const url = UrlUtils.deliveryAddresses(idOf(customerId));
      const reply = AddressListResponse.fromJson(await ApiClient.get(url, query));
      const { code, message } = reply;
      return new ApiResult({ data: code === 200 ? reply : undefined, msg: message ?? undefined, code: code ?? undefined });
    } catch (error) {
      return new ApiResult<AddressListResponse>({ msg: textOf(error), code: 500 });
    }
  }

  /** The promotions that apply to a category's services at this place and time. A call without an answer fails with 500. */
  getOrderPromoList(
    customerId: Customer,
    token: Text,
    categoryId: number,
    categoryName: string | undefined,
    services: string,
    latitude: number | null,
    longitude: number | null,
    locationId: number | null,
    date: string,
    time: string,
    onFailure: (message: string, code: number) => unknown,
    onSuccess: OnSuccess<OrderPromoListResponse>,
  ): Promise<void> {
    const body = {
      services,
      remember_token: token,
      lat: latitude,
      lng: longitude,
      location: locationId,
      sales_channel: salesChannel,
      date,
      time,
    };
    const reply = ApiClient.post(UrlUtils.orderPromoList(idOf(customerId)), undefined, body);
    return report(promotionsOf(categoryId, categoryName, reply), onFailure, onSuccess);
  }

  /** The providers whom the customer has had before and can ask for again: at least one, or it is a failure. */
  async getPreferredPartners(
    customerId: Customer,
    token: Text,
    services: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<PreferredPartnersResponse>,
    latitude: number | null,
    longitude: number | null,
  ): Promise<void> {
    const query = { services, ...placeOf(latitude, longitude), remember_token: token };
    const reply = read(PreferredPartnersResponse, ApiClient.get(UrlUtils.preferredPartners(idOf(customerId)), query));
    await report(reply, onFailure, (found) =>
      found.partners?.length ? onSuccess(found) : onFailure(found.message ?? generalFailure),
    );
  }

  getEMIInfo(onFailure: OnFailure, onSuccess: OnSuccess<EMIInfoResponse>): Promise<void> {
    const reply = read(EMIInfoResponse, ApiClient.get(UrlUtils.getEMIInfo()));
    return report(reply, onFailure, onSuccess, "Failed to get EMI info");
  }

  purchaseVoucher(
    customerId: Customer,
    giftCardId: number,
    paymentMethod: string,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<BillClearResponse>,
  ): Promise<void> {
    const body = { remember_token: token, payment_method: paymentMethod, gift_card_id: giftCardId };
    const reply = ApiClient.post(UrlUtils.purchaseVoucher(idOf(customerId)), undefined, body);
    return report(read(BillClearResponse, reply), onFailure, onSuccess);
  }

  checkTransaction(
    transactionId: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<CheckTransactionResponse>,
  ): Promise<void> {
    const reply = ApiClient.post(UrlUtils.checkTransaction(transactionId));
    return report(read(CheckTransactionResponse, reply), onFailure, onSuccess);
  }

  postComplainMessage(
    customerId: Customer,
    jobId: number,
    complainId: number,
    token: Text,
    comment: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<CommonPostResponse>,
  ): Promise<void> {
    const url = UrlUtils.postComplainMessage(idOf(customerId), jobId, complainId);
    const reply = ApiClient.post(url, undefined, { remember_token: token, comment });
    return report(read(CommonPostResponse, reply), onFailure, onSuccess);
  }

  getComplainInfo(
    customerId: Customer,
    jobId: number,
    complainId: number,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ComplainInfoResponse>,
  ): Promise<void> {
    const url = UrlUtils.getComplainInfo(idOf(customerId), jobId, complainId, token ?? "");
    return report(read(ComplainInfoResponse, ApiClient.get(url)), onFailure, onSuccess);
  }

  getOrderCancelReasons(
    customerId: Customer,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<OrderCancelReasonsResponse>,
  ): Promise<void> {
    const url = UrlUtils.cancelReasons(idOf(customerId), token ?? "");
    return report(read(OrderCancelReasonsResponse, ApiClient.get(url)), onFailure, onSuccess);
  }

  /** The days and slots of one provider, asked for anew each time. */
  getSchedulesWithPartner(
    partnerId: number | null,
    categoryId: number | null,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ScheduleResponse>,
  ): Promise<void> {
    const query = { category: categoryId, partner: partnerId, limit: offeredDays };
    return report(read(ScheduleResponse, ApiClient.get(UrlUtils.schedules(), query)), onFailure, onSuccess);
  }

  getComplains(
    customerId: Customer,
    jobId: number,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ComplainResponse>,
  ): Promise<void> {
    const url = UrlUtils.getComplains(idOf(customerId), jobId, token ?? "");
    return report(read(ComplainResponse, ApiClient.get(url)), onFailure, onSuccess);
  }

  /** Tries a code that the customer typed on one category of the cart. */
  async applyPromo(
    customerId: Customer,
    categoryId: number,
    categoryName: string | undefined,
    services: string,
    locationId: number | null,
    latitude: number | null,
    longitude: number | null,
    date: Text,
    time: Text,
    code: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<OrderPromoListResponse>,
  ): Promise<void> {
    const body = known({
      services,
      lat: latitude,
      lng: longitude,
      location: locationId,
      sales_channel: salesChannel,
      date,
      time,
      code,
      partner: 0,
      remember_token: await SharedPreference.getValue("remember"),
    });
    const reply = ApiClient.post(UrlUtils.addPromoFromCheckout(idOf(customerId)), undefined, body);
    await report(promotionsOf(categoryId, categoryName, reply), onFailure, onSuccess);
  }

  /** The days and slots of a category, from the phone's memory when some are left there. */
  async getSchedules(
    categoryId: number,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ScheduleResponse>,
  ): Promise<void> {
    const kept = ScheduleDataManager.instance.categoryWiseSchedules(categoryId);
    if (kept.length) return void onSuccess({ code: 200, message: "Success", dates: kept });
    const query = { category: categoryId, limit: offeredDays };
    await report(read(ScheduleResponse, ApiClient.get(UrlUtils.schedules(), query)), onFailure, (reply) => {
      onSuccess(reply);
      ScheduleDataManager.instance.setCategoryWiseSchedules(categoryId, reply.dates ?? []);
    });
  }

  reschedule(
    customerId: Customer,
    jobId: number,
    token: Text,
    scheduleDate: string,
    scheduleTimeSlot: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<RescheduleResponse>,
  ): Promise<void> {
    const body = { schedule_date: scheduleDate, schedule_time_slot: scheduleTimeSlot };
    const reply = ApiClient.post(UrlUtils.reschedule(idOf(customerId), jobId, token ?? ""), undefined, body);
    return report(read(RescheduleResponse, reply), onFailure, onSuccess);
  }

  saveNewDeliveryAddress(
    customerId: Customer,
    address: Text,
    name: Text,
    isSave: number,
    flatNo: Text,
    latitude: number | null,
    longitude: number | null,
    houseNo: Text,
    roadNo: Text,
    area: Text,
    landmark: Text,
    token: Text,
    onFailure: OnFailure,
    onSuccess: OnSuccess<AddNewAddressResponse>,
  ): Promise<void> {
    const body = {
      address,
      name,
      is_save: isSave,
      lat: latitude,
      lng: longitude,
      flat_no: flatNo,
      house_no: houseNo,
      road_no: roadNo,
      area,
      landmark,
      remember_token: token,
    };
    const reply = ApiClient.post(UrlUtils.addresses(idOf(customerId)), undefined, body);
    return report(read(AddNewAddressResponse, reply), onFailure, onSuccess, "Failed to save new address");
  }

  /** Places the cart's orders. Gives those that were placed, or a failure when none was. */
  async placeOrder(body: PlaceOrderBody): Promise<ApiResult<PlaceOrderResponse>> {
    const failed = new ApiResult<PlaceOrderResponse>({ msg: "Failed to place order" });
    try {
      const json = await ApiClient.postCall(UrlUtils.checkout(body.cart_id), PlaceOrderBody.toPlaceOrderJson(body));
      const response = PlaceOrderResponse.fromJson(json);
      response.orders = this.getSuccessOrders(response);
      return response.orders.length ? new ApiResult({ data: response }) : failed;
    } catch {
      return failed;
    }
  }

  getSuccessOrders(response: PlaceOrderResponse): Orders[] {
    return response.orders?.filter((order) => order.code === 200) ?? [];
  }

  billClearWithZelvoPay(
    customerId: Customer,
    jobIds: number[],
    token: Text,
    onFailure: OnFailureWithCode,
    onSuccess: OnSuccess<BillClearWithZelvoPayResponse>,
  ): Promise<void> {
    const customer = idOf(customerId);
    const reply =
      jobIds.length === 1
        ? ApiClient.get(UrlUtils.billClearForServicePaymentWithZelvoPay(customer, jobIds[0]!), { remember_token: token })
        : ApiClient.get(UrlUtils.billClearMultipleZelvo(customer, "zelvoPay"), {
            remember_token: token,
            job_ids: jobIds.join(","),
          });
    return report(read(BillClearWithZelvoPayResponse, reply), codeFirst(onFailure), onSuccess);
  }

  /** Starts the payment of jobs. Only a part payment names its amount. */
  billClear(
    customerId: Customer,
    jobIds: number[],
    paymentMethod: string,
    token: Text,
    onFailure: OnFailureWithCode,
    onSuccess: OnSuccess<BillClearResponse>,
    { amount }: { amount?: number } = {},
  ): Promise<void> {
    const customer = idOf(customerId);
    const common = known({ remember_token: token, payment_method: paymentMethod });
    let reply: Promise<unknown>;
    if (jobIds.length === 1) {
      reply = ApiClient.get(UrlUtils.billClear(customer, jobIds[0]!), { ...common, amount });
    } else if (paymentMethod === "wallet" || paymentMethod === "zelvo_pay") {
      const url = UrlUtils.billClearMultipleZelvo(customer, paymentMethod === "wallet" ? "wallet" : "zelvoPay");
      reply = ApiClient.get(url, { ...common, job_ids: jobIds.length ? jobIds.join(",") : undefined });
    } else {
      reply = ApiClient.post(UrlUtils.billClearMultiple(customer), undefined, { ...common, job_ids: jobIds });
    }
    return report(read(BillClearResponse, reply), codeFirst(onFailure), onSuccess);
  }

  purchase(
    token: Text,
    transactionId: string,
    userId: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<CommonPostResponse>,
  ): Promise<void> {
    const body = { remember_token: token, transaction_id: transactionId, user_id: userId, user_type: "customer" };
    return report(read(CommonPostResponse, ApiClient.post(UrlUtils.purchase(), undefined, body)), onFailure, onSuccess);
  }

  validate(transactionId: string, onFailure: OnFailure, onSuccess: OnSuccess<CommonPostResponse>): Promise<void> {
    const reply = ApiClient.post(UrlUtils.validate(), undefined, { transaction_id: transactionId });
    return report(read(CommonPostResponse, reply), onFailure, onSuccess);
  }

  postCancelReason(
    customerId: Customer,
    jobId: number,
    token: Text,
    reason: string,
    details: string,
    onFailure: OnFailure,
    onSuccess: OnSuccess<CommonPostResponse>,
  ): Promise<void> {
    const reply = ApiClient.post(UrlUtils.postCancelReasons(idOf(customerId), token ?? "", jobId, reason, details));
    return report(read(CommonPostResponse, reply), onFailure, onSuccess);
  }

  postComplain(
    customerId: Customer,
    jobId: number,
    token: Text,
    complain: string,
    accessorId: number | null,
    complainPresetId: number | null,
    onFailure: OnFailure,
    onSuccess: OnSuccess<ComplainPostResponse>,
  ): Promise<void> {
    const body = { remember_token: token, accessor_id: accessorId, complain, complain_preset: complainPresetId };
    const reply = ApiClient.post(UrlUtils.postComplain(idOf(customerId), jobId), undefined, body);
    return report(read(ComplainPostResponse, reply), onFailure, onSuccess);
  }

  private async getBillsOfJobs(customerId: Customer, jobIds: (number | null)[], token: Text): Promise<BillsResponse> {
    const { data, msg, code } = await this.getBillsFromOrders(customerId, jobIds, token);
    if (code !== 200 || !data) return { code, message: msg ?? "No data found" };
    return { code: 200, message: data.message, bill: getBillsData(data.bill) };
  }

  private async getBillsFromOrders(
    customerId: Customer,
    jobIds: (number | null)[],
    token: Text,
  ): Promise<ApiResult<BillForJobsResponse>> {
    try {
      // The list travels as a text inside the JSON.
      const body = { job: JSON.stringify(jobIds), remember_token: token };
      const json = await ApiClient.post(UrlUtils.getBillsFromOrders(idOf(customerId)), undefined, body);
      const reply = BillForJobsResponse.fromJson(json);
      return new ApiResult({ data: reply.code === 200 ? reply : undefined, msg: reply.message, code: reply.code });
    } catch {
      return new ApiResult<BillForJobsResponse>({ msg: "Failed to get bills" });
    }
  }
}

/** One bill for several jobs: the sums as they are, the services of all jobs in one list. */
function getBillsData(bills: Bills): Bill {
  const jobs = Object.values(bills.orders);
  return {
    total: bills.total,
    total_without_logistic: bills.total_without_logistic,
    original_price: bills.original_price,
    paid: bills.paid,
    due: bills.due,
    total_service_price: bills.total_service_price,
    discount: bills.discount,
    services: jobs.flatMap((job) => job.services ?? []),
    service_list: jobs.flatMap((job) => job.service_list ?? []),
    orders: bills.orders,
  };
}

async function read<R>(model: { fromJson(json: unknown): R }, reply: Promise<unknown>): Promise<R> {
  return model.fromJson(await reply);
}

function promotionsOf(categoryId: number, categoryName: string | undefined, reply: Promise<unknown>): Promise<OrderPromoListResponse> {
  return read({ fromJson: (json) => OrderPromoListResponse.fromJson(json, categoryId, categoryName) }, reply);
}

/** Hands the reply to the callback that fits. An error inside a callback is the caller's, not the call's. */
async function report<R extends Reply>(
  asked: Promise<R>,
  onFailure: (message: string, code: number) => unknown,
  onSuccess: OnSuccess<R>,
  failure?: string,
): Promise<void> {
  let reply: R;
  try {
    reply = await asked;
  } catch (error) {
    onFailure(failure ?? textOf(error), 500);
    return;
  }
  if (reply.code === 200) onSuccess(reply);
  else onFailure(reply.message ?? failure ?? generalFailure, reply.code ?? 500);
}

const codeFirst = (onFailure: OnFailureWithCode) => (message: string, code: number) => onFailure(code, message);

/** What went wrong, for the customer. Only the client's own texts are written for people. */
function textOf(error: unknown): string {
  return error instanceof ApiFailure ? error.message : generalFailure;
}

const idOf = (customer: Customer) => customer ?? 0;

const placeOf = (latitude: number | null, longitude: number | null) => ({
  lat: latitude === null ? undefined : realText(latitude),
  lng: longitude === null ? undefined : realText(longitude),
});

/** Without the entries that have no value. */
function known(entries: Query): Query {
  return Object.fromEntries(Object.entries(entries).filter(([, value]) => value !== null && value !== undefined));
}
