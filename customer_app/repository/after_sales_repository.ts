import { CommonPostResponse } from "../models/common_post_response.ts";
import { ComplainInfoResponse } from "../models/complain_info_response.ts";
import { ComplainPostResponse } from "../models/complain_post_response.ts";
import { ComplainResponse } from "../models/complain_response.ts";
import { OrderCancelReasonsResponse } from "../models/order_cancel_reasons_response.ts";
import { RescheduleResponse } from "../models/reschedule_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, type Reply } from "./reply.ts";

/** What a customer can ask for a placed job: another time, an end to it, help. */
export class AfterSalesRepository {
  reschedule({ jobId, date, slot }: { jobId: number; date: string; slot: string }): Promise<Reply<RescheduleResponse>> {
    return asCustomer(({ id, token }) => {
      const body = { schedule_date: date, schedule_time_slot: slot };
      return ask(RescheduleResponse, ApiClient.post(UrlUtils.reschedule(id, jobId, token), undefined, body));
    });
  }

  getOrderCancelReasons(): Promise<Reply<OrderCancelReasonsResponse>> {
    return asCustomer(({ id, token }) => ask(OrderCancelReasonsResponse, ApiClient.get(UrlUtils.cancelReasons(id, token))));
  }

  postCancelReason(cancelled: { jobId: number; reason: string; details: string }): Promise<Reply<CommonPostResponse>> {
    const { jobId, reason, details } = cancelled;
    return asCustomer(({ id, token }) =>
      ask(CommonPostResponse, ApiClient.post(UrlUtils.postCancelReasons(id, token, jobId, reason, details))),
    );
  }

  getComplains({ jobId }: { jobId: number }): Promise<Reply<ComplainResponse>> {
    return asCustomer(({ id, token }) => ask(ComplainResponse, ApiClient.get(UrlUtils.getComplains(id, jobId, token))));
  }

  getComplainInfo({ jobId, complainId }: { jobId: number; complainId: number }): Promise<Reply<ComplainInfoResponse>> {
    return asCustomer(({ id, token }) =>
      ask(ComplainInfoResponse, ApiClient.get(UrlUtils.getComplainInfo(id, jobId, complainId, token))),
    );
  }

  postComplain(complaint: {
    jobId: number;
    complain: string;
    accessorId: number | null;
    presetId: number | null;
  }): Promise<Reply<ComplainPostResponse>> {
    const { jobId, complain, accessorId, presetId } = complaint;
    return asCustomer(({ id, token }) => {
      const body = { remember_token: token, accessor_id: accessorId, complain, complain_preset: presetId };
      return ask(ComplainPostResponse, ApiClient.post(UrlUtils.postComplain(id, jobId), undefined, body));
    });
  }

  postComplainMessage(message: {
    jobId: number;
    complainId: number;
    comment: string;
  }): Promise<Reply<CommonPostResponse>> {
    const { jobId, complainId, comment } = message;
    return asCustomer(({ id, token }) => {
      const body = { remember_token: token, comment };
      return ask(CommonPostResponse, ApiClient.post(UrlUtils.postComplainMessage(id, jobId, complainId), undefined, body));
    });
  }
}
