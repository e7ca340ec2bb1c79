import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { RescheduleResponse } from "../../../models/reschedule_response.ts";
import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { CarRentalJourneyEnum, CarRentalJourneyManager } from "../../car_rental/order_journey_manager/car_rental_journey_manager.tsx";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";
import { RescheduleSuccessView } from "../../screens.tsx";
import { type Rules, ScheduleChoice } from "./schedule_choice.ts";
import { logScheduleLanding, ScheduleChooser } from "./schedule_chooser.tsx";
import type { ScheduleInterface } from "./schedule_interface.ts";
import { SchedulePresenter } from "./schedule_presenter.ts";
import { CalendarBadge } from "./schedule_view_bottom.tsx";

export interface ScheduleViewProps {
  /** To choose from. */
  days: CategoryWiseOrderData;
  /** As they are now. Nothing without an answer. */
  read: () => Promise<Dates[] | undefined>;
  /** The placed job that is to be moved, if it is one. */
  jobId?: number;
  /** Whether a slot can't be had any more. Left out, that is so once it has begun. */
  isOver?: Rules["isOver"];
  source: "get support" | "from CarRental";
}

function filterSlots({ is_valid }: Slots): boolean {
  return is_valid === 1 || is_valid === 0;
}

class ScheduleViewState implements ScheduleInterface, ViewState {
  isLoading = false;
  readonly choice: ScheduleChoice;
  private readonly props: ScheduleViewProps;
  private readonly context: ViewContext;
  private readonly presenter: SchedulePresenter;

  constructor(context: ViewContext, props: ScheduleViewProps) {
    this.context = context;
    this.props = props;
    this.choice = new ScheduleChoice(props.days, filterSlots, { isOver: props.isOver });
    this.presenter = new SchedulePresenter(this, new AfterSalesRepository(), context);
    observeState(this);
  }

  initState(): void {
    logScheduleLanding();
    this.context.keepFresh(this.readAnew);
    // Those of a trip may be from yesterday.
    if (this.props.source === "from CarRental") void this.readAnew();
  }

  private readAnew = async (): Promise<void> => {
    const days = await this.props.read();
    if (days && this.context.mounted) this.choice.offerAnew(days);
  };

  setLoading = (isLoading: boolean): void => {
    if (this.context.mounted) this.isLoading = isLoading;
  };

  proceed = (): void => {
    const { choice } = this;
    if (choice.isUnchanged && !choice.hasPassed()) return this.context.close();
    const problem = choice.problemOf();
    if (!problem) return void (this.props.source === "get support" ? this.proceedToReschedule() : this.proceedToCarRental());
    toast.show(problem);
    void this.readAnew();
  };

  onRescheduleLoadingSuccess({ job_id }: RescheduleResponse): void {
    NavigationUtil.pushReplacement(this.context.entry, <RescheduleSuccessView jobId={job_id} />, "RescheduleSuccessView");
  }

  onRescheduleLoadingFailure(message: string): void {
    toast.show(message);
  }

  private async proceedToReschedule(): Promise<void> {
    const { date, slot } = this.choice;
    const isSure = await NavigationUtil.navigatorKey.show("sheet", <RescheduleConfirmation />);
    const { jobId } = this.props;
    if (!isSure || jobId === undefined || !date?.value || !slot?.key) return;
    await this.presenter.postReschedule(jobId, date.value, slot);
  }

  /** The journey manager works out the promotions for the new time and closes this page, or the old time stays. */
  private async proceedToCarRental(): Promise<void> {
    const { data, date, slot } = this.choice;
    const { selectedDate, selectedSlot } = data;
    data.selectedDate = date;
    data.selectedSlot = slot;
    const journey = new CarRentalJourneyManager(this.context, this.setLoading);
    await journey.startJourney(undefined, CarRentalJourneyEnum.CHECK_PROMO, { forEdit: true });
    if (this.context.mounted) Object.assign(data, { selectedDate, selectedSlot });
  }
}

/** Where a day and a slot are picked on a page of their own. */
export const ScheduleView = observer(function ScheduleView(props: ScheduleViewProps) {
  const state = useViewState((context) => new ScheduleViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Schedule Order")}
      bottom={<CommonBottomButton text="Continue" onTap={state.proceed} />}
      overlay={<LoadingViewTransparent isVisible={state.isLoading} />}
    >
      <ScheduleChooser
        choice={state.choice}
        heading={<h2 className="px-4 pt-5 pb-3 font-semibold text-ink">Available Slots</h2>}
        note={
          props.source === "from CarRental" && (
            <div className="px-4 pb-4">
              <h2 className="font-semibold text-ink">Starting Time</h2>
              <p className="mt-1 text-sm text-ink-muted">Driver will arrive within 1 hour of your selected time schedule</p>
            </div>
          )
        }
      />
    </Page>
  );
});

/** Closes with true when the job is to be moved. */
function RescheduleConfirmation() {
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-4 pb-4 text-center">
        <CalendarBadge />
        <h2 className="mt-4 font-semibold text-ink">Do you wish to proceed with new selected schedule?</h2>
        <p className="mt-2 mb-6 text-sm/[1.5] text-ink-soft">
          If you reschedule the order, your service provider may change.
        </p>
        <Button final onTap={() => navigator.close(entry, true)}>
          Yes, proceed with selected schedule
        </Button>
        <Button kind="plain" className="mt-2" onTap={() => navigator.close(entry)}>
          No, keep previous schedule
        </Button>
      </div>
    </SheetFrame>
  );
}
