import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { Debouncer } from "toolkit/debouncer.ts";
import { type MapController, type MapPoint, type MapRegion, MapView } from "toolkit/map.tsx";
import { toast } from "toolkit/messages.tsx";
import { type PlaceDetails, type PlacePrediction, placesClient } from "toolkit/places.ts";
import { Button } from "toolkit/ui/button.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import positionIcon from "../../assets/images/current_location_map.svg";
import type { Address } from "../../models/address_list_response.ts";
import { GeoAddress } from "../../models/geo_address_response.ts";
import { aLocation, type LocationModel } from "../../models/location_model.ts";
import { Config } from "../../utils/config.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { AddressSearchBar } from "../location/address_search_bar.tsx";
import { addressStep } from "../location/address_step.ts";
import type { LocationMap, LocationPurpose, LocationSource } from "../location/location_map.ts";
import { namedParts } from "../location/named_parts.ts";
import { LocationSelectionScreen } from "../screens.tsx";
import type { AddressMapInterface } from "./address_map_interface.ts";
import { completed, foundAround, isKnownAt, type KnownPlace } from "./address_text.ts";
import { AddressMapPresenter, clampLatitude, wrapLongitude } from "./address_map_presenter.ts";
import { askAboutPin } from "./ask_about_pin.tsx";

export interface AddressMapViewProps {
  /** Where the map starts. */
  address?: Address & KnownPlace;
  purpose?: LocationPurpose;
  isEditFromCheckout?: boolean;
  fromScreen?: LocationSource;
}

const start = { point: { lat: 23.8103, lng: 90.4125 }, zoom: 10 };
const gulshan = { lat: 23.7980791, lng: 90.4048319 };
const bangladesh: MapRegion = {
  southWest: { lat: 20.67088328, lng: 88.0844222351 },
  northEast: { lat: 26.4465255803, lng: 92.6727209818 },
};

/** By more than some metres: a camera doesn't stop exactly where it was sent. */
const areApart = (one: MapPoint, other: MapPoint) => Math.hypot(one.lat - other.lat, one.lng - other.lng) > 5e-5;

const lostTexts = { address: "The address here couldn’t be loaded", search: "Places couldn’t be searched" };

export class AddressMapViewState implements ViewState, AddressMapInterface {
  text = "";
  predictions: PlacePrediction[] = [];
  /** Where the camera last came to rest. */
  lastStop: MapPoint = { lat: 0, lng: 0 };
  /** What got no answer: the address of the point, or the search. */
  lost: "address" | "search" | undefined = undefined;
  /** What was searched for in vain. */
  missing = "";
  /** The customer is writing: no address takes the place of their words until they turn to the map. */
  private isTyping = false;
  private location: LocationModel = aLocation();
  /** What is known of the location, unless the phone is there. */
  private known: KnownPlace | undefined = {};
  /** Where the camera was last sent, though nobody has pointed there. */
  private sent: { to: MapPoint; place: KnownPlace } | undefined = undefined;
  /** What the map knows at the last stop, be it nothing. Missing while nobody has answered. */
  private geoAddress: GeoAddress | undefined = undefined;
  /** The customer has taken the map into their own hands: a position that is found late is of no use any more. */
  private isTouched = false;
  /** The customer has brought the pin to where it is, so they may write its address. Until then what is typed is only a search. */
  private isPinPlaced = false;
  /** What the customer has written over the pin and said to be right there. */
  private confirmed = "";
  private isBusy = true;
  /** Where the customer wants the map to go, while that place is being looked up. What lies under the pin is of no interest then. */
  private sought: PlacePrediction | "phone" | undefined = undefined;
  private map: MapController | undefined = undefined;
  private readonly presenter: AddressMapPresenter;
  private readonly places = placesClient(Config.mapSource);
  private readonly debouncer = new Debouncer();
  private readonly purpose: LocationPurpose | undefined;
  private readonly props: AddressMapViewProps;
  private readonly context: ViewContext;

  constructor(context: ViewContext, props: AddressMapViewProps) {
    this.context = context;
    this.props = props;
    this.purpose = props.isEditFromCheckout ? "for_edit_from_checkout" : props.purpose;
    this.presenter = new AddressMapPresenter(this, props.fromScreen);
    observeState(this);
  }

  get loading(): boolean {
    return !this.map || this.isBusy || this.sought !== undefined;
  }

