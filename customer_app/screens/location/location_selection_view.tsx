/*
 * Shows the ways to choose a place: search, current position, map, saved addresses and recent
 * searches. The state object holds what is drawn and passes requests to a LocationPresenter, which
 * answers through the LocationInterface callbacks. At the start the recent places load on their
 * own, while the login check, the saved addresses and the landing event follow one another. A
 * tapped row or a found position becomes a LocationMap, which the presenter looks up if needed and
 * then has checked. Search, the map and the longer list open as further screens with the same
 * purpose and source.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Loaded } from "toolkit/loaded.ts";
import { toast } from "toolkit/messages.tsx";
import type { Position } from "toolkit/position.ts";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import homeIcon from "../../assets/images/home_address.svg";
import savedIcon from "../../assets/images/saved_address.svg";
import searchIcon from "../../assets/images/search_new.svg";
import { type Address, anAddress, isAddress } from "../../models/address_list_response.ts";
import type { LocationModel } from "../../models/location_model.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { AddressRow } from "../address/address_row.tsx";
import { homeAndOffice } from "../address/saved_addresses.ts";
import { SavedAddressesNotice } from "../address/saved_addresses_notice.tsx";
import { AddressMapView, LocationSearchScreen, MoreSavedAddress } from "../screens.tsx";
import { addressStep } from "./address_step.ts";
import type { LocationInterface } from "./location_interface.ts";
import type { LocationPurpose, LocationSource } from "./location_map.ts";
import { LocationPresenter } from "./location_presenter.ts";

export interface LocationSelectionProps {
  /**
   * Copied into the place on selection, where it decides what follows once the place is served.
   */
  purpose?: LocationPurpose;
  fromScreen?: LocationSource;
}

export class LocationSelectionScreenState implements ViewState, LocationInterface {
  isLoading = false;
  /**
   * True until the login check answers, so the saved section stays hidden in the meantime.
   */
  isGuest = true;
  hasMoreSaved = false;
  home: Address | undefined = undefined;
  office: Address | undefined = undefined;
  others: Address[] = [];
  recent: LocationModel[] = [];
  /**
   * The presenter is a field declared further down; that works because the arrow reads it when the
   * load runs, not here.
   */
  readonly saved = new Loaded(() => this.presenter.getAddresses());
  /** The next screens get the list itself and may put it in order. */
  private allSaved: Address[] = [];
  private readonly presenter = new LocationPresenter(this);
  private readonly props: LocationSelectionProps;
  private readonly context: ViewContext;

