/*
 * Sends what a customer asks for an order already placed: a new time, a cancellation, a complaint
 * or a message about one, and reads the lists these need. Each call to the service runs through
 * `asCustomer`, which supplies the id and token. The four writes go through `makeOnce` with a
 * `send` that does the deed and a `find` that looks in the service's own data for signs that it
 * was done. Three of them look in the order details by way of `findIn`; a message is looked for in
 * its complaint.
 */
import { CommonPostResponse } from "../models/common_post_response.ts";
import { type Comments, ComplainInfoResponse } from "../models/complain_info_response.ts";
import { ComplainPostResponse } from "../models/complain_post_response.ts";
import { ComplainResponse } from "../models/complain_response.ts";
import type { Complains, Job } from "../models/order_details_responses/job_details_response.ts";
import { OrderCancelReasonsResponse } from "../models/order_cancel_reasons_response.ts";
import { RescheduleResponse } from "../models/reschedule_response.ts";
import { type Slots, spanOf } from "../models/schedule_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { type Change, isChanged } from "../deeds/changes.ts";
import { answerIfMade, makeOnce } from "./make_once.ts";
import { OrderDetailsRepository } from "./order_details_repository.ts";
import { asCustomer, ask, picked, type Reply, success } from "./reply.ts";

/** What a customer can ask for a placed job: another time, an end to it, help. */
export class AfterSalesRepository {
  /** Known not to be moved is a refusal; after any other failure the same call finds out. */
  reschedule({ jobId, date, slot }: { jobId: number; date: string; slot: Slots }): Promise<Reply<RescheduleResponse>> {
    const body = { schedule_date: date, schedule_time_slot: slot.key };
    // The same value serves as the record and is compared with the job in `find`, so what is
    // remembered and what is looked for can't differ. The service is sent the slot's key, while
    // the comparison works with the span from `spanOf`.
    const change: Change = { deed: "change", jobId, to: "another time", date, time: spanOf(slot) };
    return makeOnce({
      id: `other time for ${jobId}`,
      record: change,
      wish: body,
      send: () =>
        asCustomer(({ id, token }) => ask(RescheduleResponse, ApiClient.post(UrlUtils.reschedule(id, jobId, token), undefined, body))),
      // The order holds no reply to the call, so a match is turned into one with code 200.
      // Undefined means that the order doesn't show the new time.
      find: () => findIn(jobId, (job) => (isChanged(change, job) ? { code: 200, job_id: jobId } : undefined)),
      failure: "Your order still has its old time. Please try again.",
    });
  }

  getOrderCancelReasons(): Promise<Reply<OrderCancelReasonsResponse>> {
    return asCustomer(({ id, token }) => ask(OrderCancelReasonsResponse, ApiClient.get(UrlUtils.cancelReasons(id, token))));
  }

  /**
   * Known not to be cancelled is a refusal; after any other failure the same call finds out. An order that the support has
   * cancelled meanwhile is as the customer wants it.
   */
  postCancelReason(cancelled: { jobId: number; reason: string; details: string }): Promise<Reply<CommonPostResponse>> {
    const { jobId, reason, details } = cancelled;
    const change: Change = { deed: "change", jobId, to: "its end" };
    // Used twice: by `makeOnce`, and by `send` after a refusal. Both judge by the same test
    // whether the order has ended.
    const find = () => findIn(jobId, (job) => (isChanged(change, job) ? { code: 200, message: null } : undefined));
    return makeOnce({
      id: `end of ${jobId}`,
      record: change,
      wish: "Cancelled",
      send: () =>
        asCustomer(async ({ id, token }) => {
          const reply = await ask(CommonPostResponse, ApiClient.post(UrlUtils.postCancelReasons(id, token, jobId, reason, details)));
          // Only a refusal is checked against the order; an unanswered call goes back as it is. If
          // the order turns out to be cancelled already, the refusal becomes a success. If it
          // isn't, or can't be read, the refusal itself is returned.
          const found = !reply.ok && reply.kind === "refused" ? await find() : undefined;
          return found?.ok && found.data ? success(found.data) : reply;
        }),
      find,
      failure: "Your order isn’t cancelled. Please try again.",
    });
  }