  async initState(): Promise<void> {
    this.context.whenGone(() => this.debouncer.cancel());
    await this.presenter.checkLocation(this.props.address);
    EventsTracker.setLogForMapScreenLanding({ medium: this.props.fromScreen });
  }

  onMapCreated(map: MapController): void {
    this.map = map;
    this.moveToLocation();
  }

  onCameraIdle(): void {
    if (this.map && this.context.mounted && !this.sought) this.presenter.getCenter(this.map);
  }

  pointAt(point: MapPoint): void {
    this.moveTo(point, undefined);
  }

  /** Until the camera arrives, text and point are still those of the place it leaves. */
  private moveTo({ lat, lng }: MapPoint, place: KnownPlace | undefined): void {
    this.isBusy = true;
    this.presenter.forgetPoint();
    const to = { lat: clampLatitude(lat), lng: wrapLongitude(lng) };
    this.sent = place && { to, place };
    this.map?.animateTo(to, 15);
  }

  private moveToLocation(): void {
    const { latitude, longitude } = this.location;
    this.moveTo(latitude === null || longitude === null ? gulshan : { lat: latitude, lng: longitude }, this.known);
  }

  onTextChanged(text: string): void {
    this.text = text;
    this.isTyping = true;
    this.presenter.forgetSearch();
    this.lost = undefined;
    this.missing = "";
    if (text.trim().length > 3) this.debouncer.run(this.search);
  }

  private search(): void {
    void this.presenter.autoCompleteSearch(this.places, this.text);
  }

  tryAgain(): void {
    const { lost, lastStop } = this;
    this.lost = undefined;
    if (lost === "search") this.search();
    else void this.presenter.getAddress(lastStop.lat, lastStop.lng);
  }

  onCleared(): void {
    this.text = "";
    this.isTyping = true;
    this.endSearch();
  }

  private endSearch(): void {
    this.predictions = [];
    this.missing = "";
    this.debouncer.cancel();
    this.presenter.forgetSearch();
  }

  async choose(prediction: PlacePrediction): Promise<void> {
    const { placeId = "-999", secondaryText = "" } = prediction;
    this.takeOver();
    this.endSearch();
    this.seek(prediction);
    this.text = secondaryText;
    const isWanted = () => this.sought === prediction;
    await this.presenter.getPlaceDetails(this.places, placeId, { isWanted });
    if (!isWanted()) return;
    // Nobody knows where it is: the map stays where it is, and so does the text.
    this.sought = undefined;
    if (this.geoAddress && !this.hasMoved()) this.showAddress();
    else this.onCameraIdle();
  }

  private seek(place: PlacePrediction | "phone"): void {
    this.sought = place;
    this.presenter.forgetPoint();
  }

  /** Since what lies under the pin was asked for. */
  private hasMoved(): boolean {
    return this.map !== undefined && areApart(this.map.centre(), this.lastStop);
  }

  private takeOver(): void {
    this.isTouched = true;
    this.isTyping = false;
  }

  onTouched(): void {
    this.takeOver();
    if (!this.sought) return;
    // Whoever turns to the map has given the other place up: what lies under the pin counts again.
    this.sought = undefined;
    this.onCameraIdle();
  }

  goToCurrentLocation(): void {
    this.seek("phone");
    this.isTouched = this.isTyping = false;
    this.isPinPlaced = true;
    void this.presenter.getCurrentLocationData();
  }

  async setLocation(): Promise<void> {
    // A map that still glides shows the address of the place that it has left.
    if (!this.loading && this.hasMoved()) this.onCameraIdle();
    if (this.loading) return toast.show("Please wait...");
    if (!this.text && this.lost === "address") return this.tryAgain();
    if (!this.text.trim() || (this.text !== this.geoAddress?.address && !this.isPinPlaced)) return toast.show("Please choose a location");
    if (!this.geoAddress && !(await this.lookAgain())) return;
    const address = this.geoAddress?.address;
    const { fromScreen } = this.props;
    // A number that the customer has corrected away isn't theirs.
    const { houseNo, roadNo, area } = this.text === address ? this.geoAddress! : namedParts(this.text, this.geoAddress);
    const place: LocationMap = {
      address: this.text,
      pinAddress: address ?? null,
      ...this.lastStop,
      isRough: this.guess?.isRough,
      house_no: houseNo,
      road_no: roadNo,
      area,
      from_screen: fromScreen,
      purpose: this.purpose,
    };
    if (!(await this.isPinMeant(place))) return;
    if (this.isForTrip) this.context.close(place);
    else void this.presenter.selectLocation(this.context, place);
  }

