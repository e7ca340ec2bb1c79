/*
 * Lets the customer say which kind of trip, from where to where and when, then hands this to the
 * search for cars. CarRentalHomeViewState holds the answers and serves as the view of its
 * presenter, whose replies arrive through the update and success methods. Loading the settings
 * leads to the choice of route if both routes exist, and then to the times of the chosen one.
 * Times are kept per category in the shared CarRentalDataManager, and the other answers are copied
 * there only by setDataToJourneyManager, which therefore has to run before the time sheet or the
 * journey opens.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { toast } from "toolkit/messages.tsx";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { CalendarIcon, ChevronDownIcon } from "toolkit/ui/icons.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import clockIcon from "../../../assets/images/sl_time.svg";
import infoIcon from "../../../assets/svgs/ic_Information_circle.svg";
import type { CarHomeSettings, TripService } from "../../../models/car_rental_responses/car_home_settings_response.ts";
import type { Dates } from "../../../models/schedule_response.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { type CarRentalPoints, CarRentalSearch } from "../car_rental_search/car_rental_search_view.tsx";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";
import { CarRentalJourneyEnum, CarRentalJourneyManager } from "../order_journey_manager/car_rental_journey_manager.tsx";
import { chooseTripTime } from "../order_journey_manager/trip_time.tsx";
import { TripStops } from "../widgets/trip_stops.tsx";
import type { CarRentalHomeInterface } from "./car_rental_home_interface.ts";
import { CarRentalHomePresenter, type TripPoint } from "./car_rental_home_presenter.ts";
import { offerDates, spokenTime } from "./car_rental_schedule.ts";
import { pictureOf, RouteSheet } from "./route_sheet.tsx";

/**
 * Sent as the category when the route has no id, because getTimes needs a number.
 */
const notKnown = -999;

export class CarRentalHomeViewState implements ViewState, CarRentalHomeInterface {
  isInsideCity: boolean;
  /** Each route keeps its own kind of trip. */
  insideTrip: "half_day" | "full_day" = "half_day";
  /**
   * Kept apart from insideTrip, so going to the other route and back finds the earlier choice
   * again.
   */
  outsideTrip: "one_way" | "round_trip" = "one_way";
  pickup: TripPoint | undefined = undefined;
  destination: TripPoint | undefined = undefined;
  settings: CarHomeSettings | undefined = undefined;
  isLoading = false;
  isError = false;
  /**
   * The route the page was opened with. It never changes, unlike isInsideCity, and serves to tell
   * the two apart in changeRoute.
   */
  private readonly opensInsideCity: boolean;
  private readonly context: ViewContext;
  /**
   * Field initialisers run before the constructor's body, so the presenter receives this object
   * while its context is still unset. That works because the presenter's constructor only stores
   * the view.
   */
  private readonly presenter = new CarRentalHomePresenter(this);

  constructor(context: ViewContext, opensInsideCity: boolean) {
    this.context = context;
    this.isInsideCity = this.opensInsideCity = opensInsideCity;
    observeState(this);
  }

  initState(): void {
    // The selection is shared and outlives the page, so what an earlier rental left is cleared
    // before anything new is loaded into it.
    CarRentalDataManager.instance.clearOrderData();
    this.load();
    this.context.keepFresh(this.readTimesAnew);
    EventsTracker.setLogForCarRentHomePage();
  }

  load(): void {
    // Also the retry of the error page: the error has to go first, or the form would stay hidden
    // after a successful reload.
    this.isError = false;
    void this.presenter.getCarRentalHomeSettings();
  }

  get route() {
    // Until the settings are there this yields undefined, and what depends on it has to cope with
    // that.
    const { inside_city, outside_city } = this.settings?.sub_cats ?? {};
    return this.isInsideCity ? inside_city : outside_city;
  }

  get service(): TripService | undefined {
    const { inside_city, outside_city } = this.settings?.sub_cats ?? {};
    // Follows both the route and the kind of trip chosen for it, so changing either gives another
    // service without further bookkeeping.
    return this.isInsideCity ? inside_city?.services?.[this.insideTrip] : outside_city?.services?.[this.outsideTrip];
  }

  get schedule() {
    // Each route has its own schedule, so switching the route switches the days and the chosen
    // time as well.
    return CarRentalDataManager.instance.scheduleOf(this.route?.id);
  }

