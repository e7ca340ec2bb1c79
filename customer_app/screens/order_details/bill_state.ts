import type { Bill } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";

/** What the strip over the bill says. Nothing when there is nothing to pay and nothing was paid. */
export function billState(job: Job | undefined, { paid = 0, due = 0 }: Bill): "Due" | "Paid" | undefined {
  if (job?.status === "Cancelled" && paid > 0) return "Paid";
  if (job?.isDue === 1) return "Due";
  return paid || due ? "Paid" : undefined;
}
