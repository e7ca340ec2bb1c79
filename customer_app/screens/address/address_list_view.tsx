/*
 * Shows the customer's saved addresses, from which they can open one for editing, delete one or go
 * to the map to add another. The view state hands itself to the presenter as its view, and
 * `content` loads the list by asking that presenter. Whatever is drawn reads `addresses`, which is
 * derived from `content.data`, so replacing that data is enough to change the list. Both the
 * filled and the empty list lead to the same map screen.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Slidable } from "toolkit/ui/slidable.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../assets/images/empty_addresses.svg";
import type { Address } from "../../models/address_list_response.ts";
import { renameParts } from "../../models/address_parts.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import type { LocationMap } from "../location/location_map.ts";
import { AddNewAddress, AddressMapView } from "../screens.tsx";
import type { AddressListInterface } from "./address_list_interface.ts";
import { AddressListPresenter } from "./address_list_presenter.ts";
import { addressIcon, AddressRow } from "./address_row.tsx";

export class AddressListViewState implements ViewState, AddressListInterface {
  readonly presenter: AddressListPresenter;
  readonly content: CustomerContent<Address[]>;

  constructor(context: ViewContext) {
    this.presenter = new AddressListPresenter(this, context);
    // The loader looks up `presenter` only when it runs, and that field is set just above, so even
    // a load that began at once would find it.
    this.content = new CustomerContent(context, () => this.presenter.getAddresses());
    observeState(this);
  }

  initState(): void {
    EventsTracker.setLogForSavedAddressListLandingFromMore();
    this.content.start({ keepsFresh: true });
  }

  /**
   * Gives an empty list while there is no data, so that filtering and drawing need no check of
   * their own.
   */
  get addresses(): Address[] {
    return this.content.data ?? [];
  }

  /**
   * Uses no `this`, so it also works as the bare callback that both buttons get.
   */
  gotoMap(): void {
    void NavigationUtil.goToNextScreen(
      <AddressMapView fromScreen="from SaveAddress" purpose="toNewAddressSet" isEditFromCheckout={false} />,
      { routeName: "addressMapView" },
    );
  }

  edit(address: Address): void {
    // An address without a position gets null for both coordinates, while a latitude of 0 stays 0,
    // since `??` replaces only null and undefined. The renamed parts are spread after the plain
    // fields and would win over one of the same name.
    const place: LocationMap = {
      purpose: "toEditSaveAddress",
      address: address.address,
      address_id: address.id,
      lat: address.geoInformations?.lat ?? null,
      lng: address.geoInformations?.lng ?? null,
      address_name: address.name,
      ...renameParts(address, "address", "place"),
      address_object: address,
    };
    void NavigationUtil.goToNextScreen(
      <AddNewAddress
        addressData={place}
        purpose="toEditSaveAddress"
        fromScreen="from SaveAddress"
        cameFromCheckout={false}
      />,
      { routeName: "addressMapView" },
    );
  }

  /**
   * Takes the row out of the loaded data without loading again: ids 1, 2, 3 without 2 leave 1, 3.
   * It assigns a new array and doesn't change the old one.
   */
  onAddressDeleted(id: number): void {
    this.content.data = this.addresses.filter((address) => address.id !== id);
  }

  /**
   * The data isn't touched here, so the address stays in the list.
   */
  onAddressDeleteError(message: string): void {
    SnackBarUtils.showError(message);
  }
}

/** The customer's own addresses: to add, change and delete. */
export const AddressListView = observer(function AddressListView() {
  const state = useViewState((context) => new AddressListViewState(context));
  return (
    <Page appBar={CommonAppBar.getAppBar("Saved Addresses")}>
      <Body state={state} />
    </Page>
  );
});

/**
 * The check of the length covers a list that deleting has emptied: `onAddressDeleted` then leaves
 * an empty array, which is still data.
 */
const Body = observer(function Body({ state }: { state: AddressListViewState }) {
  return (
    <CustomerContentView content={state.content} empty={<Empty state={state} />}>
      {() => (state.addresses.length ? <Addresses state={state} /> : <Empty state={state} />)}
    </CustomerContentView>
  );
});

/**
 * The bar with the button is fixed over the end of the list, hence the 84px of padding below the
 * last row. The bar lets touches through to the rows beneath it, and only the button takes them
 * back.
 */
const Addresses = observer(function Addresses({ state }: { state: AddressListViewState }) {
  return (
    <>
      <ul className="divide-y divide-dotted divide-line-strong pb-[84px]">
        {state.addresses.map((address) => (
          <li key={address.id}>
            <Slidable label="Delete" onAction={() => void state.presenter.deleteAddresses(address.id!)}>
              <AddressRow
                icon={addressIcon(address.name)}
                name={address.name}
                address={address.address}
                onTap={() => state.edit(address)}
              />
            </Slidable>
          </li>
        ))}
      </ul>
      <div className="pointer-events-none pb-safe fixed inset-x-0 bottom-0 mx-auto max-w-[480px] bg-linear-to-t from-white from-70% to-white/0">
        <div className="p-4 pt-6">
          <Button className="pointer-events-auto" onTap={state.gotoMap}>
            Add New Address
          </Button>
        </div>
      </div>
    </>
  );
});

/**
 * Needs no observer, as all it takes from the state is a method.
 */
function Empty({ state }: { state: AddressListViewState }) {
  return (
    <CommonNoDataFoundView
      image={emptyPicture}
      imageWidth={200}
      imageHeight={200}
      title="Want to save any addresses?"
      subtitle="Save the locations where you want your services frequently so we don’t have to ask you everytime."
      topBttnText="Add new address"
      onTapTopButton={state.gotoMap}
    />
  );
}