  /** What the customer has still to say, in the words that ask for it. */
  get missing(): string | undefined {
    // No driver would find a place of which only the area is known.
    if (!this.pickup?.address) return "Select your pick-up address";
    // The checks run in the order of the form, and only the first gap is named. A pick-up whose
    // area is known but whose address is "" is already caught above; a drop-off is asked for only
    // outside the city.
    if (!this.isInsideCity && !this.destination) return "Select your drop-off address";
    const { selectedDate, selectedSlot } = this.schedule;
    // A day without a time isn't enough; undefined here means that the trip is complete and the
    // button is enabled.
    return selectedDate && selectedSlot ? undefined : "Select your pick-up time";
  }

  showLoader(isLoading: boolean): void {
    // The presenter hides the loader whenever its work ends, which can be after the customer has
    // left the page.
    if (this.context.mounted) this.isLoading = isLoading;
  }

  onFailureCarRentalHomeSettings(): void {
    this.isError = true;
  }

  onSuccessCarRentalHomeSettings(settings: CarHomeSettings): void {
    // Without this, a late answer would open the route sheet for a page that is gone.
    if (!this.context.mounted) return;
    this.settings = settings;
    const { inside_city, outside_city } = settings.sub_cats ?? {};
    // With both routes on offer the customer chooses first, and chooseRoute reads the times
    // afterwards. With fewer there is nothing to ask, so the times are read at once.
    if (inside_city && outside_city) void this.chooseRoute();
    else void this.getTimes();
  }

  updatePickupAddress(point: TripPoint): void {
    this.pickup = point;
  }

  updateDestinationAddress(point: TripPoint): void {
    this.destination = point;
  }

  updateDate(categoryId: number, dates: Dates[]): void {
    // The schedule belongs to the shared selection, so an answer that comes after leaving must not
    // write to it.
    if (!this.context.mounted) return;
    // Filed under the category that was asked for, not the present route, which may be another one
    // by now.
    offerDates(CarRentalDataManager.instance.scheduleOf(categoryId), dates);
  }

  private getTimes(): Promise<void> {
    return this.presenter.getTimes(this.route?.id ?? notKnown);
  }

  private readTimesAnew(): void {
    // Refreshes only what has been read before; a first reading is left to getTimes, which shows
    // the loader and tells of failures. The assertions on route and id count on dates being there
    // only for a route that is known.
    if (this.schedule.availableDates.length) void this.presenter.getTimesAnew(this.route!.id!);
  }

  changeRoute(): void {
    const opened = this.opensInsideCity ? "insideCity" : "outsideCity";
    EventsTracker.setLogForChangeTravelRout({
      from_travel_route_name: this.isInsideCity === this.opensInsideCity ? "" : opened,
    });
    void this.chooseRoute();
  }

  private async chooseRoute(): Promise<void> {
    // The sheet gets this state to work on, so what it closes with isn't looked at. The times are
    // read even when it is dismissed, as the page needs them for whichever route is set.
    await this.context.show("sheet", <RouteSheet state={this} />);
    await this.getTimes();
  }

  selectRoute(isInsideCity: boolean): void {
    // Set before logging: route is derived from it, and the event is to name the new one.
    this.isInsideCity = isInsideCity;
    EventsTracker.setLogForSelectTravelRout({
      source: "CarRentalHomeViewState",
      master_category_id: this.settings?.master_category?.id,
      master_category_name: this.settings?.master_category?.name,
      secondary_category_id: this.route?.id,
      secondary_category_name: this.route?.name,
    });
  }

  async addressChange(): Promise<void> {
    const search = (
      <CarRentalSearch isInsideCity={this.isInsideCity} pickup={this.pickup?.address ?? ""} dropOff={this.destination?.address ?? ""} />
    );
    // Undefined when the customer comes back without choosing, and then both points stay as they
    // are.
    const chosen = (await this.context.push(search)) as CarRentalPoints | undefined;
    // Either point may be missing. The presenter looks up those that are given, the pick-up first,
    // and reports them through the update methods.
    if (chosen) await this.presenter.findPoints({ pickup: chosen.focusOnPickup, dropOff: chosen.focusOnDestination });
  }

  async scheduleChange(): Promise<void> {
    // The time sheet receives nothing but the context, so the trip has to be in the shared
    // selection before it opens.
    this.setDataToJourneyManager();
    // They may have been lost on the way.
    if (!this.schedule.availableDates.length) await this.getTimes();
    // Still no days after a second try, so there is nothing to choose from and the sheet stays
    // closed.
    if (!this.schedule.availableDates.length) return;
    await chooseTripTime(this.context);
  }

