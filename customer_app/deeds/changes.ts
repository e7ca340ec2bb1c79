import type { News } from "toolkit/news.tsx";
import type { Sent } from "toolkit/send_once.ts";
import { isOlder, type Stand } from "toolkit/unfinished.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { patientAnswerOf } from "../repository/answer_of.ts";
import { OrderDetailsRepository } from "../repository/order_details_repository.ts";
import { isNone } from "../repository/reply.ts";
import { isCancelled, namesOf } from "../utils/unpaid_visits.ts";
import { cancelledNews } from "./cancelled_news.ts";
import { goToOrder } from "./ways.tsx";

/** What was asked for a placed job, and what only its expert would show if nobody told the customer. */
export type Change = { deed: "change"; jobId: number } & ({ to: "another time"; date: string; time: string } | { to: "its end" });

/** The job is as the customer wants it. */
export const isChanged = (change: Change, job: Job): boolean =>
  change.to === "its end" ? isCancelled(job) : job.schedule_date === change.date && job.preferred_time === change.time;

export async function carryOn(change: Change & Sent): Promise<Stand> {
  const reply = await patientAnswerOf(() => new OrderDetailsRepository().getOrderDetail({ jobId: change.jobId }));
  const job = reply.ok ? reply.data.job : undefined;
  if (!job) return { is: isNone(reply) ? "not done" : "unknown" };
  const { done, missed } = words[change.to];
  if (isChanged(change, job)) {
    return { is: "done", news: change.to === "another time" && isCancelled(job) ? cancelledNews(change.jobId) : { message: done } };
  }
  // A request can be late by so much, and not by more.
  if (!isOlder(change, 10)) return { is: "not so far" };
  const hasHeard = change.isMissed || change.isWaived || ["Served", "Cancelled"].includes(job.status ?? "");
  return { is: "not done", news: hasHeard ? undefined : missed(() => goToOrder(change.jobId), job) };
}

const words: Record<Change["to"], { done: string; missed: (go: () => void, job: Job) => News }> = {
  "its end": {
    done: "Your order is cancelled.",
    missed: (go) => ({
      message: "Your cancellation never reached us, and the expert will come.",
      toDo: { title: "Your order isn’t cancelled", button: "View order", go },
    }),
  },
  "another time": {
    done: "Your order has its new time.",
    // Support may have given it a third one meanwhile.
    missed: (go, job) => ({
      message: `Your new time never reached us. The expert will come for ${namesOf([job])}.`,
      toDo: { title: "Your order doesn’t have its new time", button: "View order", go },
    }),
  },
};
