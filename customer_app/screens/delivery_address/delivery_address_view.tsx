/*
 * Lets the customer choose where an order goes and who receives it. The state takes addresses and
 * contact from the shared `OrderDataManager`, loading them through the presenter if the order has
 * none, and keeps the choice to itself until the customer goes on. `proceed` hands the order
 * journey a callback that writes address and receiver to the order. The ways to the map and to the
 * full list store the receiver first, because they replace this screen.
 */
import { observer } from "mobx-react-lite";
import { clock } from "toolkit/clock.ts";
import { Loaded } from "toolkit/loaded.ts";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import homeIcon from "../../assets/images/home_active.svg";
import landmarkIcon from "../../assets/images/landmark.svg";
import officeIcon from "../../assets/images/office_active.svg";
import { type Address, anAddress } from "../../models/address_list_response.ts";
import { CommonBottomButton } from "../../utils/common_bottom_button.tsx";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { ReceiverCard } from "../address/receiver_card.tsx";
import { isSameMobile, normalMobile } from "../address/receiver_contact.tsx";
import { SavedAddressesNotice } from "../address/saved_addresses_notice.tsx";
import { askName } from "../address/update_name_sheet.tsx";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import type { DeliveryAddressInterface } from "./delivery_address_interface.ts";
import { DeliveryAddressPresenter } from "./delivery_address_presenter.tsx";

export interface DeliveryAddressProps {
  /** Otherwise the order journey opened the chooser and goes on from it. */
  cameFromCheckout: boolean;
}

/**
 * Holds the choice while the screen is open. `highlighted` is what the customer has marked,
 * whereas the order's `selectedAddress` is what was taken earlier; the two may differ until
 * `proceed`. Several methods are passed on as bare functions, such as `proceed`, `load` and
 * `showLoader`, so they need `this` bound to the state.
 */
export class DeliveryAddressViewState implements ViewState, DeliveryAddressInterface {
  isLoading = false;
  /**
   * Either "Me" or the name of the receiver. `select` also reads it to report whether the order is
   * for someone else, so the word "Me" must stay the same in both places.
   */
  forWhom = "Me";
  receiverName: string | undefined = undefined;
  receiverPhone: string | undefined = undefined;
  displayed: Address[] = [];
  /**
   * An entry whose `address` is null means that nothing is marked yet; `refresh` may then put the
   * first displayed address in its place.
   */
  highlighted = anAddress();
  hasMore = false;
  /**
   * The presenter is assigned later, in the constructor. The arrow function looks it up when a
   * load runs, not when this field is set.
   */
  readonly loading = new Loaded(() => this.presenter.getDeliverAddress());
  readonly presenter: DeliveryAddressPresenter;
  private landingTime = 0;
  private readonly cameFromCheckout: boolean;
  private readonly context: ViewContext;

  constructor(context: ViewContext, { cameFromCheckout }: DeliveryAddressProps) {
    this.context = context;
    this.cameFromCheckout = cameFromCheckout;
    this.presenter = new DeliveryAddressPresenter(this, cameFromCheckout);
    observeState(this);
  }

  /**
   * Addresses that the order already has are shown without a request.
   */
  async initState(): Promise<void> {
    if (!OrderDataManager.instance.deliveryAddresses.length) await this.load();
    else this.refresh();
    // Taken after loading, so the time reported by `select` leaves out the wait for the addresses.
    this.landingTime = clock.nowMs();
    EventsTracker.setLogForDeliveryAddressLanding({
      source: "_DeliveryAddressViewState",
      ...this.hasNamed,
      selected_address_name: OrderDataManager.instance.selectedAddress?.name,
    });
  }

  async load(): Promise<void> {
    await this.loading.load();
    this.refresh();
  }

  /**
   * Answers with 1 or 0 for the event log. The names must match exactly: an address called "home"
   * does not count as "Home".
   */
  private get hasNamed() {
    const has = (name: string) => (OrderDataManager.instance.deliveryAddresses.some((address) => address.name === name) ? 1 : 0);
    return { has_home_address: has("Home"), has_work_address: has("Office") } as const;
  }

