import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { offerAnotherTry } from "../../widgets/lost_answers.tsx";
import { ScheduleView } from "../screens.tsx";
import { rescheduleDays } from "./reschedule_days.ts";

/** Opens the times that a placed job can be moved to. Ends when one was taken, or none. */
export async function chooseAnotherTime(context: ViewContext, job: Job): Promise<void> {
  const { id, partner_id: partnerId, category_id: categoryId } = job;
  if (id === undefined || partnerId === undefined || categoryId === undefined) return;
  const repository = new OrderJourneyRepository();
  const reply = await context.whileReading("Please wait...", () => repository.getSchedulesWithPartner({ partnerId, categoryId }));
  if (!reply.ok) {
    if (await offerAnotherTry("Times couldn’t be loaded", reply.message)) await chooseAnotherTime(context, job);
    return;
  }
  const days = rescheduleDays(job, reply.data.dates ?? []);
  if (!days.availableDates.length) return toast.show("No other time can be booked at the moment");
  await context.push(<ScheduleView jobId={id} days={days} source="get support" />);
}