  private setDataToJourneyManager(): void {
    const { route, service, pickup, isInsideCity } = this;
    // Inside the city a drop-off chosen earlier is held back from the trip, but the field keeps it
    // for when the customer returns to the outside route.
    const destination = isInsideCity ? undefined : this.destination;
    const selection = CarRentalDataManager.instance;
    selection.pickupThanaName = pickup?.thanaName;
    selection.destinationThanaName = destination?.thanaName;
    selection.isAutoPartnerEnabled = route?.is_auto_sp_enabled;
    selection.structureDetail = service?.structure_detail;
    // Route and service are merged into one model: the category comes from the route, id and name
    // from the kind of trip. Missing parts are passed on as undefined, because this also runs
    // before the form is complete.
    selection.generateService({
      categoryId: route?.id,
      categoryName: route?.name,
      destinationAddress: destination?.address,
      destinationGeo: destination?.geo,
      id: service?.id,
      name: service?.name,
      pickUpAddress: pickup?.address,
      pickUpGeo: pickup?.geo,
      quantity: 1,
    });
  }

  async proceed(): Promise<void> {
    // A second tap while something loads is ignored, so the journey isn't started twice or with a
    // route whose data is still coming.
    if (this.isLoading) return;
    this.setDataToJourneyManager();
    const { selectedDate, selectedSlot } = this.schedule;
    // Logged before the check below, so incomplete tries are told too; with neither day nor time
    // chosen the text is "null null".
    EventsTracker.setLogForProceedFromCarHome({
      pickup_location: this.pickup?.address,
      destination_location: this.destination?.address,
      pickup_date_time: `${selectedDate?.value ?? null} ${selectedSlot?.value ?? null}`,
      service_id: this.service?.id,
      secondary_category_id: this.route?.id,
      secondary_category_name: this.route?.name,
    });
    // Reached from the disabled button as well, whose tap also leads here: that is how the
    // customer hears what is lacking.
    if (this.missing) return toast.show(this.missing);
    // The journey drives the same loader through showLoader, which makes isLoading hold off
    // further taps here meanwhile.
    const journey = new CarRentalJourneyManager(this.context, this.showLoader);
    await journey.startJourney("CarRentalHomeView", CarRentalJourneyEnum.CHECK_CARS, { updateView: this.updateView });
  }

  /**
   * Handed to the journey as a callback. Called without an argument it keeps the route; with
   * another one, times are read only if that route has none yet.
   */
  updateView(isInsideCity = this.isInsideCity): void {
    this.isInsideCity = isInsideCity;
    if (!this.schedule.availableDates.length) void this.getTimes();
  }
}

/** Where, when and how far: the start of renting a car with a driver. */
export const CarRentalHomeView = observer(function CarRentalHomeView({ insideCity }: { insideCity: boolean }) {
  const state = useViewState((context) => new CarRentalHomeViewState(context, insideCity));
  return (
    <Page
      appBar={<AppBar title="Car Rental" />}
      className="bg-surface"
      bottom={
        !state.isError && (
          <div className="relative z-10 shrink-0 bg-white p-4 shadow-[0_-2px_16px_rgb(20_26_51/0.08)]">
            <Button onTap={() => void state.proceed()} disabled={state.missing !== undefined} onTapDisabled={() => void state.proceed()}>
              Search best deal
            </Button>
          </div>
        )
      }
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      {state.isError ? <ErrorView onRetry={state.load} /> : <Form state={state} />}
    </Page>
  );
});

/**
 * Reads everything from the state while rendering, so it shows the chosen route, its two kinds of
 * trip and their description without props for each. The trip buttons write straight to insideTrip
 * or outsideTrip, and service follows from that.
 */
