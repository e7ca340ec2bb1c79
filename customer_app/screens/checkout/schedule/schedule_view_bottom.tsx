import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CalendarIcon, CloseIcon } from "toolkit/ui/icons.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Slots } from "../../../models/schedule_response.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import type { ChosenSchedule } from "./schedule_bottom_popup.tsx";
import { ScheduleChoice } from "./schedule_choice.ts";
import { logScheduleLanding, sayBooked, ScheduleChooser } from "./schedule_chooser.tsx";

function filterSlots({ is_valid, is_available }: Slots): boolean {
  return is_valid === 1 || (is_valid === 0 && is_available === 1);
}

class ScheduleViewBottomState implements ViewState {
  readonly choice: ScheduleChoice;
  private readonly context: ViewContext;

  constructor(context: ViewContext, categoryId: number | undefined) {
    this.context = context;
    this.choice = new ScheduleChoice(OrderDataManager.instance.categoryWiseOrderData(categoryId), filterSlots, { dropsEmptyDays: true });
  }

  initState(): void {
    logScheduleLanding();
  }

  close = (): void => this.context.close();

  proceed = (): void => {
    const { date, slot, isFree } = this.choice;
    // It may have begun while the sheet was open.
    if (!date || !slot || !isFree || !DateTimeUtils.isScheduleAvailable(date.value, slot.key)) return sayBooked();
    this.context.close([date, slot] satisfies ChosenSchedule);
  };
}

/** The day-and-slot chooser as a sheet. Closes with both. */
export function ScheduleViewBottom({ categoryId }: { categoryId: number | undefined }) {
  const state = useViewState((context) => new ScheduleViewBottomState(context, categoryId));
  const hasDates = state.choice.dates.length > 0;
  return (
    <div className="pb-safe flex h-[80dvh] flex-col overflow-hidden rounded-t-3xl bg-white">
      <div className="relative flex min-h-14 shrink-0 justify-center pt-4">
        {hasDates && <CalendarBadge />}
        <IconButton label="Close" className="absolute top-2 right-2" onTap={state.close}>
          <CloseIcon size={20} />
        </IconButton>
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto">
        {hasDates ? (
          <ScheduleChooser
            choice={state.choice}
            heading={
              <div className="pt-3 pb-4 text-center">
                <h2 className="text-lg font-semibold text-ink">Schedule order</h2>
                <p className="mt-1 text-sm text-ink-muted">Available slots</p>
              </div>
            }
          />
        ) : (
          <p className="px-12 pt-24 text-center text-sm text-ink-muted">No schedule found</p>
        )}
      </div>
      {hasDates && <CommonBottomButton text="Continue" onTap={state.proceed} />}
    </div>
  );
}

export function CalendarBadge() {
  return (
    <span className="flex size-14 items-center justify-center rounded-full bg-primary/10 text-primary">
      <CalendarIcon size={28} />
    </span>
  );
}
