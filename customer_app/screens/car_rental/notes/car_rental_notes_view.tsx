/*
 * Shows what the price of a trip includes and what is charged extra, and leads on from there
 * towards the checkout. The points come from the structureDetail in the shared
 * CarRentalDataManager. PROCEED hands the CHECK_PARTNER step to a new CarRentalJourneyManager,
 * which switches the loader through showLoader and decides which screen comes next.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import checkIcon from "../../../assets/svgs/check_circle_green.svg";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";
import { CarRentalJourneyEnum, CarRentalJourneyManager } from "../order_journey_manager/car_rental_journey_manager.tsx";
import { isTripMissed } from "../order_journey_manager/trip_time.tsx";
import { TripSummary } from "../widgets/trip_summary.tsx";

class CarRentalNotesState {
  isLoading = false;
  /**
   * Read once, as the state is made: structureDetail has to be set before this screen opens, and
   * one set later doesn't reach it.
   */
  readonly detail = CarRentalDataManager.instance.structureDetail;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  showLoader(isLoading: boolean): void {
    // The journey switches the loader off when its requests end, which can be after the customer
    // has left; the change is then dropped.
    if (this.context.mounted) this.isLoading = isLoading;
  }

  async proceed(): Promise<void> {
    // A tap while a step is running is ignored, so two journeys can't run from this screen at
    // once.
    if (this.isLoading || isTripMissed(this.context)) return;
    // showLoader is handed over as a bare function and called on the manager, so it has to be
    // bound to this state to reach its isLoading.
    const journey = new CarRentalJourneyManager(this.context, this.showLoader);
    await journey.startJourney("CarRentalNotesView", CarRentalJourneyEnum.CHECK_PARTNER);
  }
}

/** What the price of the trip covers. */
export const CarRentalNotesView = observer(function CarRentalNotesView() {
  const state = useViewState((context) => new CarRentalNotesState(context));
  return (
    <Page
      appBar={<AppBar title="Note" />}
      className="bg-surface"
      bottom={<CommonBottomButton text="PROCEED" onTap={() => void state.proceed()} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <div className="flex flex-col gap-3 p-4">
        <TripSummary />
        <Points title="Included with pricing" points={state.detail?.include} icon={<img src={checkIcon} alt="" width={24} height={24} />} />
        <Points
          title="Extra charges for"
          points={state.detail?.exclude}
          icon={
            <span className="flex size-6 items-center justify-center rounded-full bg-danger/10 text-danger">
              <CloseIcon size={14} />
            </span>
          }
        />
      </div>
    </Page>
  );
});

/**
 * Without a detail the points are undefined, and the heading stands above an empty list. Items are
 * keyed by place, so two equal texts don't clash.
 */
function Points({ title, points = [], icon }: { title: string; points: readonly string[] | undefined; icon: ReactNode }) {
  return (
    <section className="rounded-2xl bg-white p-4">
      <h2 className="flex items-center gap-2 font-semibold">
        {icon}
        {title}
      </h2>
      <ul className="mt-1">
        {points.map((point, at) => (
          <li key={at} className="mt-2.5 flex items-start gap-3 pl-2 text-sm text-ink-soft">
            <span className="mt-1.5 size-2 shrink-0 rounded-[2px] bg-line-strong" />
            {point}
          </li>
        ))}
      </ul>
    </section>
  );
}
