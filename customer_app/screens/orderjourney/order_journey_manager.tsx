import { when } from "mobx";
import type { ReactElement } from "react";
import { isUnknown } from "toolkit/answer.ts";
import type { Entry, RouteName } from "toolkit/navigator.ts";
import { toast } from "toolkit/messages.tsx";
import { touched } from "toolkit/follow.ts";
import { inSession } from "toolkit/session.ts";
import { type Address, anAddress } from "../../models/address_list_response.ts";
import type { LocationModel } from "../../models/location_model.ts";
import type { Dates, ScheduleResponse } from "../../models/schedule_response.ts";
import type { Service } from "../../models/service_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { isNone, listOf } from "../../repository/reply.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { CheckoutRefresh, EventBusUtils } from "../../utils/event_bus_utils.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { untilAnswered } from "../../widgets/lost_answers.tsx";
import { followInHome } from "../address/edited_address.ts";
import { withoutBlankOnes } from "../address/saved_addresses.ts";
import { addressStep, closeAddressSteps } from "../location/address_step.ts";
import { ScheduleBottomPopup } from "../checkout/schedule/schedule_bottom_popup.tsx";
import { AddressMapView, CheckoutView, DeliveryAddressView, PhoneView } from "../screens.tsx";
import { CartDataManager } from "./cart_data_manager.ts";
import { addressEdited } from "./cart_decisions.ts";
import { isAddressSaid } from "./cart_reading.ts";
import type { CartInfo } from "./datamodel/model_classes_for_oder.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { showOrderAmountSheet } from "./order_amount_sheets.tsx";
import { PriceDataManager } from "./price_data_manger.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/** Where a journey begins: with the delivery address, or at the checkout. */
export const OrderJourneyEnum = {
  CHECK_DELIVERY_ADDRESS: "OrderJourneyEnum.CHECK_DELIVERY_ADDRESS",
  CHECK_CHECKOUT: "OrderJourneyEnum.CHECK_CHECKOUT",
} as const;
export type OrderJourneyEnum = (typeof OrderJourneyEnum)[keyof typeof OrderJourneyEnum];

interface Journey {
  /** "landingView" is the shell, which shows the checkout itself. */
  fromScreen?: RouteName;
  /** Called instead of opening the checkout when the journey runs from the shell. */
  onAllChecked?: (isPassed: boolean) => unknown;
}

type Open = () => unknown;

/**
 * Takes the customer from the cart to the checkout, with a phone number and an address on the way. Made anew for
 * each use; `showLoader` covers the screen that began it.
 */
export class OrderJourneyManager {
  private readonly showLoader: (isLoading: boolean) => unknown;
  private readonly repository = new OrderJourneyRepository();
  private readonly addresses = new AddressRepository();
  private journey: Journey = {};
  private location: LocationModel | undefined = undefined;
  private readonly screen = NavigationUtil.shownScreen;

  constructor(showLoader: (isLoading: boolean) => unknown = () => {}) {
    this.showLoader = showLoader;
  }

  /** The customer may have gone elsewhere while something was asked: nothing opens over the new screen. */
  private get isHere(): boolean {
    return NavigationUtil.shownScreen === this.screen;
  }

  async startJourney(entry: OrderJourneyEnum, journey: Journey = {}): Promise<void> {
    this.journey = journey;
    let open: Open;
    this.showLoader(true);
    try {
      open = await this.check(entry);
    } finally {
      this.showLoader(false);
    }
    // The same journey may have led on already.
    if (this.isHere) await open();
  }

  /** Does the work of the journey and gives the screen that it leads to. */
  private async check(entry: OrderJourneyEnum): Promise<Open> {
    ServiceDataManager.instance.currentCategory = undefined;
    const isSignedIn = await SharedPreference.isLoggedIn();
    if (isSignedIn && !(await SharedPreference.getValue("phone"))) {
      return () => navigateToPhoneNumberView(this.journey.fromScreen);
    }
    this.location = await LocationUtil.checkLocation();
    await CartDataManager.instance.nameContact();
    const { success, message } = await CartDataManager.instance.getCartFromApi();
    // An empty checkout says so itself, with another try.
    if (!success && CartDataManager.instance.cartList.length > 0) SnackBarUtils.showError(message);
    PriceDataManager.instance.calculateTotalPrices();
    // Whoever began before the cart was there asked for the checkout of an empty one.
    const hasNoAddress = CartDataManager.instance.cartList.length > 0 && !OrderDataManager.instance.selectedAddress?.id;
    return isSignedIn && (entry === OrderJourneyEnum.CHECK_DELIVERY_ADDRESS || hasNoAddress)
      ? this.deliverAddressCheck()
      : () => this.gotoCheckout();
  }

