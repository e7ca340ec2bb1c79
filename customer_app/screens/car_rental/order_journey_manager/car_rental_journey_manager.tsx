/*
 * Asks the marketplace what a step of a car-rental order needs, then opens what comes next: the
 * cars, a sheet about another route, the login, the phone number or the checkout. startJourney
 * runs the checks under the loader; they give back a function for the visible part, which runs
 * once the loader is off and if the screen is still seen. Trip, cars and promotions are shared
 * through CarRentalDataManager, so CHECK_CARS needs a trip with a pick-up point there.
 * CHECK_PARTNER runs on into the promotion check, which CHECK_PROMO enters directly.
 */
import type { RouteName } from "toolkit/navigator.ts";
import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { LocationModel } from "../../../models/location_model.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { listOf } from "../../../repository/reply.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { GuestUserLoginManager } from "../../../utils/guest_user_login_manager.tsx";
import { LocationUtil } from "../../../utils/location_util.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { signedIn } from "../../../utils/signed_in.ts";
import { CommonModalBottomSheetUtils } from "../../../widgets/common_modal_bottom_sheet_utils.tsx";
import { askAboutMissingOffers } from "../../../widgets/lost_answers.tsx";
import { navigateToPhoneNumberView } from "../../orderjourney/order_journey_manager.tsx";
import { CarRentalCheckoutView, CarSelectView } from "../../screens.tsx";
import { CarRentalDataManager } from "./car_rental_data_manager.ts";

/** The steps of a car-rental order. */
export const CarRentalJourneyEnum = {
  CHECK_CARS: "CarRentalJourneyEnum.CHECK_CARS",
  CHECK_PARTNER: "CarRentalJourneyEnum.CHECK_PARTNER",
  CHECK_PROMO: "CarRentalJourneyEnum.CHECK_PROMO",
} as const;
export type CarRentalJourneyEnum = (typeof CarRentalJourneyEnum)[keyof typeof CarRentalJourneyEnum];

interface Journey {
  /** An open checkout has changed: the step closes its screen and leads back there. */
  forEdit?: boolean;
  /** The home of car rental: true takes it to the route inside the city, false to the one outside. */
  updateView?: (isInsideCity?: boolean) => void;
}

/** What to do about a trip that another route fits better, or none. */
const routeSheets = {
  700: {
    event: { try_inside_city: 0, coming_soon: 0 },
    title: "Looking to travel outside city?",
    message:
      "Seems like your provided pick up location is outside of your nearest city. You can try our outside city service for better travel conveniences.",
    buttonText: "Try Outside City",
    bottomButtonText: "Try Another Location",
    leadsInside: false,
  },
  701: {
    event: { try_inside_city: 0, coming_soon: 1 },
    title: "We are not here yet!",
    message: "We are unavailable at your current location. We’ll be at your doorstep very soon!",
    buttonText: "Try Another Location",
    bottomButtonText: "Not now",
    leadsInside: undefined,
  },
  702: {
    event: { try_inside_city: 1, coming_soon: 0 },
    title: "Looking to travel within city?",
    message:
      "Seems like your pick and drop location provided is within a city. You can try our inside city service for better travel conveniences.",
    buttonText: "Try Inside City",
    bottomButtonText: "Try Another Location",
    leadsInside: true,
  },
} as const;

/** Takes the customer from one screen of car rental to the next. Made anew for each step. */
export class CarRentalJourneyManager {
  private readonly context: ViewContext;
  private readonly showLoader: (isLoading: boolean) => void;
  private readonly repository = new OrderJourneyRepository();
  private readonly carRentalRepository = new CarRentalRepository();
  /**
   * Kept beyond startJourney, because the buttons of a sheet read it when they are tapped later.
   */
  private journey: Journey = {};

  constructor(context: ViewContext, showLoader: (isLoading: boolean) => void) {
    this.context = context;
    this.showLoader = showLoader;
  }

  async startJourney(route: RouteName | undefined, step: CarRentalJourneyEnum, journey: Journey = {}): Promise<void> {
    this.journey = journey;
    this.showLoader(true);
    // What to do next is only returned by the checks, so no screen opens under the loader. If a
    // check throws, this stays unset, the loader still goes off, and the error passes on to the
    // caller.
    let goOn: (() => unknown) | undefined;
    try {
      if (step === CarRentalJourneyEnum.CHECK_CARS) goOn = await this.getCarTypes();
      else if (step === CarRentalJourneyEnum.CHECK_PARTNER) goOn = await this.checkCarRentalPartners(route);
      else goOn = await this.checkOrderPromoList();
    } finally {
      this.showLoader(false);
    }
    // The customer may have gone elsewhere meanwhile.
    if (this.context.isSeen) await goOn?.();
  }

  private async getCarTypes(): Promise<(() => unknown) | undefined> {
    if (!(await Network.instance.checkNetwork())) return () => toast.show("No Internet");
    const selection = CarRentalDataManager.instance;
    // Both the trip and its pick-up point must be set by now; without them this line throws.
    const { lat, lng } = selection.serviceModel!.pickUpGeo!;
    const reply = await this.carRentalRepository.getSelectedCars({ services: selection.services!, latitude: lat, longitude: lng });
    if (!reply.ok) return () => toast.show(reply.message);
    const { code, message, cars } = reply.data;
    // These codes arrive in a reply that is ok and each has its sheet, so they are sorted out
    // before whatever isn't 200 becomes a toast.
    if (code === 700 || code === 701 || code === 702) return () => this.showCarRentalBottomDialog(code);
    if (code !== 200 || !cars) return () => toast.show(message || "An Error Has Occurred!");
    return () => {
      // The list is a readonly field, so its contents are swapped in place. The chosen car is left
      // alone, which lets placeOfChosen look for it among the new ones. As part of the returned
      // function, this doesn't happen when the customer has left.
      selection.carList.splice(0, Infinity, ...cars);
      return this.navigateToCarSelect();
    };
  }

