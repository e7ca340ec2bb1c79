/*
 * Reads one order's details, milestones, records and download link, and sends a promo code or a
 * rating for it. Every method lets asCustomer supply the customer's id and token, builds an
 * address from them and the job id, and gives the request to ask together with the model that
 * reads the reply. The class holds no state, so a caller can create one wherever it needs it.
 */
import { inTurn } from "toolkit/in_turn.ts";
import { CommonPostResponse } from "../models/common_post_response.ts";
import { DownloadURLResponse } from "../models/order_details_responses/download_url_response.ts";
import { JobDetailsResponse } from "../models/order_details_responses/job_details_response.ts";
import { TimelineLogsResponse } from "../models/order_details_responses/timeline_logs_response.ts";
import { TimelineOrderLogsResponse } from "../models/order_details_responses/timeline_order_logs_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { ask, asCustomer, type Reply } from "./reply.ts";

interface OfJob {
  jobId: number;
}

export interface Stars {
  /** The id of the star's settings. */
  rate: number | undefined;
  rating: number | undefined;
}

/** One order of the customer. */
export class OrderDetailsRepository {
  /**
   * PaymentRepository.getBillAndUnpaid calls this once for each job that waits for payment,
   * several at a time.
   */
  getOrderDetail({ jobId }: OfJob): Promise<Reply<JobDetailsResponse>> {
    return asCustomer(({ id, token }) =>
      // The service wants the token in both places.
      ask(JobDetailsResponse, ApiClient.get(UrlUtils.getJobsDetail(id, jobId, token), { remember_token: token })),
    );
  }

  /** The milestones. */
  getTimelineOrderLogs({ jobId }: OfJob): Promise<Reply<TimelineOrderLogsResponse>> {
    return asCustomer(({ id, token }) =>
      ask(TimelineOrderLogsResponse, ApiClient.get(UrlUtils.getTimelineOrderLogs(id, jobId, token))),
    );
  }

  /** Everything that was recorded. */
  getTimelineLogs({ jobId }: OfJob): Promise<Reply<TimelineLogsResponse>> {
    return asCustomer(({ id, token }) =>
      ask(TimelineLogsResponse, ApiClient.get(UrlUtils.getTimelineLogs(id, jobId, token))),
    );
  }

  getDownloadURL({ jobId }: OfJob): Promise<Reply<DownloadURLResponse>> {
    return asCustomer(({ id, token }) =>
      ask(DownloadURLResponse, ApiClient.get(UrlUtils.getDownloadURL(id, jobId, token))),
    );
  }

  /**
   * The job is named in the address, while the code and the token travel in the body.
   */
  addPromo({ jobId, code }: OfJob & { code: string }): Promise<Reply<CommonPostResponse>> {
    return asCustomer(({ id, token }) => {
      const body = { remember_token: token, code, sales_channel: "App" };
      return ask(CommonPostResponse, ApiClient.post(UrlUtils.addPromoFromOrderDetail(id, jobId), undefined, body));
    });
  }

  /** The stars alone. */
  postSubmitRating({ jobId, ...stars }: OfJob & Stars): Promise<Reply<CommonPostResponse>> {
    return asCustomer(({ id, token }) => {
      // jobId was split off in the parameters, so the body doesn't carry it. The token comes after
      // the spread, so no field of the stars can replace it.
      const body = { ...stars, remember_token: token };
      // postSubmitReview builds the same key: job 11 gives "rating of 11" in both methods. Change
      // the two together, or the stars and the review of one job no longer share a turn.
      return inTurn(`rating of ${jobId}`, () => ask(CommonPostResponse, ApiClient.post(UrlUtils.postReview(id, jobId), undefined, body)));
    });
  }

  /** What was ticked and written. `data` is JSON. */
  postSubmitReview({ jobId, ...review }: OfJob & Stars & { data: string }): Promise<Reply<CommonPostResponse>> {
    return asCustomer(({ id, token }) => {
      const body = { ...review, remember_token: token };
      return inTurn(`rating of ${jobId}`, () => ask(CommonPostResponse, ApiClient.post(UrlUtils.postRating(id, jobId), undefined, body)));
    });
  }
}