  private async deliverAddressCheck(): Promise<Open> {
    const services = ServiceDataManager.instance;
    const reply = await this.addresses.getDeliveryAddresses({
      categoryIds: services.selectedCategoryIds,
      serviceIds: services.selectedServiceIds,
      latitude: this.location?.latitude ?? null,
      longitude: this.location?.longitude ?? null,
    });
    // Whose addresses can't be loaded isn't without any: the checkout shows the one that is known, and offers them.
    const addresses = listOf(reply, (data) => data.addresses);
    if (!addresses.ok) return () => this.gotoCheckout();
    await followInHome(addresses.data, this.location);
    const order = OrderDataManager.instance;
    const usable = withoutBlankOnes(addresses.data);
    const chosen = chosenAddress(usable);
    // One that was only typed for this order isn't in the customer's book.
    if (chosen && !usable.includes(chosen)) usable.push(chosen);
    if (!usable.length) return () => this.gotoMap();
    order.deliveryAddresses = usable;
    if (chosen && chosen.isValid !== 0) {
      const cart = CartDataManager.instance;
      void addressEdited(cart.cartId, chosen);
      await cart.updateCart();
      return () => this.gotoCheckout();
    }
    const { selectedAddress } = order;
    const isDeleted = selectedAddress !== undefined && !usable.some(({ id }) => id === selectedAddress.id);
    // Where the customer's choice can't be had, the order mustn't go elsewhere without their word.
    const mustAsk = chosen !== undefined || isDeleted;
    return !mustAsk && (await this.suggestAddress()) ? () => this.gotoCheckout() : () => this.gotoDeliverAddresses();
  }

  /** For who has chosen none. False when there is none to suggest. */
  async suggestAddress(): Promise<boolean> {
    const { selectedAddress } = OrderDataManager.instance;
    // It was deleted since. Only the customer knows where the order goes instead.
    if (selectedAddress?.address && !selectedAddress.id) return false;
    const preferred = await this.getPreferredAddress();
    if (!preferred) return false;
    await CartDataManager.instance.suggestAddress(preferred);
    return true;
  }

  /**
   * The address of the app's place, else the first that the cart can be delivered to. None when the services aren't offered at the
   * app's place: only the customer knows where else.
   */
  async getPreferredAddress(): Promise<Address | undefined> {
    const { addressId } = (this.location ??= await LocationUtil.checkLocation());
    const { deliveryAddresses } = OrderDataManager.instance;
    const isPlaced = ({ geoInformations: place }: Address) => typeof place?.lat === "number" && typeof place.lng === "number";
    const home = addressId ? deliveryAddresses.find(({ id }) => id === addressId) : undefined;
    if (home) return home.isValid === 0 ? undefined : home;
    return deliveryAddresses.find((address) => isPlaced(address) && address.isValid === 1);
  }

  async gotoDeliverAddresses(): Promise<void> {
    await this.findAddress(<DeliveryAddressView cameFromCheckout={false} />, "for-me");
  }

  async gotoMap(): Promise<void> {
    const { locationId, address, name, latitude, longitude, isRough } = (this.location ??= await LocationUtil.checkLocation());
    const start = { ...anAddress({ locationId, address, name, geoInformations: { lat: latitude, lng: longitude } }), isRough };
    await this.findAddress(
      <AddressMapView address={start} isEditFromCheckout={false} purpose="toDeliveryAddressSet" fromScreen="from OrderJourney" />,
    );
  }

  /** The page leaves once it has led to the checkout: the journey ends with that. */
  private async findAddress(page: ReactElement, routeName?: RouteName): Promise<void> {
    this.showLoader(false);
    const navigator = NavigationUtil.navigatorKey;
    // An older checkout may lie below.
    const before = new Set(navigator.entries);
    await NavigationUtil.goToNextScreen(page, { routeName, data: addressStep() });
    const isOnTheWay = (entry: Entry) => !before.has(entry) && (entry.name === "checkout" || entry.args.isAddressStep);
    await inSession(when(() => !navigator.entries.some(isOnTheWay)));
  }

  private async gotoCheckout(): Promise<void> {
    CartDataManager.instance.updateCartAvailability();
    const { fromScreen, onAllChecked } = this.journey;
    const isInShell = [fromScreen, NavigationUtil.getCurrentPath()].includes("landingView");
    if (isInShell && onAllChecked) onAllChecked(true);
    else {
      const checkout = NavigationUtil.goToNextScreen(<CheckoutView />, { routeName: "checkout" });
      // Coming back from the checkout, nobody wants to find the same address again.
      closeAddressSteps();
      await checkout;
    }
  }

  /** Goes on with an address that the callback stores: back to the open checkout, or on to a new one. */
  async proceedCheckoutOnSelectedAddress(cameFromCheckout: boolean, storeChoice: () => unknown): Promise<void> {
    this.showLoader(true);
    await storeChoice();
    if (cameFromCheckout) {
      this.showLoader(false);
      EventBusUtils.getInstance().fire(new CheckoutRefresh());
      if (this.isHere) NavigationUtil.popUntil("checkout");
      return;
    }
    await CartDataManager.instance.updateCart();
    await this.startJourney(OrderJourneyEnum.CHECK_CHECKOUT);
  }

