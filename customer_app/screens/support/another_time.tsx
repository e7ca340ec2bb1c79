/*
 * Leads from a placed job to the page where another time is picked. The days are read behind a
 * waiting notice first, so the page opens only when there is at least one. The same reading is
 * handed to that page, which can repeat it to get fresh days.
 */
import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { picked } from "../../repository/reply.ts";
import { offerAnotherTry } from "../../widgets/lost_answers.tsx";
import { ScheduleView } from "../screens.tsx";
import { rescheduleDays } from "./reschedule_days.ts";

/** Opens the times that a placed job can be moved to: its provider's, or anybody's as long as it has none. Ends when one was taken, or none. */
export async function chooseAnotherTime(context: ViewContext, job: Job): Promise<void> {
  const { id, partner_id: partnerId = null, category_id: categoryId } = job;
  if (id === undefined || categoryId === undefined) return toast.show(noOtherTime);
  const read = async () => {
    const reply = await new OrderJourneyRepository().getSchedulesWithPartner({ partnerId, categoryId });
    return picked(reply, ({ dates = [] }) => rescheduleDays(job, dates));
  };
  const reply = await context.whileReading("Please wait...", read);
  if (!reply.ok) {
    // Another try starts from the top with the same job, and can be repeated as often as it fails.
    // Declining ends it without a further message.
    if (await offerAnotherTry("Times couldn’t be loaded", reply.message)) await chooseAnotherTime(context, job);
    return;
  }
  if (!reply.data.availableDates.length) return toast.show(noOtherTime);
  // A failed reading gives undefined and not an empty list, which keeps "no answer" apart from "no
  // days left".
  const readAnew = async () => {
    const now = await read();
    return now.ok ? now.data.availableDates : undefined;
  };
  await context.push(<ScheduleView jobId={id} days={reply.data} read={readAnew} source="get support" />);
}

const noOtherTime = "No other time can be booked at the moment";
