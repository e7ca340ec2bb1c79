/*
 * Lets the customer type a place, pick it from the predictions or the saved addresses, or go on to
 * the map. The state object is both what the page draws from and the view its presenter reports
 * to: a keystroke is stored at once, a debounced search asks the presenter, and the callbacks fill
 * predictions, isSearching and isLost. Picking a prediction makes a round trip, from the
 * presenter's details back to onAddressDetailsSuccess and on to the presenter again. Saved
 * addresses are matched here, without a request.
 */
import { observer } from "mobx-react-lite";
import { Debouncer } from "toolkit/debouncer.ts";
import { type PlaceDetails, type PlacePrediction, placesClient } from "toolkit/places.ts";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import placeIcon from "../../assets/images/location_circle.svg";
import { type Address, anAddress } from "../../models/address_list_response.ts";
import { Config } from "../../utils/config.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { addressIcon, AddressRow } from "../address/address_row.tsx";
import { AddressSearchBar } from "../location/address_search_bar.tsx";
import { addressStep } from "../location/address_step.ts";
import type { LocationSelectionProps } from "../location/location_selection_view.tsx";
import { AddressMapView } from "../screens.tsx";
import type { LocationSearchInterface } from "./location_search_interface.ts";
import { LocationSearchPresenter } from "./location_search_presenter.ts";

export interface LocationSearchProps extends LocationSelectionProps {
  /** The customer's saved addresses: found by their name or text. */
  addresses: Address[];
}

class LocationSearchScreenState implements ViewState, LocationSearchInterface {
  text = "";
  isLoading = false;
  isSearching = false;
  /** The last search got no answer. */
  isLost = false;
  predictions: PlacePrediction[] = [];
  /**
   * Drawn only inside the block that needs at least one prediction, so emptying predictions hides
   * these as well.
   */
  matches: Address[] = [];
  private readonly places = placesClient(Config.mapSource);
  private readonly debouncer = new Debouncer();
  private readonly presenter: LocationSearchPresenter;
  private readonly props: LocationSearchProps;
  private readonly context: ViewContext;

  constructor(context: ViewContext, props: LocationSearchProps) {
    this.context = context;
    this.props = props;
    this.presenter = new LocationSearchPresenter(this, props.fromScreen, props.purpose);
    observeState(this);
  }

  initState(): void {
    // Keeps a search that is still waiting in the debouncer from starting once the page has gone.
    this.context.whenGone(() => this.debouncer.cancel());
    EventsTracker.setLogForAddressSearchLanding({ medium: this.props.fromScreen });
  }

  onTextChanged(text: string): void {
    this.text = text;
    // Drops the answer to the previous text right away, before the debounced search starts;
    // otherwise old predictions could arrive under the new text.
    this.presenter.forgetSearch();
    this.isLost = false;
    // The method is handed over bare, here and as the retry action of the page, so it must stay
    // bound to this object.
    this.debouncer.run(this.search);
  }

  search(): void {
    this.isLost = false;
    const wanted = this.text.trim().toLowerCase();
    // Counts trimmed characters: "abc " has three and only clears the list, while "road" has four
    // and is searched. The button for the map counts the untrimmed text, so it does show for "abc
    // ".
    if (wanted.length <= 3) {
      this.presenter.forgetSearch();
      // Has to be reset by hand, because a forgotten search returns before it reports the end of
      // loading.
      this.isSearching = false;
      this.predictions = [];
      return;
    }
    // Compares in lower case on both sides, as wanted is already lowered: "road" finds "Road 12".
    // A null name or text simply doesn't match.
    const holds = (text: string | null) => Boolean(text?.toLowerCase().includes(wanted));
    this.matches = this.props.addresses.filter(({ name, address }) => holds(name) || holds(address));
    void this.presenter.autoCompleteSearch(this.places, this.text);
  }

  clear(): void {
    // Both steps are needed: the first stops a search that hasn't started, the second disowns one
    // that is already waiting for its answer.
    this.debouncer.cancel();
    this.presenter.forgetSearch();
    [this.text, this.isSearching, this.isLost, this.predictions, this.matches] = ["", false, false, [], []];
  }

  choosePlace({ placeId = "", mainText = "" }: PlacePrediction): void {
    // Set directly and not through onTextChanged, so filling in the name doesn't set off another
    // search.
    this.text = mainText;
    // Takes the focus from the search field while the details are looked up.
    (document.activeElement as HTMLElement | null)?.blur();
    void this.presenter.getPlaceDetails(this.places, placeId);
  }

  /**
   * A saved address skips both lookups and goes straight to the check of its services.
   */
  chooseSaved(address: Address): void {
    void this.presenter.selectLocation(this.context, address);
  }

  /**
   * Nothing typed here is handed on; the map learns where the customer came from and for what
   * purpose.
   */
  gotoMap(): void {
    const { fromScreen, purpose } = this.props;
    void NavigationUtil.goToNextScreen(<AddressMapView fromScreen={fromScreen} purpose={purpose} isEditFromCheckout={false} />, { data: addressStep() });
  }

  onShowLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onAddressListLoading(isLoading: boolean): void {
    this.isSearching = isLoading;
  }

  onAddressSearchSuccess(predictions: PlacePrediction[]): void {
    this.predictions = predictions;
  }

  onAddressSearchError({ isLost }: { isLost: boolean }): void {
    // Old predictions go in both cases, but only a lost answer brings up the line that offers a
    // retry. A search that found nothing leaves the list empty.
    [this.predictions, this.isSearching, this.isLost] = [[], false, isLost];
  }

  onAddressDetailsSuccess({ name, formattedAddress, location }: PlaceDetails): void {
    const address = anAddress({ name: name ?? null, address: formattedAddress ?? null, geoInformations: location });
    // Second half of the round trip: the details give name, text and coordinates, and the
    // presenter adds the address parts before it checks the services.
    void this.presenter.getGeoAddress(this.context, address);
  }
}

/** Finds a place by its name, among the saved addresses too. */
export const LocationSearchScreen = observer(function LocationSearchScreen(props: LocationSearchProps) {
  const state = useViewState((context) => new LocationSearchScreenState(context, props));
  return (
    <Page
      appBar={
        <AddressSearchBar
          text={state.text}
          onChanged={state.onTextChanged}
          onCleared={state.clear}
          isSearching={state.isSearching}
          autoFocus
        />
      }
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      {state.isLost && <RetryLine text="Places couldn’t be searched" onRetry={state.search} />}
      {state.predictions.length > 0 && (
        <div className="m-4 overflow-hidden rounded-xl border border-line">
          <ul className="divide-y divide-dotted divide-line-strong">
            {state.matches.map((address) => (
              <li key={address.id}>
                <AddressRow icon={addressIcon(address.name)} name={address.name} address={address.address} onTap={() => state.chooseSaved(address)} />
              </li>
            ))}
          </ul>
          <ul className={`divide-y divide-line ${state.matches.length ? "border-t border-dotted border-line-strong" : ""}`}>
            {state.predictions.map((place) => (
              <li key={place.placeId}>
                <AddressRow icon={placeIcon} name={place.mainText} address={place.secondaryText} onTap={() => state.choosePlace(place)} />
              </li>
            ))}
          </ul>
        </div>
      )}
      {state.text.length > 3 && (
        <div className="flex justify-center p-4">
          <Button kind="outlined" size="medium" onTap={state.gotoMap}>
            Set on map
          </Button>
        </div>
      )}
    </Page>
  );
});
