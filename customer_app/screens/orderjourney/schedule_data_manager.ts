import { ofSession } from "toolkit/session.ts";
import type { Dates } from "../../models/schedule_response.ts";

/**
 * The days last offered for each category, for as long as the session lasts. Whoever is given a list may take days
 * and slots out of it: what has passed or is booked need not be looked at again.
 */
export class ScheduleDataManager {
  static get instance(): ScheduleDataManager {
    return ofSession(ScheduleDataManager);
  }

  private readonly schedules = new Map<number, Dates[]>();

  categoryWiseSchedules(categoryId: number): Dates[] {
    const known = this.schedules.get(categoryId) ?? [];
    this.schedules.set(categoryId, known);
    return known;
  }

  setCategoryWiseSchedules(categoryId: number, dates: Dates[]): void {
    this.schedules.set(categoryId, dates);
  }

  /** Whether the slot was fully booked when the days were read last. */
  isBooked(categoryId: number | undefined, date: string | undefined, key: string | undefined): boolean {
    const day = this.schedules.get(categoryId!)?.find(({ value }) => value === date);
    const slot = day?.slots?.find((offered) => offered.key === key);
    return slot !== undefined && slot.is_available !== 1;
  }

  /** To be asked for anew: an order takes a slot, or finds it taken. */
  forget(categoryId: number | undefined): void {
    this.schedules.delete(categoryId!);
  }
}
