/*
 * Lets the customer fill one or two place fields by typing, picking a suggestion or pointing on a
 * map, and closes with the points gained in that visit. A state object holds the texts and the
 * field in use; typing starts a debounced search in the presenter, which answers through the
 * state's callbacks. A suggestion needs a second request for its coordinates, while the map brings
 * them along. Both ways end in finish, which closes the screen or moves on to the field that still
 * lacks a point. The inputs take their focus from the state's field and write it back when
 * focused.
 */
import { observable } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { Debouncer } from "toolkit/debouncer.ts";
import { type PlaceDetails, type PlacePrediction, placesClient } from "toolkit/places.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../../assets/images/empty_address_list.svg";
import placeIcon from "../../../assets/images/location_circle.svg";
import mapIcon from "../../../assets/images/location_map_button.svg";
import { Config } from "../../../utils/config.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import type { AddressMapInterface } from "../../address/address_map_interface.ts";
import { AddressMapPresenter } from "../../address/address_map_presenter.ts";
import { AddressRow } from "../../address/address_row.tsx";
import { isLocationMap } from "../../location/location_map.ts";
import { AddressMapView } from "../../screens.tsx";

/** A chosen point. */
export interface AddressInfo {
  address: string;
  latitude: number;
  longitude: number;
}

/** What was chosen in one visit of the search. */
export interface CarRentalPoints {
  focusOnPickup?: AddressInfo;
  focusOnDestination?: AddressInfo;
}

interface CarRentalSearchProps {
  /** Such a trip has no drop-off. */
  isInsideCity: boolean;
  pickup: string;
  dropOff: string;
}

type Field = "pickup" | "dropOff";
/**
 * Sent along with a request for details and compared when the answer comes, so that a point lands
 * in the field it was asked for, even if the other one is in use by then.
 */
const origins = { pickup: "from CarRentalPickup", dropOff: "from CarRentalDropOff" } as const;

class CarRentalSearchState implements ViewState, AddressMapInterface {
  readonly text: Record<Field, string>;
  /** The field that was in use last: the search is for it. */
  field: Field;
  predictions: PlacePrediction[] = [];
  isSearching = false;
  /** What was searched for last, if no answer came. */
  lost = "";
  loading = false;
  /**
   * Filled by finish alone. Prefilled texts don't enter it, so a visit that changes one field
   * gives back that point and leaves the other undefined.
   */
  private readonly chosen: CarRentalPoints = {};
  /** The texts that stand for a point. What is typed since is only a search. */
  private readonly settled: Record<Field, string>;
  private readonly props: CarRentalSearchProps;
  private readonly context: ViewContext;
  private readonly places = placesClient(Config.mapSource);
  private readonly presenter = new AddressMapPresenter(this);
  private readonly debouncer = new Debouncer();

  constructor(context: ViewContext, props: CarRentalSearchProps) {
    this.context = context;
    this.props = props;
    this.text = observable({ pickup: props.pickup, dropOff: props.dropOff });
    // Prefilled texts count as settled from the start, so a filled field that nobody touches
    // doesn't keep the screen open in finish.
    this.settled = { pickup: props.pickup, dropOff: props.dropOff };
    // A trip out of the city with "Banani" as its pickup starts in the drop-off. With a blank
    // pickup, or inside the city, it starts in the pickup.
    this.field = !props.isInsideCity && props.pickup.trim() ? "dropOff" : "pickup";
    observeState(this);
  }

  initState(): void {
    // A search that still waits in the debouncer must not start once the screen has gone.
    this.context.whenGone(() => this.debouncer.cancel());
    this.context.guardBack(() => {
      this.close();
      return true;
    });
  }

  /** What was chosen counts, whichever way the screen is left. */
  private close(): void {
    const { focusOnPickup, focusOnDestination } = this.chosen;
    // Undefined rather than an empty object tells the opener that nothing was chosen.
    this.context.close(focusOnPickup || focusOnDestination ? this.chosen : undefined);
  }

