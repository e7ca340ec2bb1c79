import type { Dates, Slots } from "../../../models/schedule_response.ts";

/** The day and slot that the customer went on with; either may be missing. */
export type ChosenSchedule = readonly [Dates | undefined, Slots | undefined];

export class ScheduleBottomPopup {
  /** Lets the customer choose among the days stored for the category. Nothing when the sheet is just closed. */
  static async show(_categoryId: number): Promise<ChosenSchedule | undefined> {
    throw new Error("The schedule sheet is being built");
  }
}
