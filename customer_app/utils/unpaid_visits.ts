import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { DateTimeUtils } from "./date_time_utils.ts";

/** As orders are listed, and as one is shown. */
type Visit = Partial<Pick<Job, "status" | "category_name" | "schedule_date" | "preferred_time">>;

/** Nobody comes to such an order before it is paid. */
export const isPaymentPending = ({ status }: Pick<Visit, "status">): boolean => status === "Initiated";

export const isCancelled = ({ status }: Pick<Visit, "status">): boolean => status === "Cancelled";
export const cancelledTitle = "This order is cancelled";

/** Its time has come without a payment. Nobody comes any more, and it isn't to be paid before it has another time. */
export const isMissed = (visit: Visit): boolean =>
  isPaymentPending(visit) && DateTimeUtils.hasBegun(visit.schedule_date, visit.preferred_time);

/**
 * For one that nobody came to before it was paid: that was too late, and nobody has set out since. Its state alone doesn't tell:
 * one that is paid at the door looks the same as long as its expert is late.
 */
export const isPaidTooLate = (visit: Visit, paidAt: Date): boolean =>
  ["Pending", "Accepted"].includes(visit.status ?? "") && DateTimeUtils.hasBegun(visit.schedule_date, visit.preferred_time, paidAt);

function nameOf({ category_name = "your order", schedule_date = "", preferred_time }: Visit): string {
  const when = [DateTimeUtils.formattedDate(schedule_date, "yyyy-MM-dd", "d MMM"), preferred_time].filter(Boolean).join(", ");
  // A line never ends within a date.
  return when ? `${category_name} (${when.replaceAll(" ", "\u00a0")})` : category_name;
}

export const namesOf = (visits: readonly Visit[]): string => visits.map(nameOf).join(" and ");

/** What to know of a bill that is left open: `unpaid` are those of its so many `jobs` that nobody comes to before. */
export function waitingText(unpaid: readonly Visit[], jobs: number): string | undefined {
  if (!unpaid.length) return undefined;
  if (unpaid.length === jobs) return "Nobody comes before it is paid.";
  return `Nobody comes for ${namesOf(unpaid)} before the rest is paid.`;
}

export const canMove = ({ can_reschedule }: Pick<Job, "can_reschedule">): boolean => can_reschedule === 1;

/** For a missed one. */
export const missedTitle = "No payment arrived in time";
export const missedText = (job: Job): string =>
  `Nobody comes any more for ${nameOf(job)}. ${canMove(job) ? "Choose another time, then pay." : "Please order it again."}`;
