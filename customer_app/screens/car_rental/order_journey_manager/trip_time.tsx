import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { ScheduleView } from "../../screens.tsx";
import { readTripDays } from "../home/car_rental_schedule.ts";
import { CarRentalDataManager } from "./car_rental_data_manager.ts";
import { chosenTrip } from "./car_rental_journey_manager.tsx";

/** Opens the times at which the trip can begin. Ends when one was taken, or none. */
export async function chooseTripTime(context: ViewContext): Promise<void> {
  const { categoryId } = chosenTrip();
  const read = async () => {
    const reply = await readTripDays(categoryId);
    return reply.ok ? reply.data : undefined;
  };
  await context.push(<ScheduleView days={CarRentalDataManager.instance.scheduleOf(categoryId)} read={read} source="from CarRental" />);
}

/** Whether the chosen time is over before the car was booked. The customer is led to the others then. */
export function isTripMissed(context: ViewContext): boolean {
  const { date, time } = chosenTrip();
  if (!DateTimeUtils.hasEnded(date, time)) return false;
  toast.show("Your pick-up time has passed. Please choose another.");
  void chooseTripTime(context);
  return true;
}
