import { clock } from "toolkit/clock.ts";
import { inDhaka } from "toolkit/dates.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import type { Logs } from "../../models/order_details_responses/timeline_order_logs_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";

const dayMs = 86_400_000;

/**
 * Whether the person of a milestone can be called: the company until the work is done, the expert from a day
 * before the visit on, and both as long as a done job isn't paid.
 */
export function isCallable({ status, user }: Logs, job: Job, isWorkCompleted: boolean): boolean {
  if (!user?.mobile?.trim()) return false;
  const isServed = job.status === "Served";
  const isOpenBill = isServed && job.isDue === 1;
  const isSettled = isServed && !isOpenBill;
  if (status === "order_placed") return !isServed || isOpenBill;
  if (status !== "expert_assigned") return false;
  return isOpenBill || (isVisitNear(job.schedule_date) && (!isWorkCompleted || isSettled));
}

function isVisitNear(date: string | undefined): boolean {
  try {
    return inDhaka(clock.now()).getTime() - DateTimeUtils.getDateFromString(date ?? "").getTime() > -dayMs;
  } catch {
    return false;
  }
}
