/*
 * Lists the saved addresses that the screen before hands over and takes the tapped one as the
 * place. The list is put in order when the state is created and is drawn from the props after
 * that. A tap goes through LocationPresenter straight to the service check, without a look-up,
 * because the addresses bring their own text and coordinates. Loading comes back through
 * onShowLoading and covers the page.
 */
import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Address } from "../../models/address_list_response.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { addressIcon, AddressRow } from "../address/address_row.tsx";
import { homeAndOfficeFirst } from "../address/saved_addresses.ts";
import type { LocationInterface } from "./location_interface.ts";
import { LocationPresenter } from "./location_presenter.ts";
import type { LocationSelectionProps } from "./location_selection_view.tsx";

export interface MoreSavedAddressProps extends LocationSelectionProps {
  /** This very list is put in order, so that the screen that hands it over has it in order, too. */
  addresses: Address[];
}

class MoreSavedAddressState implements ViewState, LocationInterface {
  isLoading = false;
  private readonly presenter = new LocationPresenter(this);
  private readonly props: MoreSavedAddressProps;
  private readonly context: ViewContext;
  /**
   * Home and office as they were found while the list was put in order; kept for the landing
   * event.
   */
  private readonly named: ReturnType<typeof homeAndOfficeFirst>;

  constructor(context: ViewContext, props: MoreSavedAddressProps) {
    this.context = context;
    this.props = props;
    // Has to run before the list is drawn, since the component maps props.addresses itself and not
    // a sorted copy.
    this.named = homeAndOfficeFirst(props.addresses);
    observeState(this);
  }

  initState(): void {
    EventsTracker.setLogForSavedAddressListLanding({
      medium: this.props.fromScreen,
      has_home_address: this.named.home ? 1 : 0,
      has_work_address: this.named.office ? 1 : 0,
    });
  }

  select({ id, name, address, geoInformations }: Address): void {
    // location_id is left out: the check writes the id and the name from its own answer into the
    // place.
    void this.presenter.selectLocation(this.context, {
      purpose: this.props.purpose,
      from_screen: this.props.fromScreen,
      address_id: id,
      address_name: name,
      address,
      lat: geoInformations?.lat ?? null,
      lng: geoInformations?.lng ?? null,
    });
    // Logged at the tap, whatever the check says later.
    EventsTracker.setLogForSelectAddressFromSavedAddressList({ address_name: name ?? "", medium: this.props.fromScreen });
  }

  onShowLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  /**
   * Required by the interface. Nothing here asks for a position, so there is nothing to do.
   */
  onCurrentLocationSuccess(): void {}

  onCurrentLocationError(message: string): void {
    toast.show(message);
  }
}

/** Every saved address, to pick one as the place. */
export const MoreSavedAddress = observer(function MoreSavedAddress(props: MoreSavedAddressProps) {
  const state = useViewState((context) => new MoreSavedAddressState(context, props));
  return (
    <Page appBar={CommonAppBar.getAppBar("All Saved Addresses")} overlay={state.isLoading && <LoadingViewTransparent isVisible />}>
      <ul className="divide-y divide-dotted divide-line-strong">
        {props.addresses.map((address) => (
          <li key={address.id}>
            <AddressRow icon={addressIcon(address.name)} name={address.name} address={address.address} onTap={() => state.select(address)} />
          </li>
        ))}
      </ul>
    </Page>
  );
});
