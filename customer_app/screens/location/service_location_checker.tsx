/*
 * Takes a chosen place through one question and then along one of several ways. isServed asks the
 * repository, lets the customer repeat a question that got no answer, writes the location's id and
 * name into the place and shows why a place is refused. For a served place the purpose decides: a
 * new home, closing the asking screen with the place, the order journey, or the form for the rest
 * of the address. The same place object is passed through and changed, so later steps rely on what
 * the check has written.
 */
import { isUnknown } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import unavailablePicture from "../../assets/images/service_not_available.svg";
import { anAddress, isAddress } from "../../models/address_list_response.ts";
import { aLocation } from "../../models/location_model.ts";
import type { ServiceAvailabilityCheckResponse } from "../../models/service_availity_check_response.ts";
import type { AddressRepository, Availability } from "../../repository/address_repository.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { untilAnswered } from "../../widgets/lost_answers.tsx";
import { UnAvailableLocation } from "../../widgets/unavailable_location.tsx";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { AddNewAddress, LandingView } from "../screens.tsx";
import { generalError } from "../../repository/reply.ts";
import { addressStep } from "./address_step.ts";
import type { LocationMap } from "./location_map.ts";
import { moveHome } from "./move_home.ts";

type Loader = (isLoading: boolean) => void;

/**
 * Asks whether a chosen place is served, and takes the customer on from there. Where an order is to go, the cart's
 * services must be available, too; a home or an entry in the address book has nothing to do with them.
 */
export class ServiceAndLocationChecker {
  private readonly repository: AddressRepository;
  private readonly context: ViewContext;
  private readonly onSelected: (place: LocationMap) => void;
  /**
   * Taken when the checker is made; serviceName searches this category first, even if another
   * becomes current while the answer is awaited.
   */
  private readonly categoryId = ServiceDataManager.instance.currentCategory?.id;

  constructor(repository: AddressRepository, context: ViewContext, onSelected: (place: LocationMap) => void) {
    this.repository = repository;
    this.context = context;
    this.onSelected = onSelected;
  }

  async checkServiceAvailability(place: LocationMap, loader: Loader): Promise<void> {
    if (!(await this.isServed(place, loader))) return;
    // Not awaited: the promise of this method resolves while the form or the journey may still be
    // open. onSelected is called as soon as the first step has been started.
    void this.onAddressSelectSuccess(place, loader);
    this.onSelected(place);
  }

  /**
   * Tells the customer when the place isn't served. Nothing more happens when they have left the asking screen before the answer,
   * or have opened another over it.
   */
  async isServed(place: LocationMap, loader: Loader): Promise<boolean> {
    // Compared with null because 0 is a valid coordinate.
    if (place.lat === null || place.lng === null) {
      toast.show(generalError);
      return false;
    }
    const { selectedServiceIds: serviceIds, selectedCategoryIds: categoryIds } = ServiceDataManager.instance;
    // Spreading false adds nothing, so a home chosen outside the order journey is asked about with
    // latitude and longitude alone.
    const asked = { latitude: place.lat, longitude: place.lng, ...(isForOrder(place) && { serviceIds, categoryIds }) };
    const reply = await untilAnswered("This place couldn’t be checked", "We don’t know yet whether we serve you there.", async () => {
      loader(true);
      const answer = await this.repository.checkServiceAvailability(asked);
      // Turned off before the answer is judged, so that it isn't on while the customer decides
      // about another try.
      loader(false);
      return answer;
    });
    // Giving up and having moved on look the same to the caller: false, and no message from here.
    if (isUnknown(reply) || !this.isHere) return false;
    if (!reply.ok) {
      // Whoever turns the question away by its status alone says nothing of the place.
      if (reply.isRead) void this.context.navigator.push(<UnAvailableLocation />);
      else toast.show(reply.message);
      return false;
    }
    // Has to come before the next steps: setHomeLocation and proceedToJourney read location_id
    // from the place.
    nameLocation(place, reply.data);
    if (!reply.data.isAvailable) this.tellUnavailable(reply.data);
    return reply.data.isAvailable;
  }

  private get isHere(): boolean {
    const { mounted, navigator, entry } = this.context;
    // Being mounted isn't enough, since a page beneath another one can still be mounted.
    return mounted && navigator.topPage === entry;
  }

  private tellUnavailable(reply: Availability): void {
    const subject = this.unavailableSubject(reply);
    if (subject === undefined) return toast.show(generalError);
    // Comes after the early return, so the event is sent when the dialogue shows and not for the
    // general error.
    this.logUnavailable(reply);
    void CommonModalBottomSheetUtils.showDialogue({
      image: unavailablePicture,
      title: "Service not available!",
      message: `${subject} is not available in selected location`,
      buttonText: "Close",
      action: (close) => close(),
    });
  }

  /**
   * The first match decides. toDeliveryAddressSet with address_id 12 goes on to the journey;
   * without an id the same purpose leads to the form, as do the purposes for a new, home or work
   * address.
   */
  private async onAddressSelectSuccess(place: LocationMap, loader: Loader): Promise<void> {
    const isFromCheckout = place.purpose === "for_edit_from_checkout";
    if (place.purpose === "toHomeLocationSet") return this.setHomeLocation(place);
    if (place.purpose === "toEditSaveAddress") return this.context.close(place);
    // Testing the type lets an id of 0 through and keeps out null and undefined.
    if ((place.purpose === "toDeliveryAddressSet" || isFromCheckout) && typeof place.address_id === "number") {
      return this.proceedToJourney(place, isFromCheckout, loader);
    }
    return this.completeAddress(place, isFromCheckout);
  }