  /**
   * Drops the search before this one, whether it is running or still waiting, and then goes by the
   * length. An empty text clears the list, one character stops the spinner but leaves the list as
   * it is, and two or more start a new search. Spaces around the text don't count: " B" is too
   * short, "Ba" is searched for.
   */
  onTextChanged(field: Field, text: string): void {
    this.text[field] = text;
    this.presenter.forgetSearch();
    this.lost = "";
    this.debouncer.cancel();
    if (!text) {
      this.clearSuggestions();
    } else if (text.trim().length < 2) {
      this.isSearching = false;
    } else {
      // Set before the debouncer runs, so the spinner shows from the keystroke on and not just
      // from the request.
      this.isSearching = true;
      this.debouncer.run(() => void this.presenter.autoCompleteSearch(this.places, text));
    }
  }

  private clearSuggestions(): void {
    this.presenter.forgetSearch();
    this.predictions = [];
    this.isSearching = false;
  }

  clear(field: Field): void {
    this.text[field] = "";
    this.field = field;
  }

  async choose({ placeId = "", mainText = "" }: PlacePrediction): Promise<void> {
    // Kept in a local, because the customer may move to the other field while the details are
    // awaited.
    const { field } = this;
    const event = { selected_location: mainText };
    if (field === "pickup") EventsTracker.setLogForSelectPickupAddressFromGoogleSearch(event);
    else EventsTracker.setLogForSelectDropOffAddressFromGoogleSearch(event);
    this.clearSuggestions();
    // Must come before the request: onAddressDetailsSuccess takes the address from this text.
    // Until finish settles it, the field still counts as open, so a failed request leaves a name
    // without a point.
    this.text[field] = mainText;
    await this.presenter.getPlaceDetails(this.places, placeId, { fromScreen: origins[field] });
  }

  async chooseOnMap(): Promise<void> {
    // A blank pickup comes first: the map fills it even when the drop-off is the field in use.
    const field = this.text.pickup.trim() ? this.field : "pickup";
    EventsTracker.setLogForSelectAddressFromMapAtCarRental();
    const place = await this.context.push(<AddressMapView isEditFromCheckout={false} fromScreen={origins[field]} />);
    // Leaving the map without a place ends here. The coordinates are compared with null, since 0
    // is a valid latitude or longitude.
    if (!isLocationMap(place) || place.lat === null || place.lng === null) return;
    // Written before finish, which copies the field's text into settled.
    this.text[field] = place.address ?? "";
    this.finish(field, { address: place.address ?? "", latitude: place.lat, longitude: place.lng });
  }

  /** Leaves with the point, unless the other field waits for one. */
  private finish(field: Field, point: AddressInfo): void {
    if (field === "pickup") this.chosen.focusOnPickup = point;
    else this.chosen.focusOnDestination = point;
    this.settled[field] = this.text[field];
    // A field is open when it is blank or its text has changed since it was settled; the pickup is
    // looked at first. With "Banani" settled as pickup and "Gaz" merely typed as drop-off, the
    // drop-off is open and the screen stays.
    const open = (["pickup", "dropOff"] as const).find((one) => !this.text[one].trim() || this.text[one] !== this.settled[one]);
    // Inside the city one point is enough, as there is no second field to fill.
    if (this.props.isInsideCity || !open) return this.close();
    this.field = open;
    // Takes up the search for what already stands in the open field, so "Gaz" gets its suggestions
    // without being typed again. A blank field just gets an empty list.
    this.onTextChanged(open, this.text[open]);
  }

  isLoading(isLoading: boolean): void {
    this.loading = isLoading;
  }

  onAddressListLoading(): void {
    this.isSearching = true;
  }

  onAddressSearchSuccess(predictions: PlacePrediction[]): void {
    this.isSearching = false;
    // Clearing a field doesn't stop its search, so an answer may arrive for a field that is empty
    // by now. Its suggestions are dropped here.
    this.predictions = this.text[this.field].trim() ? predictions : [];
  }

  onAddressDetailsSuccess({ location }: PlaceDetails, fromScreen: string): void {
    // Finish would close or refocus a screen that may be gone by now. A place without coordinates
    // is no use to the trip either, so both cases end like a failed request.
    if (!location || !this.context.mounted) return this.onAddressLoadError();
    const field = fromScreen === origins.pickup ? "pickup" : "dropOff";
    this.finish(field, { address: this.text[field], latitude: location.lat, longitude: location.lng });
  }

