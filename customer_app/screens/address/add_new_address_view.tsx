import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { flushSync } from "react-dom";
import { toast } from "toolkit/messages.tsx";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Chip } from "toolkit/ui/chip.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import homeActive from "../../assets/images/home_active.svg";
import homeInactive from "../../assets/images/home_inactive.svg";
import mapPicture from "../../assets/images/map_image.svg";
import officeActive from "../../assets/images/office_active.svg";
import officeInactive from "../../assets/images/office_inactive.svg";
import otherActive from "../../assets/images/other_active.svg";
import otherInactive from "../../assets/images/other_inactive.svg";
import { type Address, anAddress } from "../../models/address_list_response.ts";
import { type PartsIn, renameParts } from "../../models/address_parts.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CommonBottomButton } from "../../utils/common_bottom_button.tsx";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { required } from "../../utils/validators.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { addressStep } from "../location/address_step.ts";
import { isLocationMap, type LocationMap, type LocationPurpose, type LocationSource } from "../location/location_map.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import { AddressMapView, SavedAddressView } from "../screens.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { AddNewAddressPresenter, asTyped } from "./add_new_address_presenter.ts";
import { ReceiverCard } from "./receiver_card.tsx";
import { isSameMobile } from "./receiver_contact.tsx";
import { askName } from "./update_name_sheet.tsx";

export interface AddNewAddressProps {
  /** The place, as it was chosen on the map or saved before. */
  addressData: LocationMap;
  purpose?: LocationPurpose;
  fromScreen?: LocationSource;
  cameFromCheckout?: boolean;
}

const tags = [
  { name: "Home", active: homeActive, inactive: homeInactive },
  { name: "Office", active: officeActive, inactive: officeInactive },
  { name: "Other", active: otherActive, inactive: otherInactive },
] as const;
type Tag = (typeof tags)[number]["name"];

const maxNameLength = 24;

class AddNewAddressState implements ViewState, AddNewAddressInterface {
  parts: PartsIn<"form"> = renameParts({}, "place", "form");
  tag: Tag = "Home";
  /** The customer's own name for the address. */
  saveAs = "";
  isSaved: boolean;
  /** The address is saved whether the customer ticks it or not. */
  readonly isSaveForced: boolean;
  isLoading = false;
  /** Required fields that are empty are marked. */
  isChecked = false;
  forWhom = "Me";
  place: LocationMap;
  readonly purpose: LocationPurpose | undefined;
  readonly presenter: AddNewAddressPresenter;
  private readonly edited: Address | undefined;
  private readonly props: AddNewAddressProps;
  private readonly context: ViewContext;

  constructor(context: ViewContext, props: AddNewAddressProps) {
    this.context = context;
    this.presenter = new AddNewAddressPresenter(this, context);
    this.props = props;
    this.purpose = props.purpose;
    this.place = props.addressData;
    this.edited = this.isEditing ? this.place.address_object : undefined;
    this.isSaveForced = this.isSaved =
      this.edited !== undefined || ["toHomeAddressSet", "toWorkAddressSet", "toNewAddressSet"].includes(props.purpose ?? "");
    if (props.purpose === "toHomeAddressSet") this.place.address_name = "Home";
    if (props.purpose === "toWorkAddressSet") this.place.address_name = "Office";
    this.readPlace();
    observeState(this);
  }

  initState(): void {
    void this.nameReceiver();
    if (this.isEditing) EventsTracker.setLogForEditAddressLanding();
  }

  get isEditing(): boolean {
    return this.purpose === "toEditSaveAddress";
  }

  get title(): string {
    if (this.isEditing) return "Edit Address";
    return this.purpose === "toDeliveryAddressSet" ? "Delivery Address" : "Save Address";
  }

  /** Home and Office come with the purpose. */
  get hasTags(): boolean {
    return this.purpose !== "toHomeAddressSet" && this.purpose !== "toWorkAddressSet";
  }

  private get name(): string {
    return this.tag === "Other" ? this.saveAs : this.tag;
  }

  private readPlace(): void {
    const { address_name: name } = this.place;
    this.parts = renameParts(this.place, "place", "form");
    this.tag = name === "Office" ? "Office" : (name ?? "Home") === "Home" ? "Home" : "Other";
    this.saveAs = this.tag === "Other" ? (name ?? "") : "";
  }

  change(part: keyof PartsIn<"form">, text: string): void {
    this.parts = { ...this.parts, [part]: text };
  }