  constructor(context: ViewContext, props: LocationSelectionProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  initState(): void {
    void this.presenter.getRecentAddress();
    void this.start();
  }

  /**
   * The event tells whether there is a home and an office, so it has to wait for the saved
   * addresses. For a guest the load is skipped.
   */
  private async start(): Promise<void> {
    this.isGuest = !(await SharedPreference.isLoggedIn());
    if (!this.isGuest) await this.loadSaved();
    this.logLandingData();
  }

  /** While nothing is known, there may be some. */
  get mayHaveSaved(): boolean {
    // An undefined value has no length of 0, so the section shows as long as no list is there,
    // which gives SavedAddressesNotice its place. A loaded empty list hides it.
    return !this.isGuest && this.saved.value?.length !== 0;
  }

  /**
   * Serves as the retry of the notice, too. Without a result the fields keep what they had.
   */
  async loadSaved(): Promise<void> {
    const addresses = await this.saved.load();
    if (addresses) this.onAddressListSuccess(addresses);
  }

  private logLandingData(): void {
    EventsTracker.setLogForLocationSelectionLanding({
      medium: this.props.fromScreen,
      has_home_address: this.home ? 1 : 0,
      has_work_address: this.office ? 1 : 0,
      has_other_saved_address: this.hasMoreSaved ? 1 : 0,
    });
  }

  takeCurrentLocation(): void {
    void this.presenter.getCurrentLocationData();
  }

  search(): void {
    // allSaved is passed as it is, not copied. The data marks the page as one that
    // closeAddressSteps closes.
    void NavigationUtil.goToNextScreen(<LocationSearchScreen {...this.props} addresses={this.allSaved} />, { data: addressStep() });
  }

  showMore(): void {
    void NavigationUtil.goToNextScreen(<MoreSavedAddress {...this.props} addresses={this.allSaved} />, { data: addressStep() });
  }

  async gotoMap(): Promise<void> {
    const { purpose } = this.props;
    const address = await NavigationUtil.goToNextScreen(<AddressMapView {...this.props} isEditFromCheckout={false} />, { data: addressStep() });
    // Coming back from the map without an address changes nothing.
    if (!isAddress(address)) return;
    if (purpose === "toHomeAddressSet") this.home = address;
    if (purpose === "toWorkAddressSet") this.office = address;
    // From here on search and showMore hand the new address on as well; a home or an office also
    // gets its row at once.
    this.allSaved.push(address);
  }

  /** A saved address is known well enough; any other place is looked up first. */
  select(entry: Address): void {
    // Coordinates that are missing become null. Both ways below cope with that: getGeoAddress
    // reports an error, and the checker shows one instead of asking.
    const place = {
      purpose: this.props.purpose,
      from_screen: this.props.fromScreen,
      address_id: entry.id,
      address_name: entry.name,
      address: entry.address,
      location_id: entry.locationId,
      lat: entry.geoInformations?.lat ?? null,
      lng: entry.geoInformations?.lng ?? null,
    };
    // Recent places come through asAddress without an id and are looked up for their road, house
    // and area. A saved address with id 12, say, goes straight to the check.
    if (entry.id === null) void this.presenter.getGeoAddress(this.context, place);
    else void this.presenter.selectLocation(this.context, place);
    // Sent without waiting for the check, so it counts the tap even when the place turns out not
    // to be served.
    EventsTracker.setLogForSelectAddressFromLocationSelection({ address_name: entry.name ?? "", medium: this.props.fromScreen });
  }

  onShowLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onRecentAddressFetch(recent: LocationModel[]): void {
    this.recent = recent;
  }

  private onAddressListSuccess(addresses: Address[]): void {
    this.allSaved = addresses;
    const { home, office } = homeAndOffice(addresses);
    // The comparison is by identity, so home and office must be the very objects from the list.
    const others = addresses.filter((address) => address !== home && address !== office);
    // One further address gets a row and the rest wait behind the button. With home, office and
    // three others, one is shown and hasMoreSaved is true; with a single other, that one is shown
    // and hasMoreSaved is false.
    [this.home, this.office, this.others] = [home, office, others.slice(0, 1)];
    this.hasMoreSaved = others.length > 1;
  }

  onCurrentLocationSuccess({ latitude: lat, longitude: lng, isRough }: Position): void {
    const { purpose, fromScreen } = this.props;
    // No address is set, and that absence tells getGeoAddress that the point is the phone's own. A
    // true isRough keeps it from taking the house there for the customer's.
    void this.presenter.getGeoAddress(this.context, { purpose, from_screen: fromScreen, lat, lng, isRough });
  }

  onCurrentLocationError(message: string): void {
    // The position can fail after the customer has left; the message would then show up over
    // another screen.
    if (this.context.mounted) toast.show(message);
  }
}

/**
 * The id is left out, and by that select tells that the place still has to be looked up.
 */
const asAddress = ({ locationId, address, name, latitude, longitude }: LocationModel) =>
  anAddress({ locationId, address, name, geoInformations: { lat: latitude, lng: longitude } });

/** Where are you? By search, by position, on the map, or one of the places known already. */
export const LocationSelectionScreen = observer(function LocationSelectionScreen(props: LocationSelectionProps) {
  const state = useViewState((context) => new LocationSelectionScreenState(context, props));
  // Reading the fields inside the observer is what makes a later change draw the screen again.
  const { home, office, others, recent } = state;
  // Saved and recent places share this row, so a tap on either ends in select.
  const row = (entry: Address, icon: string) => (
    <AddressRow icon={icon} name={entry.name} address={entry.address} onTap={() => state.select(entry)} />
  );
  return (
    <Page appBar={CommonAppBar.getAppBar("Choose Your Location")} overlay={state.isLoading && <LoadingViewTransparent isVisible />}>
      <div className="p-4 pb-2">
        <button
          type="button"
          className="flex h-12 w-full items-center gap-3 rounded-xl bg-surface-strong px-3.5 text-left text-[15px] text-ink-soft active:brightness-95"
          onClick={state.search}
        >
          <img src={searchIcon} alt="" width={20} height={20} />
          Search for a destination
        </button>
        <div className="mt-3 flex flex-wrap gap-3">
          <Button kind="outlined" size="medium" icon={<AimIcon />} className="flex-auto" onTap={state.takeCurrentLocation}>
            Current location
          </Button>
          <Button kind="outlined" size="medium" icon={<MapIcon />} className="flex-auto" onTap={() => void state.gotoMap()}>
            Set on map
          </Button>
        </div>
      </div>
      {state.mayHaveSaved && (
        <Section title="Saved Address">
          <SavedAddressesNotice of={state.saved} onRetry={state.loadSaved} />
          {home && row(home, homeIcon)}
          {office && row(office, homeIcon)}
          {others.map((entry) => (
            <div key={entry.id}>{row(entry, savedIcon)}</div>
          ))}
          {state.hasMoreSaved && (
            <Button kind="plain" size="medium" className="mx-2" onTap={state.showMore}>
              More Saved Address
            </Button>
          )}
        </Section>
      )}
      {recent.length > 0 && (
        <Section title="Recent Search">
          {recent.map((place) => (
            <div key={place.name}>{row(asAddress(place), savedIcon)}</div>
          ))}
        </Section>
      )}
    </Page>
  );
});

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="mt-3 border-t-4 border-line pt-4">
      <h2 className="px-4 pb-1 text-sm font-semibold">{title}</h2>
      {children}
    </section>
  );
}

/**
 * Drawn in currentColor, so it follows the text colour of its button. Hidden from screen readers,
 * because the label beside it says enough.
 */
function AimIcon() {
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="none" stroke="currentColor" strokeWidth="1.6" strokeLinecap="round" aria-hidden="true">
      <circle cx="9" cy="9" r="5" />
      <path d="M9 1v3M9 14v3M1 9h3M14 9h3" />
      <circle cx="9" cy="9" r="1.2" fill="currentColor" />
    </svg>
  );
}

/**
 * Like AimIcon, it takes its colour from the button and leaves the naming to the label.
 */
function MapIcon() {
  return (
    <svg width="18" height="18" viewBox="0 0 18 18" fill="none" stroke="currentColor" strokeWidth="1.6" strokeLinejoin="round" aria-hidden="true">
      <path d="M6.5 3 2 4.8V15l4.5-1.8 5 1.8L16 13.2V3l-4.5 1.8zM6.5 3v10.2M11.5 4.8V15" />
    </svg>
  );
}
