import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import { aSlot } from "../../../models/schedule_response.ts";
import { ScheduleView } from "../../screens.tsx";
import { isMissed, readTripDays } from "../home/car_rental_schedule.ts";
import { CarRentalDataManager } from "./car_rental_data_manager.ts";
import { chosenTrip } from "./car_rental_journey_manager.tsx";

/** Opens the times at which the trip can begin. Ends when one was taken, or none. */
export async function chooseTripTime(context: ViewContext): Promise<void> {
  const { categoryId } = chosenTrip();
  const read = async () => {
    const reply = await readTripDays(categoryId);
    return reply.ok ? reply.data : undefined;
  };
  const days = CarRentalDataManager.instance.scheduleOf(categoryId);
  await context.push(<ScheduleView days={days} read={read} isOver={isMissed} source="from CarRental" />);
}

/** Whether the chosen time was missed before the car was booked. The customer is led to the others then. */
export function isTripMissed(context: ViewContext): boolean {
  const { categoryId, date, time } = chosenTrip();
  const days = CarRentalDataManager.instance.scheduleOf(categoryId).availableDates;
  const offered = days.find(({ value }) => value === date)?.slots?.find(({ key }) => key === time);
  if (!isMissed(date, offered ?? aSlot({ key: time }))) return false;
  toast.show("Your pick-up time has passed. Please choose another.");
  void chooseTripTime(context);
  return true;
}
