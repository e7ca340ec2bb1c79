import { clock } from "toolkit/clock.ts";
import { formatDate, inDhaka } from "toolkit/dates.ts";
import type { Times } from "../../../models/car_rental_responses/car_rental_time_response.ts";
import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { picked, type Reply } from "../../../repository/reply.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";

const offeredDays = 15;

/** Times that had begun already as the marketplace offered them. */
const offeredLate = new WeakSet<Slots>();

/** A pick-up time that is offered although it has begun can be had to its end. Any other is missed once it begins. */
export const isMissed = (date: string | undefined, slot: Slots): boolean =>
  offeredLate.has(slot) ? DateTimeUtils.hasEnded(date, slot.key) : DateTimeUtils.hasBegun(date, slot.key);

function slotsOfToday(times: readonly Times[]): Slots[] {
  const slots = times.map(({ key, value, isValid = 1 }, id) => ({ id, key, value, is_valid: isValid, is_available: isValid === 0 ? 0 : 1 }));
  const today = DateTimeUtils.formatCurrentDateToTimeSlot();
  for (const slot of slots) if (slot.is_available && DateTimeUtils.hasBegun(today, slot.key)) offeredLate.add(slot);
  return slots;
}

const slotsOfLaterDays = (times: readonly Times[]): Slots[] =>
  times.map(({ key, value }) => ({ key, value, is_valid: 1, is_available: 1 }));

/** The marketplace names only the times of a day: the days are made here. */
export function generateDateList(times: readonly Times[]): Dates[] {
  const today = inDhaka(clock.now());
  return Array.from({ length: offeredDays }, (_, fromToday) => {
    const day = new Date(today.getFullYear(), today.getMonth(), today.getDate() + fromToday);
    return { value: formatDate(day, "yyyy-MM-dd"), slots: fromToday ? slotsOfLaterDays(times) : slotsOfToday(times) };
  });
}

/** The days and times of a route as they are now. */
export async function readTripDays(categoryId: number): Promise<Reply<Dates[]>> {
  const reply = await new CarRentalRepository().getCarRentalTimes({ categoryId });
  return picked(reply, ({ times }) => generateDateList(times ?? []));
}

const firstFree = (day: Dates | undefined) => day?.slots?.find(({ is_valid }) => is_valid === 1);

/** The new days take the place of the old. What the customer had chosen stays when it can still be had. */
export function offerDates(schedule: CategoryWiseOrderData, dates: Dates[]): void {
  const { selectedDate, selectedSlot } = schedule;
  const sameDay = dates.find(({ value }) => value === selectedDate?.value);
  const sameSlot = sameDay?.slots?.find(({ key, is_valid }) => key === selectedSlot?.key && is_valid === 1);
  const day = sameSlot ? sameDay : dates.find(firstFree);
  Object.assign(schedule, { availableDates: dates, selectedDate: day, selectedSlot: sameSlot ?? firstFree(day) });
}

/** "10:00 AM-12:00 PM" is "10-12", in the afternoon; half hours stay as they are written. Empty when it is no range. */
export function spokenTime(value = ""): { range: string; half: string } {
  const [from, to] = value.split("-").map((time) => time.split(":00"));
  return { range: from && to ? `${from[0]}-${to[0]}` : "", half: to?.[1]?.trim() ?? "" };
}