  private async setHomeLocation(place: LocationMap): Promise<void> {
    // The address's own name comes before the location's: a saved address called Office in Gulshan
    // is named Office.
    const location = aLocation({
      name: place.address_name ?? place.location_name ?? "Address",
      address: place.address ?? null,
      addressId: place.address_id ?? null,
      locationId: place.location_id ?? null,
      latitude: place.lat,
      longitude: place.lng,
      isRough: place.isRough || undefined,
    });
    // A place with an address id is a saved one already and isn't added to the recent searches.
    if (location.addressId === null) await LocationUtil.setRecentSearchedLocation(location);
    // Awaited so that the new home is stored and the old categories are gone before the landing
    // page replaces the others.
    await moveHome(location);
    NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen="LocationSelectionScreen" />, { name: "home-page" });
  }

  private async proceedToJourney(place: LocationMap, isFromCheckout: boolean, loader: Loader): Promise<void> {
    const address = anAddress({
      id: place.address_id,
      address: place.address ?? null,
      name: place.address_name ?? null,
      locationId: place.location_id ?? null,
      geoInformations: { lat: place.lat, lng: place.lng },
    });
    const journey = new OrderJourneyManager(loader);
    // The address is set in a callback, which leaves it to the journey when that happens.
    await journey.proceedCheckoutOnSelectedAddress(isFromCheckout, () => journey.setAddressToDataManager(1, address));
  }

  /** The form asks for the rest of the address. Whoever opened the asking screen gets the address that it gives. */
  private async completeAddress(place: LocationMap, isFromCheckout: boolean): Promise<void> {
    const { purpose, from_screen: fromScreen } = place;
    const made = await NavigationUtil.goToNextScreen(
      <AddNewAddress addressData={place} cameFromCheckout={isFromCheckout} purpose={purpose} fromScreen={fromScreen} />,
      { data: addressStep() },
    );
    // Coming back without an address, a customer who needs one for an order leaves the asking
    // screen, too; otherwise it stays open for another choice.
    if (!isAddress(made)) {
      if (purpose === "toDeliveryAddressSet" && fromScreen === "from OrderJourney") this.context.close();
      return;
    }
    // Both lists have to match. toWorkAddressSet from Home closes the asking screen with the new
    // address; from LocationSearch it stays open, as it does after an edit from checkout.
    const handsOn =
      ["toHomeAddressSet", "toWorkAddressSet", "toNewAddressSet", "toDeliveryAddressSet"].includes(purpose ?? "") &&
      ["from Home", "from SaveAddress", "from OrderJourney"].includes(fromScreen ?? "");
    if (handsOn) this.context.close(made);
  }

  /** The unavailable category by its name in the cart, or else the unavailable services. Nothing when one isn't known here. */
  private unavailableSubject(reply: ServiceAvailabilityCheckResponse): string | undefined {
    // A category that the cart can name wins over the services. Just 0 counts as unavailable; null
    // doesn't.
    for (const { id, isAvailable } of reply.category ?? []) {
      if (isAvailable !== 0) continue;
      const name = ServiceDataManager.instance.allSelectedServices.find(({ category_id }) => category_id === id)?.category_name;
      if (name) return name;
    }
    const names = (reply.service ?? []).filter(({ isAvailable }) => isAvailable === 0).map(({ id }) => this.serviceName(id));
    // A partial list would keep a missing service from the customer, so one unknown name drops the
    // whole sentence.
    if (names.includes(undefined)) return undefined;
    // The names A, B and C become "A , B & C"; a single one stays as it is.
    return names.length < 2 ? names.join("") : `${names.slice(0, -1).join(" , ")} & ${names.at(-1)}`;
  }

  /** A cart can hold services of several categories: the checker's own comes first, then the other loaded ones. */
  private serviceName(id: number | null): string | undefined {
    const services = ServiceDataManager.instance;
    // The first entry can be undefined, which the typeof check below skips.
    const categories = [this.categoryId, ...services.loadedCategories.map((category) => category.id)];
    for (const category of categories) {
      const service = typeof category === "number" && id !== null ? services.getServiceWithId(category, id) : undefined;
      // A known service without a name gives an empty string, as undefined would mean unknown and
      // drop the message.
      if (service) return service.name ?? "";
    }
    return undefined;
  }

  private logUnavailable(reply: ServiceAvailabilityCheckResponse): void {
    // Read afresh, unlike categoryId. Without a current category, the id of the first one in the
    // answer is logged, and no name.
    const category = ServiceDataManager.instance.currentCategory;
    EventsTracker.setLogForServiceUnavailablePopUpShow({
      secondary_category_id: category ? category.id : (reply.category?.[0]?.id ?? -999),
      secondary_category_name: category?.name,
    });
  }
}

/**
 * Coming from the order journey is enough, whatever the purpose.
 */
const isForOrder = ({ purpose, from_screen }: LocationMap) =>
  purpose === "toDeliveryAddressSet" || purpose === "for_edit_from_checkout" || from_screen === "from OrderJourney";

/**
 * Overwrites what the place had, with null when the answer has no location. With id 4 in the
 * answer, location_id becomes 4 even if the saved address held another.
 */
function nameLocation(place: LocationMap, { location }: ServiceAvailabilityCheckResponse): void {
  place.location_name = location?.name ?? null;
  place.location_id = location?.id ?? null;
}
