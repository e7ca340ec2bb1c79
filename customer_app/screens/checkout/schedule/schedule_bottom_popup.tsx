import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { ScheduleViewBottom } from "./schedule_view_bottom.tsx";

/** The day and slot that the customer went on with. */
export type ChosenSchedule = readonly [Dates, Slots];

export class ScheduleBottomPopup {
  /** Lets the customer choose among the days stored for the category. Nothing when the sheet is just closed. */
  static async show(categoryId: number | undefined): Promise<ChosenSchedule | undefined> {
    const chosen = await NavigationUtil.navigatorKey.show("sheet", <ScheduleViewBottom categoryId={categoryId} />);
    return chosen as ChosenSchedule | undefined;
  }
}
