import { taka } from "toolkit/amounts.ts";
import type { Bill } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { hasOpenPrice } from "../../utils/order_total.ts";
import { isCancelled } from "../../utils/unpaid_visits.ts";

/** What the strip over the bill says. Nothing when there is nothing to pay and nothing was paid. */
export function billState(job: Job | undefined, bill: Bill): string | undefined {
  const { total = 0, paid = 0, due = 0 } = bill;
  const isOver = job && isCancelled(job) && paid > 0;
  if (job?.isDue === 1 && !isOver) return "Due";
  if (!paid && !due) return undefined;
  return paid < total || hasOpenPrice(bill) ? `${taka(paid)} paid` : "Paid";
}