  getComplains({ jobId }: { jobId: number }): Promise<Reply<ComplainResponse>> {
    return asCustomer(({ id, token }) => ask(ComplainResponse, ApiClient.get(UrlUtils.getComplains(id, jobId, token))));
  }

  getComplainInfo({ jobId, complainId }: { jobId: number; complainId: number }): Promise<Reply<ComplainInfoResponse>> {
    return asCustomer(({ id, token }) =>
      ask(ComplainInfoResponse, ApiClient.get(UrlUtils.getComplainInfo(id, jobId, complainId, token))),
    );
  }

  /** Known not to be filed is a refusal; after any other failure the same call finds out. */
  postComplain(complaint: {
    jobId: number;
    complain: string;
    accessorId: number | null;
    presetId: number | null;
  }): Promise<Reply<ComplainPostResponse>> {
    const { jobId, complain, accessorId, presetId } = complaint;
    return makeOnce({
      id: `complaint about ${jobId}`,
      wish: complaint,
      send: () =>
        asCustomer(({ id, token }) => {
          // The token travels in the body here, since the URL is built from the two ids alone;
          // rescheduling and cancelling put it in the URL instead.
          const body = { remember_token: token, accessor_id: accessorId, complain, complain_preset: presetId };
          return ask(ComplainPostResponse, ApiClient.post(UrlUtils.postComplain(id, jobId), undefined, body));
        }),
      find: () => {
        // Preset and trimmed text must both match, and a complaint filed without text counts as an
        // empty one. With preset 3, " Late " matches a filed "Late" of preset 3, but not one of
        // preset 4.
        const isSame = (one: Complains) => one.complain_preset_id === presetId && (one.complain ?? "").trim() === complain.trim();
        return findIn(jobId, ({ complains }) => {
          const filed = complains.find(isSame);
          return filed && { code: 200, complain_id: filed.id };
        });
      },
      failure: "Your complaint wasn’t sent. Please try again.",
    });
  }

  /** As `postComplain`. `earlier` is what has been said before: the same words may be meant to be said again. */
  postComplainMessage(message: {
    jobId: number;
    complainId: number;
    comment: string;
    earlier: readonly Pick<Comments, "id">[];
  }): Promise<Reply<CommonPostResponse>> {
    const { jobId, complainId, comment, earlier } = message;
    return makeOnce({
      id: `message about complaint ${complainId}`,
      wish: comment,
      earlier: earlier.map(({ id }) => String(id)),
      send: () =>
        asCustomer(({ id, token }) => {
          const body = { remember_token: token, comment };
          return ask(CommonPostResponse, ApiClient.post(UrlUtils.postComplainMessage(id, jobId, complainId), undefined, body));
        }),
      // Reads the complaint afresh and passes `before` on, so that an old message with the same
      // words isn't taken for this one. A failed read is returned as a failure, because it doesn't
      // show that the message is missing. A comment without text never fits.
      find: async (before) => {
        const reply = await this.getComplainInfo({ jobId, complainId });
        if (!reply.ok) return reply;
        const fits = (one: Comments) => one.comment?.trim() === comment.trim();
        return answerIfMade({ code: 200, message: null }, { items: reply.data.complain?.comments, earlier: before, fits });
      },
      failure: "Your message wasn’t sent. Please try again.",
    });
  }
}

/** What the order itself tells of something that was asked for it. */
async function findIn<T>(jobId: number, find: (job: Job) => T | undefined): Promise<Reply<T | undefined>> {
  // `find` runs only when the reply holds a job; without one the result is as empty as for a job
  // that shows no match.
  return picked(await new OrderDetailsRepository().getOrderDetail({ jobId }), ({ job }) => job && find(job));
}
