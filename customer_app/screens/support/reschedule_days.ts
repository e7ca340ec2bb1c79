import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { type Dates, spanOf } from "../../models/schedule_response.ts";
import type { CategoryWiseOrderData } from "../orderjourney/order_data_manager.ts";

/**
 * The days a job can be moved to, and the day and slot that it has now, as far as they are among those of its
 * provider. Nothing else may pass for the present choice: who picks that keeps the job where it is.
 */
export function rescheduleDays(job: Pick<Job, "schedule_date" | "preferred_time">, dates: readonly Dates[]): CategoryWiseOrderData {
  const selectedDate = dates.findLast(({ value }) => value === job.schedule_date);
  const selectedSlot = selectedDate?.slots?.findLast((slot) => spanOf(slot) === job.preferred_time);
  const availableDates = dates
    .map((day) => ({ ...day, slots: day.slots?.filter(({ is_valid }) => is_valid === 1) ?? [] }))
    .filter(({ slots }) => slots.length);
  return { availableDates, selectedDate, selectedSlot };
}