  changeSaveAs(text: string): void {
    this.saveAs = text.slice(0, maxNameLength);
    if (text.length < maxNameLength) return;
    toast.dismiss();
    toast.show("You have exceeded the maximum character limit");
  }

  toggleSave(): void {
    if (!this.isSaveForced) this.isSaved = !this.isSaved;
  }

  selectTag(tag: Tag): void {
    this.tag = tag;
  }

  errorOf(value: string): string | undefined {
    return this.isChecked ? required(value) : undefined;
  }

  check(): void {
    this.isChecked = true;
  }

  async submit(): Promise<void> {
    if (this.isLoading) return;
    const { house, area } = this.parts;
    if ((this.isSaved && !this.name) || !house || !area) return toast.show("You must have to fill required fields");
    const pin = await this.presenter.pinOf(this.place, area);
    if (!pin) return;
    if (pin !== this.place) return this.takePin(pin);
    const place = asTyped(pin, this.parts);
    const name = this.isSaved ? this.name : "";
    if (!this.isEditing) await this.presenter.saveAddress(this.isSaved ? 1 : 0, name, place);
    else if (typeof this.edited?.id === "number") await this.presenter.updateAddresses(this.edited.id, name, place);
  }

  /** The numbers that came with the old pin give way to those at the new one. What the customer has written or saved stays. */
  private takePin(pin: LocationMap): Promise<void> {
    const before = renameParts(this.place, "place", "form");
    const now = renameParts(pin, "place", "form");
    for (const part of ["house", "road"] as const) {
      if (!this.isEditing && this.parts[part] === before[part]) this.change(part, now[part]);
    }
    this.place = pin;
    return this.submit();
  }

  /** Another place for the address: its flat and landmark no longer fit, its name does. */
  async goToMap(): Promise<void> {
    const place = await this.chooseOnMap();
    if (!place) return;
    this.place = { ...place, address_name: this.name };
    this.readPlace();
  }

  async chooseOnMap(): Promise<LocationMap | undefined> {
    const { address = null, lat, lng, isRough } = this.place;
    const known = anAddress({ address, ...renameParts(this.place, "place", "address"), geoInformations: { lat, lng } });
    const place = await this.context.push(
      <AddressMapView address={{ ...known, isRough }} isEditFromCheckout={false} fromScreen="from SaveAddress" purpose="toEditSaveAddress" />,
    );
    return isLocationMap(place) ? place : undefined;
  }

  chooseSavedAddress(): void {
    const { cameFromCheckout = false } = this.props;
    void NavigationUtil.goToNextScreen(<SavedAddressView cameFromCheckout={cameFromCheckout} />, { data: addressStep() });
  }

  async editName(): Promise<void> {
    const name = await askName();
    const order = OrderDataManager.instance;
    if (name) order.chooseReceiver(name, order.contactMobile);
  }

  onContactFetchSuccess({ name, number }: { name: string; number: string }): void {
    OrderDataManager.instance.chooseReceiver(name, number);
    void this.nameReceiver();
  }

  private async nameReceiver(): Promise<void> {
    const phone = await SharedPreference.getValue("phone");
    const { contactMobile, contactName } = OrderDataManager.instance;
    this.forWhom = isSameMobile(contactMobile, phone) ? "Me" : (contactName ?? "");
  }

  showLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onError(message: string): void {
    SnackBarUtils.showError(message);
  }

  onSuccessAddNewAddress(address: Address, isSave: 0 | 1): void {
    const { fromScreen, cameFromCheckout = false } = this.props;
    const isForOrder = this.purpose === "toDeliveryAddressSet" || this.purpose === "for_edit_from_checkout";
    if (fromScreen === "from OrderJourney" && isForOrder) {
      const journey = new OrderJourneyManager(this.showLoader);
      void journey.proceedCheckoutOnSelectedAddress(cameFromCheckout, () => journey.setAddressToDataManager(isSave, address));
    } else if (!isForOrder && ["from Home", "from SaveAddress", "from OrderJourney"].includes(fromScreen ?? "")) {
      this.context.close(address);
    }
  }
}

