import { observer } from "mobx-react-lite";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import ArrowDown from "../../../assets/images/arrow_down_curv.svg?react";
import Bell from "../../../assets/images/bell_new.svg?react";
import Pin from "../../../assets/images/location_color_new.svg?react";
import Search from "../../../assets/images/search_new.svg?react";
import type { LocationModel } from "../../../models/location_model.ts";
import { EventBusUtils, HomeRefresh } from "../../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { CarRentalDataManager } from "../../car_rental/order_journey_manager/car_rental_data_manager.ts";
import { LocationSelectionScreen, ServiceSearchScreen } from "../../screens.tsx";
import type { HomePresenter } from "../home_presenter.tsx";

class LocationTopBarNewState implements ViewState {
  /** Unknown for a moment: the bar keeps its lines free. */
  location: LocationModel | undefined = undefined;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    this.context.whenGone(EventBusUtils.getInstance().on(HomeRefresh, ({ isTrue }) => void (isTrue && this.readLocation())));
    void this.readLocation();
  }

  private async readLocation(): Promise<void> {
    this.location = await LocationUtil.checkLocation();
  }

  chooseLocation(): void {
    EventsTracker.logForSelectSearch({ source: "_LocationTopBarNewState" });
    OrderDataManager.instance.clearOrderData();
    void ServiceDataManager.instance.clearSelectedServiceData();
    CarRentalDataManager.instance.clearOrderData();
    void this.openLocationChoice();
    EventsTracker.setLogForTapLocationAtHome({ current_location_name: this.location?.name });
  }

  private async openLocationChoice(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const screen = <LocationSelectionScreen purpose="toHomeLocationSet" fromScreen="from Home" />;
    const chosen = await this.context.navigator.push(screen, { name: "locationSelection", transition: "platform" });
    if (typeof chosen === "object" && chosen && "latitude" in chosen) this.location = chosen as LocationModel;
  }

  async openSearch(): Promise<void> {
    if (await Network.instance.checkNetworkWithToast()) void NavigationUtil.goToNextScreen(<ServiceSearchScreen source="from Home" />);
  }
}

/** Where the services are wanted, the search and the inbox. Lies over the top of the home. */
export const LocationTopBarNew = observer(function LocationTopBarNew({ presenter }: { presenter: HomePresenter }) {
  const state = useViewState((context) => new LocationTopBarNewState(context));
  const { location } = state;
  const name = location && (location.name ?? "Location");
  const round = "flex size-11 items-center justify-center rounded-full bg-white/80 active:bg-white";
  return (
    <div className="pt-safe absolute inset-x-0 top-0">
      <div className="flex items-center justify-between px-4 pt-4">
        <button
          type="button"
          aria-label={`Location: ${name ?? ""}`}
          className="flex h-12 w-3/5 items-center gap-2 rounded-2xl bg-surface px-3 text-left active:brightness-95"
          onClick={state.chooseLocation}
        >
          <Pin className="h-6 shrink-0" />
          <span className="min-w-0">
            <span className="block h-3.5 truncate text-[11px]/[14px] text-ink-soft">{location && (location.address ?? "address")}</span>
            <span className="flex h-[18px] items-center gap-1.5">
              <span className="truncate text-sm/[18px] font-bold text-ink">{name}</span>
              <ArrowDown width={12} className="shrink-0" />
            </span>
          </span>
        </button>
        <div className="flex gap-2">
          <button type="button" aria-label="Search" className={round} onClick={() => void state.openSearch()}>
            <Search width={22} />
          </button>
          <button type="button" aria-label="Inbox" className={round} onClick={() => presenter.goToNotificationView()}>
            <Bell width={22} />
          </button>
        </div>
      </div>
    </div>
  );
});
