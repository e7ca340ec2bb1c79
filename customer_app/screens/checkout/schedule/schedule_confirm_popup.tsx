import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import type { Service } from "../../../models/service_list_response.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { OrderJourneyManager } from "../../orderjourney/order_journey_manager.tsx";
import { CalendarBadge } from "./schedule_view_bottom.tsx";

type Answer = "confirm" | "edit" | undefined;

/** Settles when an options service is delivered, before it is added. */
export class ScheduleConfirmPopup {
  /** Tells `onSchedule` true when the service may be added. Ends when everything about the schedule is settled. */
  static async show(
    service: Service,
    onSchedule: (isChosen: boolean) => unknown,
    loading: (isLoading: boolean) => void,
  ): Promise<void> {
    if (CartDataManager.instance.scheduleAdded(service.id)) return void (await onSchedule(true));
    const { scheduleDate, scheduleSlot } = service;
    if (scheduleSlot?.value && DateTimeUtils.isScheduleAvailable(scheduleDate, scheduleSlot.key)) {
      const day = DateTimeUtils.formattedDate(scheduleDate!, "yyyy-MM-dd", "EEEE d MMM");
      const sheet = <ConfirmSheet schedule={`${day}, ${scheduleSlot.value}`} />;
      const answer = (await NavigationUtil.navigatorKey.show("sheet", sheet)) as Answer;
      if (answer === "confirm") await onSchedule(true);
      if (answer !== "edit") return;
    }
    await ScheduleConfirmPopup._selectSchedule(service, onSchedule, loading);
  }

  private static async _selectSchedule(
    service: Service,
    onSchedule: (isChosen: boolean) => unknown,
    loading: (isLoading: boolean) => void,
  ): Promise<void> {
    loading(true);
    await new OrderJourneyManager(loading).scheduleCheckFromService(onSchedule, service, { showSchedulePopup: true });
  }
}

function ConfirmSheet({ schedule }: { schedule: string }) {
  const { navigator, entry } = useEntry();
  const answer = (given: Answer) => () => void navigator.close(entry, given);
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-4 pb-4 text-center">
        <CalendarBadge />
        <h2 className="mt-4 font-bold text-ink">{schedule}</h2>
        <p className="mt-2 mb-6 px-4 text-sm/[1.5] text-ink-soft">
          Are you sure about this schedule order for receiving service or products?
        </p>
        <div className="flex w-full gap-3">
          <Button kind="outlined" className="flex-1" onTap={answer("edit")}>
            Edit
          </Button>
          <Button className="flex-1" onTap={answer("confirm")}>
            Yes, confirm
          </Button>
        </div>
      </div>
    </SheetFrame>
  );
}
