/*
 * Puts a job's status, steps and days into the words that a customer reads. The functions only
 * read the job, so they show it as it was last brought up to date by follow.
 */
import { dateFormat, momentOf } from "../dhaka.ts";
import type { Job } from "./orders.ts";
import type { JobEvent } from "./job_progress.ts";

/**
 * The words are shifted against the names: Initiated reads "Pending", while Pending reads "Order
 * Placed".
 */
const statuses: Record<Job["status"], string> = {
  Initiated: "Pending",
  Pending: "Order Placed",
  Accepted: "Confirmed",
  Process: "In Process",
  Served: "Completed",
  Cancelled: "Cancelled",
};

export const readableStatus = ({ status }: Job) => statuses[status];
export const hasEnded = ({ status }: Job) => status === "Served" || status === "Cancelled";
/**
 * Undefined while the step hasn't been taken.
 */
export const steppedAt = (job: Job, step: JobEvent["step"]) => job.events.find((event) => event.step === step)?.at;

const long = dateFormat({ day: "numeric", month: "short", year: "numeric" });
const weekday = dateFormat({ weekday: "long" });

/** "2 May 2024, Thursday" for "2024-05-02". */
export function dateInWords(day: string): string {
  // Midnight is added because momentOf is given a full date and time.
  const date = momentOf(`${day}T00:00:00`);
  return `${long.format(date)}, ${weekday.format(date)}`;
}

/** What the customer reads of a step. */
export function stepText(step: JobEvent["step"], job: Job): string {
  // A job has no resource before expert_assigned, and one cancelled early never gets one.
  const expert = job.resource?.name ?? "Your expert";
  const texts = {
    order_placed: "Your order has been placed",
    expert_assigned: `${expert} will take care of your order`,
    expert_on_the_way: `${expert} is on the way to you`,
    work_completed: "The work is done",
    order_cancelled: "The order was cancelled",
  };
  return texts[step];
}