  /**
   * Asks once more what lies under the pin; without an answer the pin alone counts. False when the customer has left, moved the pin
   * or written something else meanwhile.
   */
  private async lookAgain(): Promise<boolean> {
    const { text, lastStop } = this;
    this.lost = undefined;
    await this.presenter.getAddress(lastStop.lat, lastStop.lng);
    // The keyboard closes under the tap, and a map whose size has changed says once more where it stands.
    await when(() => !this.loading);
    return this.context.mounted && this.text === text && !areApart(this.lastStop, lastStop);
  }

  /**
   * Whether the pin is where the customer's words mean. Whoever has said so once isn't asked again, unless they move the pin or
   * write something else. The place takes the house and the road that the map knows there, unless the words give a number.
   */
  private async isPinMeant(place: LocationMap): Promise<boolean> {
    const { text, geoAddress: found } = this;
    if (!found?.address || isKnownAt(found, text)) return true;
    if (this.confirmed !== text && (await askAboutPin(this.context, found.address, text)) !== "right") return false;
    this.confirmed = text;
    // Whoever has written a number means no other.
    if (!/\p{N}/u.test(text)) Object.assign(place, { house_no: found.houseNo, road_no: found.roadNo });
    // Of any other place, a form asks for the rest.
    if (this.isForTrip) place.address = completed(place);
    return true;
  }

  private get isForTrip(): boolean {
    return ["from CarRentalPickup", "from CarRentalDropOff"].includes(this.props.fromScreen ?? "");
  }

  skip(): void {
    const { fromScreen } = this.props;
    const isFromChooser = this.context.navigator.entries.some(({ name }) => name === "locationSelection");
    if (fromScreen === "from OrderJourney" && isFromChooser) {
      this.context.navigator.popUntil("locationSelection");
    } else if (fromScreen === "from OrderJourney") {
      const chooser = <LocationSelectionScreen fromScreen={fromScreen} purpose={this.purpose} />;
      this.context.navigator.replace(this.context.entry, chooser, { name: "locationSelection", args: addressStep() });
    } else if (fromScreen) {
      this.context.close();
    }
    EventsTracker.setLogForSkipMap({ medium: fromScreen });
  }

  isLoading(isLoading: boolean): void {
    this.isBusy = isLoading;
  }

  onInitialLocationGetSuccess(location: LocationModel, place?: KnownPlace): void {
    if (this.sought === "phone") this.sought = undefined;
    if (this.isTouched) return;
    // Where the phone isn't found exactly, the pin goes where the app guesses.
    if (place) this.isPinPlaced = false;
    this.goTo(location, place);
  }

  /** A map that isn't there yet begins there. */
  private goTo(location: LocationModel, place: KnownPlace | undefined): void {
    [this.location, this.known] = [location, place];
    if (this.map) this.moveToLocation();
  }

  onGetCenterLocation(centre: MapPoint): void {
    if (areApart(centre, this.lastStop)) {
      this.confirmed = "";
      if (this.isTouched) this.isPinPlaced = true;
      this.geoAddress = undefined;
    }
    this.lastStop = centre;
    void this.presenter.getAddress(centre.lat, centre.lng);
  }

  /** The place that the pin was sent to though nobody has pointed there, as long as it stays. */
  private get guess(): KnownPlace | undefined {
    const { sent, lastStop } = this;
    return sent && !areApart(lastStop, sent.to) ? sent.place : undefined;
  }

  onAddressLoadSuccess(found: GeoAddress): void {
    this.geoAddress = this.guess ? foundAround(this.guess, found) : found;
    this.showAddress();
  }

  private showAddress(): void {
    if (this.isTyping) return;
    this.lost = undefined;
    this.endSearch();
    this.text = this.geoAddress?.address ?? "";
  }

  /** The text of another point must not be saved with this one. */
  onAddressUnknown({ isLost }: { isLost: boolean }): void {
    this.geoAddress = isLost ? undefined : GeoAddress.fromJson({});
    this.showAddress();
    this.lost = isLost ? "address" : undefined;
  }