  private async navigateToCarSelect(): Promise<void> {
    await this.context.push(<CarSelectView />);
    // No argument means no change of route is asked for; the sheets pass true or false.
    this.journey.updateView?.();
  }

  private async showCarRentalBottomDialog(code: keyof typeof routeSheets): Promise<void> {
    // Whatever isn't taken out by name here goes on to the dialogue, so a new field that isn't
    // meant for it must be listed too.
    const { event, leadsInside, ...texts } = routeSheets[code];
    EventsTracker.setLogForCarRentalBlockPopUp(event);
    await CommonModalBottomSheetUtils.showDialogue({
      ...texts,
      action: (close) => {
        // Compared with undefined because false is an answer too: 700 leads outside with false,
        // 702 inside with true, and 701 only closes the sheet.
        if (leadsInside !== undefined) this.journey.updateView?.(leadsInside);
        close();
      },
      onTapBottomButton: (close) => close(),
    });
  }

  /**
   * The login is checked before the phone number, and whichever is missing ends the step at its
   * own screen. Promotions are asked for only when both are there.
   */
  private async checkCarRentalPartners(route: RouteName | undefined): Promise<() => unknown> {
    if (!(await signedIn())) {
      return () => GuestUserLoginManager.instance.showDialog({ onLoading: this.showLoader, fromClassRoute: route });
    }
    if (!(await SharedPreference.getValue("phone"))) return () => navigateToPhoneNumberView(route);
    const { services = "", serviceModel } = CarRentalDataManager.instance;
    // Without a pick-up point both become null rather than undefined.
    const { lat: latitude = null, lng: longitude = null } = serviceModel?.pickUpGeo ?? {};
    // Whom the customer had before doesn't matter yet: the marketplace wants to be asked, and nobody waits for it.
    void this.repository.getPreferredPartners({ services, latitude, longitude });
    return this.checkOrderPromoList();
  }

  /** Promotions belong to a customer, and to the day and time. Without an answer the customer decides how to go on. */
  private async checkOrderPromoList(): Promise<() => unknown> {
    // Asked here as well, since CHECK_PROMO arrives without the check of the partner step. A guest
    // goes to the checkout with the promotions left as they are.
    if (await signedIn()) {
      const reply = await this.repository.getOrderPromoList(carRentalOrder(await LocationUtil.checkLocation()));
      const offers = listOf(reply, (data) => data.valid_promotions);
      // A failed answer is put to the customer only when the car takes promotions. For a car with
      // a discount of its own it counts as an empty list.
      if (!offers.ok && CarRentalDataManager.instance.takesPromotions) return () => this.offerPromotionsAgain();
      // Stored at once and not in the returned function, so the promotions change even if the
      // customer has left the screen meanwhile.
      this.takePromotions(offers.ok ? offers.data : []);
    }
    return () => this.gotoCarRentalCheckout();
  }

  private async offerPromotionsAgain(): Promise<void> {
    const answer = await askAboutMissingOffers();
    if (!answer || !this.context.mounted) return;
    // The journey is passed on because startJourney would otherwise reset it to an empty one, and
    // an edit would open a new checkout instead of closing its screen.
    if (answer === "again") return this.startJourney(undefined, CarRentalJourneyEnum.CHECK_PROMO, this.journey);
    // An empty list also clears the promotion chosen before, as nothing in it can match.
    this.takePromotions([]);
    this.gotoCarRentalCheckout();
  }

  private takePromotions(offered: CarRentalDataManager["validPromotions"]): void {
    const trip = CarRentalDataManager.instance;
    trip.validPromotions = offered;
    // With promotions 5 and 8 on offer and 8 chosen before, a first order takes 5 and an edit
    // keeps 8. If 8 is gone, the edit ends with none rather than with another one.
    if (!this.journey.forEdit && offered.length) trip.selectedPromotion = offered[0];
    else trip.selectedPromotion = offered.find(({ id }) => id === trip.selectedPromotion?.id);
  }

  private gotoCarRentalCheckout(): void {
    if (this.journey.forEdit) return this.context.close();
    // The checkout takes the place of the screen that the step began on, so going back doesn't
    // lead there again.
    this.context.navigator.replace(this.context.entry, <CarRentalCheckoutView />, { name: "car_rental_checkout" });
  }
}

/** The trip as the promotion calls ask for it. The place is the customer's own, not that of the pick-up. */
export function carRentalOrder({ latitude, longitude, locationId }: LocationModel) {
  return { ...chosenTrip(), latitude, longitude, locationId };
}

/** What the customer has chosen so far. */
export function chosenTrip() {
  const selection = CarRentalDataManager.instance;
  const { services = "", serviceModel } = selection;
  // Looked up by the trip's category, so a day chosen for the other route isn't taken. A day or
  // time not chosen yet is sent as an empty text.
  const { selectedDate, selectedSlot } = selection.scheduleOf(serviceModel?.categoryId);
  return {
    categoryId: serviceModel?.categoryId ?? 0,
    categoryName: serviceModel?.categoryName,
    services,
    date: selectedDate?.value ?? "",
    time: selectedSlot?.key ?? "",
  };
}