  /**
   * Rebuilds the short list from the order, with the selected address first and up to two others
   * after it. Of the ids 1, 2, 3 and 4 with 3 selected, it shows 3, 1 and 2, and `hasMore` is
   * true. With none selected it shows 1 and 2.
   */
  private refresh(): void {
    const { deliveryAddresses, selectedAddress } = OrderDataManager.instance;
    const isSelected = ({ id }: Address) => selectedAddress !== undefined && id === selectedAddress.id;
    const others = deliveryAddresses.filter((address) => !isSelected(address));
    this.displayed = [...deliveryAddresses.filter(isSelected), ...others.slice(0, 2)];
    this.hasMore = deliveryAddresses.length > 2;
    // Keeps the customer's mark across a reload: first the displayed address with the same id,
    // then the first one displayed if nothing was marked, and otherwise the mark as it was, even
    // if its address is no longer displayed.
    this.highlighted =
      this.displayed.find(({ id }) => id === this.highlighted.id) ??
      (this.highlighted.address === null ? this.displayed[0] : undefined) ??
      this.highlighted;
    // Passes on the receiver at hand, so a refresh does not put the order's contact back in place
    // of a chosen one.
    void this.getWhomFor(this.receiverName, this.receiverPhone);
  }

  /** The receiver is the order's contact until another is chosen. */
  private async getWhomFor(name?: string, phone?: string): Promise<void> {
    const order = OrderDataManager.instance;
    const own = await SharedPreference.getValue("phone");
    // Read after the wait for the stored phone, so a contact that reached the order meanwhile is
    // used.
    const number = phone ?? order.contactMobile;
    // A missing or empty number stays as it is. One for which `normalMobile` has no answer gets
    // +88 in front unless it starts that way, so 12345 would become +8812345.
    this.receiverPhone = number && (normalMobile(number) ?? (number.startsWith("+88") ? number : `+88${number}`));
    this.receiverName = name ?? order.contactName;
    // The number decides, not the name: a receiver with the customer's own number is "Me" whatever
    // name is given.
    this.forWhom = isSameMobile(this.receiverPhone, own) ? "Me" : (this.receiverName ?? "");
  }

  onContactFetchSuccess({ name, number }: { name: string; number: string }): void {
    void this.getWhomFor(name, number);
  }

  /**
   * An empty answer keeps the old name. The receiver is stored in the order either way, and before
   * the check for `mounted`, so the name is not lost if the screen has gone while the sheet was
   * open.
   */
  async editName(): Promise<void> {
    const name = await askName(this.receiverName);
    if (name) this.receiverName = name;
    this.storeReceiver();
    if (this.context.mounted) this.refresh();
  }

  /**
   * Marks the address and reports the tap; the order stays as it is until `proceed`. The name
   * reported is that of the address the order had before, not of the one tapped.
   */
  select(address: Address): void {
    this.highlighted = address;
    const { selectedAddress } = OrderDataManager.instance;
    const known = { has_saved_address: selectedAddress ? 1 : 0, ...this.hasNamed } as const;
    EventsTracker.setLogForSelectDeliveryAddress({
      address_name: selectedAddress?.name,
      ...known,
      order_for_others: this.forWhom === "Me" ? 0 : 1,
      time_spent: (clock.nowMs() - this.landingTime) / 1000,
    });
    // `known` describes the order before this tap, as in the event above.
    if (address.name !== "Home" && address.name !== "Office") EventsTracker.setLogForSelectOtherAddress(known);
  }

  proceed(): void {
    // The order is written when this callback runs, not when the button is tapped.
    const useAddress = () => {
      const order = OrderDataManager.instance;
      // Nothing is highlighted while there is nothing to choose from.
      const chosen = this.displayed.length ? this.highlighted : order.selectedAddress;
      if (chosen) order.chooseAddress(chosen);
      this.storeReceiver();
    };
    // The manager switches the overlay on and off through `showLoader`.
    void new OrderJourneyManager(this.showLoader).proceedCheckoutOnSelectedAddress(this.cameFromCheckout, useAddress);
  }