  /** A new address becomes the order's. Once it is in the customer's book (1), the saved form takes its place. */
  async setAddressToDataManager(isSaved: number, address: Address): Promise<void> {
    const order = OrderDataManager.instance;
    order.deliveryAddresses = [...order.deliveryAddresses.filter(({ id }) => id !== address.id), address];
    order.chooseAddress(address);
    await CartDataManager.instance.updateCart();
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
    if (isSaved === 1) void this.completeAddress(address.id);
  }

  private async completeAddress(addressId: number | null): Promise<void> {
    const reply = await this.addresses.getAddresses();
    const saved = reply.ok && withoutBlankOnes(reply.data.addresses ?? []).find(({ id }) => id === addressId);
    if (!saved) return;
    const order = OrderDataManager.instance;
    order.deliveryAddresses = [...order.deliveryAddresses.filter(({ id }) => id !== addressId), saved];
    // The customer may have picked another meanwhile.
    if (order.selectedAddress?.id !== addressId) return;
    void addressEdited(CartDataManager.instance.cartId, saved);
    EventBusUtils.getInstance().fire(new CheckoutRefresh());
  }

  /** Settles day and time before a service is added: `onResult` hears whether both are chosen. */
  async scheduleCheckFromService(
    onResult: (isChosen: boolean) => unknown,
    service: Service,
    { cartInfo, showSchedulePopup = false }: { cartInfo?: CartInfo; showSchedulePopup?: boolean } = {},
  ): Promise<void> {
    const isAhead = DateTimeUtils.isScheduleAvailable(service.scheduleDate, service.scheduleSlot?.key);
    if (isAhead && !showSchedulePopup) {
      CartDataManager.instance.updateCartAvailability();
      return void (await onResult(true));
    }
    const ask = () => this.repository.getSchedules({ categoryId: service.category_id! });
    const reply = await untilAnswered("Times couldn’t be loaded", "A service is added with its day and time.", ask);
    if (!this.isHere) return void (await onResult(false));
    if (!reply.ok && !isUnknown(reply)) toast.show(isNone(reply) ? "No schedule found" : reply.message);
    await onResult(reply.ok && (await this.onScheduleSuccessFromService(service, cartInfo, reply.data)));
  }

  async onScheduleSuccessFromService(
    service: Service,
    cartInfo: CartInfo | undefined,
    { dates = [] }: ScheduleResponse,
  ): Promise<boolean> {
    const ofCategory = () => OrderDataManager.instance.categoryWiseOrderData(service.category_id);
    ofCategory().availableDates = getAvailableDates(dates);
    const chosen = await ScheduleBottomPopup.show(service.category_id);
    const [day, slot] = chosen ?? [];
    if (!day?.value || !slot) return false;
    Object.assign(service, { scheduleDate: day.value, scheduleSlot: slot });
    Object.assign(ofCategory(), { selectedDate: day, selectedSlot: slot });
    if (cartInfo) Object.assign(cartInfo, { scheduleDate: day.value, slot });
    CartDataManager.instance.updateAllCartScheduleFromServiceId(service.id, day.value, slot);
    touched(service);
    return true;
  }

  /** True when the first category of the order costs too little or too much; a sheet says so. */
  static showOrderAmountLimitDialog(): boolean {
    const limits = PriceDataManager.instance.checkCategoryOrderAmountLimits();
    if (!limits.isBelowMinOrderAmount && !limits.isAboveMaxOrderAmount) return false;
    void showOrderAmountSheet(limits);
    return true;
  }
}

/** What the customer has chosen for this order, as it is known now. None where the app filled an address in. */
function chosenAddress(offered: readonly Address[]): Address | undefined {
  const { selectedAddress, choices } = OrderDataManager.instance;
  if (!selectedAddress?.id || !isAddressSaid(choices)) return undefined;
  return offered.find(({ id }) => id === selectedAddress.id) ?? selectedAddress;
}

/** Takes the slots that are over out of the days, and the days that are left without any. Changes the list itself. */
export function getAvailableDates(days: Dates[]): Dates[] {
  for (const day of days) {
    day.slots = day.slots?.filter((slot) => slot.is_valid !== 0 && DateTimeUtils.isScheduleAvailable(day.value, slot.key));
  }
  const left = days.filter(({ slots }) => slots?.length !== 0);
  days.splice(0, days.length, ...left);
  return days;
}

/** The sign-in goes on with the journey once the number is known. */
export async function navigateToPhoneNumberView(source: RouteName | undefined): Promise<void> {
  await NavigationUtil.goToNextScreen(<PhoneView fromScreen={source} isFromOrderJourney />);
}
