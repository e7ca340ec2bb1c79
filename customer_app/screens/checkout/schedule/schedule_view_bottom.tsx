/*
 * Lets the customer pick a day and a slot for an order in a bottom sheet. The choice starts from
 * the order data already held for the category, so days can be on screen before the network
 * answers, and is then offered the days of a new reply. Both the chooser and the button below it
 * work on that one shared choice. Continue either closes the sheet with the chosen pair or shows
 * what is wrong and reads the days again, while the close button hands back nothing.
 */
import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CalendarIcon, CloseIcon } from "toolkit/ui/icons.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Slots } from "../../../models/schedule_response.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { getAvailableDates } from "../../orderjourney/order_journey_manager.tsx";
import { ScheduleDataManager } from "../../orderjourney/schedule_data_manager.ts";
import type { ChosenSchedule } from "./schedule_bottom_popup.tsx";
import { ScheduleChoice } from "./schedule_choice.ts";
import { logScheduleLanding, ScheduleChooser } from "./schedule_chooser.tsx";

/**
 * A slot with is_valid 1 passes whatever is_available says; with is_valid 0 it needs is_available
 * 1. So 0 and 1 passes, 0 and 0 doesn't, and a slot without is_valid is left out.
 */
function filterSlots({ is_valid, is_available }: Slots): boolean {
  return is_valid === 1 || (is_valid === 0 && is_available === 1);
}

class ScheduleViewBottomState implements ViewState {
  readonly choice: ScheduleChoice;
  private readonly context: ViewContext;
  private readonly categoryId: number | undefined;

  constructor(context: ViewContext, categoryId: number | undefined) {
    this.context = context;
    this.categoryId = categoryId;
    this.choice = new ScheduleChoice(OrderDataManager.instance.categoryWiseOrderData(categoryId), filterSlots, { dropsEmptyDays: true });
  }

  initState(): void {
    logScheduleLanding();
    this.context.keepFresh(this.readAnew);
  }

  /** From the marketplace: the days that the phone has kept only get fewer. Those left of them will do without an answer. */
  private readAnew = async (): Promise<void> => {
    // Comes before the request, so that the schedule kept for this category is dropped even if the
    // request then fails.
    ScheduleDataManager.instance.forget(this.categoryId);
    const reply = await new OrderJourneyRepository().getSchedules({ categoryId: this.categoryId! });
    // A good reply without dates means no days at all, whereas a failed one falls back on a copy
    // of the days now offered. Both go through getAvailableDates() below, so old days are sifted
    // again too.
    const days = reply.ok ? (reply.data.dates ?? []) : [...this.choice.dates];
    // The sheet may have been closed during the wait; its choice is then left alone.
    if (this.context.mounted) this.choice.offerAnew(getAvailableDates(days));
  };

  close = (): void => this.context.close();

  proceed = (): void => {
    const { date, slot } = this.choice;
    const problem = this.choice.problemOf();
    // The assertions on date and slot rely on problemOf() having reported a missing one.
    if (!problem) return this.context.close([date!, slot!] satisfies ChosenSchedule);
    toast.show(problem);
    // Not awaited: the message is up and the sheet stays open while the days are replaced under
    // it.
    void this.readAnew();
  };
}

/** The day-and-slot chooser as a sheet. Closes with both. */
export const ScheduleViewBottom = observer(function ScheduleViewBottom({ categoryId }: { categoryId: number | undefined }) {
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
});

export function CalendarBadge() {
  return (
    <span className="flex size-14 items-center justify-center rounded-full bg-primary/10 text-primary">
      <CalendarIcon size={28} />
    </span>
  );
}