  /** A search in vain says nothing of a place that was chosen before, and `choose` sees for itself whether its place was found. */
  onAddressLoadError(): void {}

  onNothingFound({ isLost }: { isLost: boolean }): void {
    this.predictions = [];
    if (isLost) this.lost = "search";
    else this.missing = this.text.trim();
  }

  onAddressSearchSuccess(predictions: PlacePrediction[]): void {
    this.predictions = predictions;
  }

  onAddressDetailsSuccess({ location, formattedAddress }: PlaceDetails): void {
    if (!location) return;
    this.sought = undefined;
    this.isPinPlaced = true;
    this.goTo(aLocation({ latitude: location.lat, longitude: location.lng }), { address: formattedAddress ?? null });
  }

  onAddressListLoading(): void {}
}

/** The customer moves the map under a pin until it points at the right place. */
export const AddressMapView = observer(function AddressMapView(props: AddressMapViewProps) {
  const state = useViewState((context) => new AddressMapViewState(context, props));
  return (
    <div className="flex h-full flex-col bg-white">
      <AddressSearchBar text={state.text} onChanged={state.onTextChanged} onCleared={state.onCleared} />
      <main className="relative min-h-0 flex-1 overflow-hidden">
        <div className="absolute inset-0" onPointerDownCapture={state.onTouched}>
          <MapView
            source={Config.mapSource}
            start={start}
            limits={bangladesh}
            onCreated={state.onMapCreated}
            onCameraIdle={state.onCameraIdle}
            onTap={state.pointAt}
          />
        </div>
        <Pin />
        <button
          type="button"
          aria-label="Current location"
          className="absolute right-4 bottom-4 size-12 rounded-full bg-white shadow-[0_2px_8px_rgb(0_0_0/20%)] active:brightness-95"
          onClick={state.goToCurrentLocation}
        >
          <img src={positionIcon} alt="" width={48} height={48} />
        </button>
        {state.lost && (
          <div className="absolute inset-x-0 top-0">
            <RetryLine text={lostTexts[state.lost]} onRetry={state.tryAgain} />
          </div>
        )}
        {state.missing && (
          <p className="absolute inset-x-0 top-0 bg-white px-4 py-3 text-sm/[1.4] text-ink-soft" role="status">
            We can’t find “{state.missing}”. Search for its area alone, or move the map to the place.
          </p>
        )}
        {state.predictions.length > 0 && <Predictions predictions={state.predictions} onChosen={state.choose} />}
      </main>
      <footer className="relative z-10 shrink-0 bg-white shadow-[0_-1px_4px_rgb(0_0_0/10%)]">
        <div className="flex gap-3 p-4">
          <Button kind="outlined" className="flex-1 whitespace-nowrap" onTap={state.skip}>
            Skip Map
          </Button>
          <Button className="flex-2" disabled={state.loading} onTap={state.setLocation} onTapDisabled={state.setLocation}>
            {state.loading ? "Loading..." : "Set Location"}
          </Button>
        </div>
      </footer>
    </div>
  );
});

/** Its tip is the middle of the map. */
function Pin() {
  return (
    <svg width="38" height="50" viewBox="0 0 38 50" className="pointer-events-none absolute top-1/2 left-1/2 -translate-x-1/2 -translate-y-full" aria-hidden="true">
      <ellipse cx="19" cy="48" rx="6" ry="2" fill="#000" opacity=".2" />
      <path d="M19 49C17 40 4 33 4 19a15 15 0 0 1 30 0c0 14-13 21-15 30z" fill="#E5262F" />
      <circle cx="19" cy="18.5" r="6" fill="#fff" />
    </svg>
  );
}

function Predictions({ predictions, onChosen }: { predictions: PlacePrediction[]; onChosen: (place: PlacePrediction) => void }) {
  return (
    <ul className="absolute inset-x-0 top-0 max-h-full divide-y divide-line overflow-y-auto bg-white shadow-[0_4px_10px_rgb(0_0_0/12%)]">
      {predictions.map((place) => (
        <li key={place.placeId ?? place.mainText}>
          <button type="button" className="w-full px-4 py-3 text-left active:bg-black/5" onClick={() => onChosen(place)}>
            <span className="block truncate text-[15px] font-medium">{place.mainText}</span>
            <span className="block truncate text-[13px] text-ink-soft">{place.secondaryText}</span>
          </button>
        </li>
      ))}
    </ul>
  );
}