const Form = observer(function Form({ state }: { state: CarRentalHomeViewState }) {
  const { isInsideCity, insideTrip, outsideTrip, service } = state;
  // Fixed wording for the heading; the route's own name from the settings is used for the events
  // and the journey, not here.
  const name = isInsideCity ? "Inside City" : "Outside City";
  return (
    <div className="flex flex-col gap-3 p-4">
      <section className="rounded-2xl bg-white p-4">
        <button type="button" className="flex w-full items-center gap-3 text-left" onClick={state.changeRoute}>
          <img src={pictureOf(isInsideCity)} alt="" width={64} height={48} />
          <span className="flex-1 text-lg font-semibold">{name}</span>
          <ChevronDownIcon size={20} />
        </button>
        <div role="radiogroup" aria-label="Trip" className="mt-4 grid grid-cols-2 gap-1 rounded-xl bg-surface-strong p-1">
          {isInsideCity ? (
            <>
              <TripChoice isChosen={insideTrip === "half_day"} onTap={() => (state.insideTrip = "half_day")}>
                Half Day
              </TripChoice>
              <TripChoice isChosen={insideTrip === "full_day"} onTap={() => (state.insideTrip = "full_day")}>
                Full Day
              </TripChoice>
            </>
          ) : (
            <>
              <TripChoice isChosen={outsideTrip === "one_way"} onTap={() => (state.outsideTrip = "one_way")}>
                One Way
              </TripChoice>
              <TripChoice isChosen={outsideTrip === "round_trip"} onTap={() => (state.outsideTrip = "round_trip")}>
                ROUND TRIP
              </TripChoice>
            </>
          )}
        </div>
        {state.settings && (
          <p className="mt-3 flex items-start gap-2 text-sm text-ink-muted">
            <Picture file={infoIcon} color="currentColor" width={18} height={18} />
            <span className="min-w-0">{service?.short_description}</span>
          </p>
        )}
      </section>

      <Section
        title={isInsideCity ? "Pick-UP Address" : "Pick & Drop Address"}
        onTap={() => void state.addressChange()}
        onChange={() => EventsTracker.setLogForEditPickupLocation()}
      >
        <TripStops
          pickup={{ name: state.pickup?.thanaName, address: state.pickup?.address }}
          dropOff={isInsideCity ? undefined : { name: state.destination?.thanaName, address: state.destination?.address }}
        />
      </Section>

      <Section
        title="PICK-UP Schedule"
        onTap={() => void state.scheduleChange()}
        onChange={() => EventsTracker.setLogForChangePickupDateTime()}
      >
        <ScheduleRow state={state} />
      </Section>
    </div>
  );
});

/**
 * One option of the radio group above. It keeps no state, so exactly the option whose value
 * matches the state appears checked.
 */
function TripChoice({ isChosen, onTap, children }: { isChosen: boolean; onTap: () => void; children: string }) {
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isChosen}
      className={`min-h-11 rounded-lg text-sm font-semibold transition-colors ${isChosen ? "bg-white text-primary shadow-sm" : "text-ink-muted"}`}
      onClick={onTap}
    >
      {children}
    </button>
  );
}

interface SectionProps {
  title: string;
  /** Anywhere on the section. */
  onTap: () => void;
  /** On "Change", before the tap itself. */
  onChange: () => void;
  children: ReactNode;
}

/**
 * Has two separate buttons, "Change" and the framed body, which lie side by side and not inside
 * each other, so one tap never counts for both. The body's button carries the title for screen
 * readers only.
 */
function Section({ title, onTap, onChange, children }: SectionProps) {
  return (
    <section className="rounded-2xl bg-white p-4">
      <div className="mb-3 flex items-center justify-between">
        <h2 className="font-semibold">{title}</h2>
        <Button
          kind="plain"
          size="small"
          label={`Change ${title}`}
          className="-mr-3"
          onTap={() => {
            // onChange only logs for the sections here, and comes first so that the event precedes
            // whatever onTap opens.
            onChange();
            onTap();
          }}
        >
          Change
        </Button>
      </div>
      <button type="button" className="block w-full rounded-xl border border-line p-3 text-left active:bg-surface" onClick={onTap}>
        <span className="sr-only">{title}</span>
        {children}
      </button>
    </section>
  );
}

const ScheduleRow = observer(function ScheduleRow({ state }: { state: CarRentalHomeViewState }) {
  const { selectedDate, selectedSlot } = state.schedule;
  // Undefined until a day is chosen; the && in the row then passes undefined on, and no date is
  // formatted.
  const day = selectedDate?.value;
  // Asked even without a slot, so spokenTime has to accept undefined.
  const { range, half } = spokenTime(selectedSlot?.value);
  return (
    <span className="grid grid-cols-2 divide-x divide-line">
      <Moment icon={<CalendarIcon size={24} />} large={day && DateTimeUtils.getMonthYearFromDate(day)} small={day && DateTimeUtils.getWeekDayFromDate(day)} />
      <span className="pl-4">
        <Moment icon={<img src={clockIcon} alt="" width={24} height={24} />} large={range} small={half} />
      </span>
    </span>
  );
});

/**
 * Shows an icon with two lines of text. Without texts both lines are empty, and the minimum height
 * keeps the row from collapsing before a time is chosen.
 */
function Moment({ icon, large, small }: { icon: ReactNode; large: string | undefined; small: string | undefined }) {
  return (
    <span className="flex min-h-11 items-center gap-3 text-primary">
      {icon}
      <span className="text-ink">
        <span className="block text-lg/6 font-semibold">{large}</span>
        <span className="block text-xs text-ink-muted">{small}</span>
      </span>
    </span>
  );
}