  onAddressLoadError(): void {
    this.clearSuggestions();
  }

  onNothingFound({ isLost }: { isLost: boolean }): void {
    // Kept as the text itself, so the retry line disappears as soon as the field in use holds
    // anything else. A search that was answered with no places leaves it empty.
    this.lost = isLost ? this.text[this.field] : "";
  }
}

/** Finds the points of a trip, by name or on the map. Closes with those that were chosen. */
export const CarRentalSearch = observer(function CarRentalSearch(props: CarRentalSearchProps) {
  const state = useViewState((context) => new CarRentalSearchState(context, props));
  return (
    <Page
      appBar={<AppBar title={props.isInsideCity ? "Inside City" : "Outside City"} elevation={0} />}
      overlay={state.loading && <LoadingViewTransparent isVisible />}
    >
      <div className="sticky top-0 z-10 bg-white px-4 pb-4 shadow-[0_4px_8px_rgb(20_26_51/0.06)]">
        <div className="rounded-2xl border border-line">
          <PlaceField state={state} field="pickup" hint="Enter pickup location" />
          {!props.isInsideCity && (
            <>
              <div className="relative ml-11 border-t border-line">
                <span className="absolute -top-2.5 -left-[23px] h-5 border-l-2 border-dotted border-line-strong" />
              </div>
              <PlaceField state={state} field="dropOff" hint="Enter drop off location" />
            </>
          )}
        </div>
      </div>
      {state.lost && state.lost === state.text[state.field] && (
        <RetryLine text="Places couldn’t be searched" onRetry={() => state.onTextChanged(state.field, state.lost)} />
      )}
      {state.predictions.length ? (
        <ul className="m-4 divide-y divide-dotted divide-line-strong overflow-hidden rounded-xl border border-line">
          {state.predictions.map((place) => (
            <li key={place.placeId}>
              <AddressRow icon={placeIcon} name={place.mainText} address={place.secondaryText} onTap={() => void state.choose(place)} />
            </li>
          ))}
        </ul>
      ) : (
        <div className="flex flex-col items-center px-10 pt-10 text-center">
          <img src={emptyPicture} alt="" width={200} height={140} />
          <p className="mt-4 text-sm/[1.5] text-ink-muted">
            Search or point the location on map to let us know where the driver will pick or drop you.
          </p>
        </div>
      )}
      <Button
        kind="plain"
        size="medium"
        icon={<img src={mapIcon} alt="" width={24} height={24} />}
        className="mx-auto my-4"
        onTap={() => void state.chooseOnMap()}
      >
        Set location on map
      </Button>
      {state.isSearching && (
        <div className="flex justify-end px-6">
          <Spinner size={18} />
        </div>
      )}
    </Page>
  );
});

const PlaceField = observer(function PlaceField({ state, field, hint }: { state: CarRentalSearchState; field: Field; hint: string }) {
  const input = useRef<HTMLInputElement>(null);
  const isInUse = state.field === field;
  useEffect(() => {
    // Moves the cursor when finish has passed on to this field. After a tap the input already has
    // the focus, and nothing is done.
    if (isInUse && document.activeElement !== input.current) input.current?.focus({ preventScroll: true });
  }, [isInUse]);
  return (
    <div className="flex h-12 items-center pl-4">
      <span className={`size-3 shrink-0 ${field === "pickup" ? "rounded-full border-[3px] border-primary" : "rounded-sm bg-chosen"}`} />
      <input
        ref={input}
        aria-label={hint}
        placeholder={hint}
        autoComplete="off"
        enterKeyHint="search"
        className="h-full min-w-0 flex-1 truncate bg-transparent px-4 outline-none placeholder:text-ink-faint"
        value={state.text[field]}
        onFocus={() => (state.field = field)}
        onChange={(event) => state.onTextChanged(field, event.target.value)}
      />
      {state.text[field] && (
        <IconButton
          label="Clear"
          onTap={() => {
            state.clear(field);
            // The effect above runs when the field in use changes. Clearing the field that is
            // already in use changes nothing there, so the focus is brought back from the button
            // here.
            input.current?.focus();
          }}
        >
          <CloseIcon size={16} />
        </IconButton>
      )}
    </div>
  );
});