  /** Also when another screen takes over to find the address: whoever was chosen still receives the order. */
  private storeReceiver(): void {
    OrderDataManager.instance.chooseReceiver(this.receiverName, this.receiverPhone);
  }

  /**
   * The receiver has to be stored before the navigation, since this state is replaced along with
   * its screen.
   */
  showMore(): void {
    this.storeReceiver();
    EventsTracker.setLogForSelectFromSavedAddressList(this.hasNamed);
    this.presenter.navigateToSavedAddress(this.context);
  }

  addNew(): void {
    this.storeReceiver();
    this.presenter.navigateToAddNewDeliveryAddress(this.context);
  }

  showLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }
}

/** Where an order goes, and who takes it there. */
export const DeliveryAddressView = observer(function DeliveryAddressView(props: DeliveryAddressProps) {
  const state = useViewState((context) => new DeliveryAddressViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Delivery Address")}
      bottom={<CommonBottomButton text="Continue" onTap={state.proceed} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <div className="flex flex-col p-4">
        <ReceiverCard
          forWhom={state.forWhom}
          name={state.receiverName}
          phone={state.receiverPhone}
          onChangePerson={() => void state.presenter.navigateToContactPermissionView()}
          onChooseMe={state.onContactFetchSuccess}
          onEditName={() => void state.editName()}
        />
        <hr className="my-5 border-line" />
        {(state.displayed.length > 0 || state.loading.isLoading || state.loading.hasFailed) && (
          <h2 className="mb-3 text-xs font-semibold tracking-wide text-ink-soft uppercase">Saved address</h2>
        )}
        <SavedAddressesNotice of={state.loading} onRetry={state.load} />
        <div role="radiogroup" aria-label="Saved address" className="flex flex-col gap-3">
          {state.displayed.map((address) => (
            <AddressCard
              key={address.id}
              address={address}
              isHighlighted={address.id === state.highlighted.id}
              isOutOfReach={!props.cameFromCheckout && address.isValid === 0}
              onTap={() => state.select(address)}
            />
          ))}
        </div>
        {state.hasMore && (
          <Button kind="plain" size="medium" className="mt-2 self-center" onTap={state.showMore}>
            More Saved Address
          </Button>
        )}
        <Button kind="outlined" size="medium" className="mt-4 self-center" onTap={state.addNew}>
          Add new address
        </Button>
      </div>
    </Page>
  );
});

/**
 * Keyed by the address name. Any other name, or none, falls back to the landmark icon.
 */
const icons: Record<string, string> = { Home: homeIcon, Office: officeIcon };

interface AddressCardProps {
  address: Address;
  isHighlighted: boolean;
  /** Only the way to the checkout knows: at the checkout the services may be others by now. */
  isOutOfReach: boolean;
  onTap: () => void;
}

/**
 * An address out of reach gets a note but can still be tapped. The caller sets the flag for an
 * `isValid` of exactly 0, so an address without that value gets no note.
 */
function AddressCard({ address, isHighlighted, isOutOfReach, onTap }: AddressCardProps) {
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isHighlighted}
      className={`flex w-full items-center gap-3 rounded-xl border p-3 text-left ${
        isHighlighted ? "border-primary bg-primary/5" : "border-line active:bg-black/5"
      }`}
      onClick={onTap}
    >
      <img src={icons[address.name ?? ""] ?? landmarkIcon} alt="" width={24} height={24} className="shrink-0" />
      <span className="min-w-0 flex-1">
        <span className="block truncate text-[15px] font-medium">{address.name || "Address"}</span>
        <span className="mt-0.5 line-clamp-2 text-[13px]/[1.4] text-ink-soft">{address.address}</span>
        {isOutOfReach && <span className="mt-1 block text-xs text-danger">Not all of your services are offered here</span>}
      </span>
    </button>
  );
}