/** Completes a place to an address: flat, house, road, a name to keep it under, and who receives the order. */
export const AddNewAddress = observer(function AddNewAddress(props: AddNewAddressProps) {
  const state = useViewState((context) => new AddNewAddressState(context, props));
  const form = useRef<HTMLDivElement>(null);
  const end = useRef<HTMLDivElement>(null);
  const showEnd = () => requestAnimationFrame(() => end.current?.scrollIntoView({ block: "end", behavior: "smooth" }));
  const order = OrderDataManager.instance;
  const field = (part: keyof PartsIn<"form">, label: string) => (
    <TextField
      label={label}
      hint={label}
      value={state.parts[part]}
      error={label.endsWith("*") ? state.errorOf(state.parts[part]) : undefined}
      onChanged={(text) => state.change(part, text)}
      autoComplete="off"
    />
  );
  const submit = () => {
    // The message looks for a place where it covers no marked field: they are marked before it comes.
    flushSync(state.check);
    form.current!.querySelector("[aria-invalid=true]")?.scrollIntoView({ block: "nearest" });
    void state.submit();
  };
  return (
    <Page
      appBar={CommonAppBar.getAppBar(state.title)}
      bottom={<CommonBottomButton text={state.isEditing ? "Update" : "Continue"} onTap={submit} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <div ref={form} className="flex flex-col gap-5 p-4">
        {state.purpose === "toDeliveryAddressSet" && (
          <ReceiverCard
            forWhom={state.forWhom}
            name={order.contactName}
            phone={order.contactMobile}
            onChangePerson={() => void state.presenter.navigateToContactPermissionView()}
            onChooseMe={state.onContactFetchSuccess}
            onEditName={() => void state.editName()}
          />
        )}
        <MapBlock address={state.place.address ?? ""} onTap={state.isEditing ? () => void state.goToMap() : undefined} />
        <div className="grid grid-cols-2 gap-3">
          {field("flat", "Flat No.")}
          {field("house", "House No.*")}
        </div>
        {field("road", "Road")}
        {field("area", "Area*")}
        {field("landmark", "Landmark (Optional)")}
        {state.hasTags && <SaveAs state={state} onGrown={showEnd} />}
        {state.purpose === "toDeliveryAddressSet" && order.deliveryAddresses.length > 2 && (
          <Button kind="plain" size="medium" className="self-center" onTap={state.chooseSavedAddress}>
            Select from Saved Address
          </Button>
        )}
        <div ref={end} />
      </div>
    </Page>
  );
});

function MapBlock({ address, onTap }: { address: string; onTap?: () => void }) {
  const content = (
    <>
      <img src={mapPicture} alt="" className="h-[130px] w-full object-cover" />
      <span className="flex items-center gap-2 p-3">
        <svg width="18" height="22" viewBox="0 0 18 22" aria-hidden="true" className="shrink-0">
          <path d="M9 21C8 16 1 13.5 1 8.5a8 8 0 0 1 16 0C17 13.5 10 16 9 21z" fill="#D50F64" />
          <circle cx="9" cy="8.5" r="3" fill="#fff" />
        </svg>
        <span className="min-w-0 text-left text-sm/[1.4] break-words">{address}</span>
      </span>
    </>
  );
  const frame = "block w-full overflow-hidden rounded-xl border border-line";
  if (!onTap) return <div className={frame}>{content}</div>;
  return (
    <button type="button" aria-label={`Change the place: ${address}`} className={`${frame} active:bg-black/5`} onClick={onTap}>
      {content}
    </button>
  );
}

const SaveAs = observer(function SaveAs({ state, onGrown }: { state: AddNewAddressState; onGrown: () => void }) {
  const toggle = () => {
    state.toggleSave();
    if (state.isSaved && !state.isSaveForced) onGrown();
  };
  return (
    <section className="flex flex-col gap-4">
      {state.isSaveForced ? (
        <p className="text-sm font-medium">Save this address</p>
      ) : (
        <div className="flex items-center text-sm font-medium">
          <AnimatedCheckbox isChecked={state.isSaved} onChanged={toggle} label="Save this address" />
          <span aria-hidden="true" onClick={toggle}>
            Save this address
          </span>
        </div>
      )}
      {state.isSaved && (
        <div role="radiogroup" aria-label="Save as" className="grid grid-cols-3 gap-2">
          {tags.map(({ name, active, inactive }) => (
            <Chip
              key={name}
              role="radio"
              aria-checked={state.tag === name}
              isSelected={state.tag === name}
              onTap={() => {
                state.selectTag(name);
                if (name === "Other") onGrown();
              }}
            >
              <img src={state.tag === name ? active : inactive} alt="" width={20} height={20} />
              {name}
            </Chip>
          ))}
        </div>
      )}
      {state.isSaved && state.tag === "Other" && (
        <TextField
          label="Save As"
          hint="Save As"
          value={state.saveAs}
          error={state.errorOf(state.saveAs)}
          onChanged={state.changeSaveAs}
          autoComplete="off"
        />
      )}
    </section>
  );
});
