/*
 * Builds one typed logging function for each row of a table of events and sends the events to
 * Amplitude. The types derive each function's arguments from the same rows that drive the sending,
 * so the table is the one place to change. A property in a row is a fixed value, an input from the
 * caller or a value known from the sign-in, and properties are sent in the row's order. Absent and
 * blank values are dropped just before sending. The customer's id is read from
 * EventsInitialization at each call, so events carry it only once init has set it.
 */
import { amplitudeClient } from "toolkit/analytics.ts";
import { realText, toNonNullInt } from "toolkit/model.ts";
import { EventsInitialization } from "./events_initialization.ts";
import { type Contents, toJsonString } from "./service_content.ts";

/** A property that the caller gives, and the form in which it is sent. */
interface Input<T> {
  /**
   * Gets only values that are there: valueOf answers null and undefined itself, so the converters
   * need no case for them.
   */
  send(value: T): unknown;
}
/**
 * An input that admits this must still be named by the caller, even if only to pass null. Leaving
 * out the name itself takes optional.
 */
type Nothing = null | undefined;
/** A property that comes from the sign-in. */
interface Known {
  /**
   * Called anew for each event, so a sign-in or sign-out between two events changes what the
   * second one carries.
   */
  know(): unknown;
}

/**
 * One object serves the five inputs below, which differ only in their types. They limit what a
 * caller may pass; at run time nothing is converted or checked.
 */
const asItIs = { send: (value: unknown) => value };
const text: Input<string | Nothing> = asItIs;
const number: Input<number | Nothing> = asItIs;
const id: Input<number | string | Nothing> = asItIs;
const truth: Input<boolean | Nothing> = asItIs;
/**
 * Sent as the number 0 or 1, unlike truth, which sends false or true.
 */
const flag: Input<0 | 1 | Nothing> = asItIs;
/**
 * Admits neither null nor undefined, so the caller must have a measured time at hand.
 */
const seconds: Input<number> = { send: realText };
const contents: Input<Contents> = { send: toJsonString };
/** May be left out by the caller. */
const optional = <T>(input: Input<T>) => input as Input<T> & { optional: true };

/**
 * A function and not the bare value: the table is built once, when the module loads, and would
 * otherwise keep the id of that moment for good.
 */
const userIdText: Known = { know: () => EventsInitialization.userId };
/**
 * A stored "1234" is sent as the number 1234. The && keeps a guest's missing id away from the
 * conversion: it stays undefined and log drops it, so the event has no user_id instead of a
 * made-up number.
 */
const userId: Known = { know: () => EventsInitialization.userId && toNonNullInt(EventsInitialization.userId) };

/** Each operation's event with its properties in order: texts and numbers are sent as they stand here. */
const catalogue = {
  setLogForSplashLanding: ["view_splash", { source: text, medium: "_CustomerAppViewState" }],
  setLogForLandingOnLandingPage: ["view_landing", { source: text, medium: "init_view" }],
  setLogForSelectLoginOnLandingPage: ["select_login", { option: text }],
  setLogForSkipLoginOnLandingPage: ["skip_login", { type: "login" }],
  setLogForPhoneNumberPageLanding: ["view_number", { source: text, medium: text }],
  setLogForOTPScreenLanding: ["view_otp", { source: text, medium: "_PhoneViewState" }],
  setLogForChangePhoneNumber: ["select_change_number", { is_any_error: truth }],
  setLogForResendOTP: ["select_resend_otp", { is_any_error: truth, message: text }],
  logForFormSubmissionError: ["get_form_submission_error", { source: text, code: id, message: text }],
  setLogForRegistrationScreenLanding: ["view_registration", { source: text, medium: "_OtpViewState", has_name: truth, has_email: truth, has_dob: truth }],
  setLogForTapCompleteRegistration: ["select_complete_registration"],
  setLogForHomePageLanding: ["view_homepage", { source: "HomeView", medium: text, user_id: userIdText }],
  setLogForScrollToBottom: ["scroll_to_bottom", { medium: text, source: text, user_id: userId }],
  setLogForTapBannerAtHome: ["select_banner", { source: "HomeView", medium: text, banner_index: number, banner_name: text, target_type: text, target_id: id }],
  setLogForSelectMenuAtHome: ["select_menu", { source: "HomeView", medium: text, type: text, id: id, name: text }],
  setLogForSelectMasterCategoryAtHome: ["select_master_category", { source: "HomeView", medium: text, master_category_id: id, master_category_name: text }],
  setLogForSelectSecondaryCategoryAtHome: ["select_secondary_category", { source: "HomeView", medium: "HomeView", master_category_id: id, master_category_name: text, secondary_category_id: id, secondary_category_name: text, category_group_id: id, category_group_name: text }],
  setLogForSelectCategoryGroupViewAllAtHome: ["select_view_all", { source: "HomeView", type: text, id: id }],
  setLogForTapLocationAtHome: ["select_location", { source: "HomeView", user_id: userId, current_location_name: text }],
  logForSelectSearch: ["select_search", { medium: "_homeViewState", source: text, user_id: userId }],
  setLogForSecondaryCategoryListLanding: ["view_secondary_category_list", { source: text, medium: "_HomeViewState", type: text, active_id: id, active_name: text }],
  setLogForSelectSecondaryCategory: ["select_secondary_category", { source: text, medium: "_HomeViewState", secondary_category_id: id, secondary_category_name: text }],
  setLogForServiceListLanding: ["view_service_list", { source: text, medium: "_CategoryGroupViewState", secondary_category_id: id, secondary_category_name: text }],
  setLogForServiceDetailLanding: ["view_service_details", { source: text, medium: "_ServiceListViewState", user_id: userId, service_id: id, service_name: text }],
  setLogForOptionListLanding: ["view_option_list", { source: text, medium: "_ServiceListViewState", user_id: userId, secondary_category_id: id, secondary_category_name: text, service_id: id, service_name: text, option_index: number }],
  logForAddToCart: ["add_to_cart", { medium: text, source: text, user_id: userId, service_id: id, service_name: text, master_category_id: optional(id), master_category_name: optional(text), secondary_category_id: id, secondary_category_name: text, price: number, quantity: number, cart_quantity: number, time_spent: seconds }],
  logForClearCartConfirmation: ["clear_cart_confirmation", { source: text, medium: text, user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number }],
  setLogForMaxOrderAmount: ["maximum_order_amount_reached", { source: text, medium: "_ServiceListViewState", user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number }],
  setLogForMinOrderAmount: ["minumum_order_amount_required", { source: "OrderDataManager", medium: "_ServiceListViewState", user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number }],
  setLogForServiceScreenLanding: ["view_search", { source: "ServiceSearchScreen", medium: "from Home", user_id: userId, has_recent_search: flag }],
  setLogForNoSearchResult: ["view_no_search_result", { source: "ServiceSearchScreen", medium: "from Home", user_id: userId }],
  setLogForSelectServiceSearchResult: ["select_search_result", { source: "ServiceSearchScreen", type: text, ID: id, name: text }],
  logForSelectServiceRequest: ["select_service_request", { medium: text, source: text, user_id: userId, secondary_category_id: optional(id), secondary_category_name: optional(text) }],
  setLogForServiceRequestTap: ["select_service_request", { source: text, medium: text, user_id: userId }],
  setLogForServiceUnavailablePopUpShow: ["view_service_not_available", { user_id: userId, secondary_category_id: id, secondary_category_name: text }],
  setLogForMapScreenLanding: ["view_map", { source: "MapView", medium: text, user_id: userId }],
  setLogForSkipMap: ["skip_map", { source: "MapView", medium: text, user_id: userId }],
  setLogForSelectAddressFromMap: ["select_address", { source: "MapView", medium: text, user_id: userId, select_from: "Map", address_name: text }],
  setLogForAddressSearchLanding: ["view_search_address", { source: "LocationSearchScreen", medium: text, user_id: userId }],
  setLogForSelectAddressFromAddressSearch: ["select_address", { source: "LocationSearchScreen", medium: text, user_id: userId, select_from: "Search Address", address_name: text }],
  setLogForLocationSelectionLanding: ["view_address_selection_modal", { source: "LocationSelectionScreen", medium: text, user_id: userId, has_home_address: flag, has_work_address: flag, has_other_saved_address: flag }],
  setLogForSelectAddressFromLocationSelection: ["select_address", { source: "LocationSelectionScreen", medium: text, user_id: userId, select_from: "Address Sheet", address_name: text }],
  setLogForSavedAddressListLanding: ["view_saved_addresses", { source: "MoreSavedAddressScreen", medium: text, user_id: userId, has_home_address: flag, has_work_address: flag }],
  setLogForSelectAddressFromSavedAddressList: ["select_address", { source: "MoreSavedAddressScreen", medium: text, user_id: userId, select_from: "Saved Address", address_name: text }],
  setLogForSavedAddressListLandingFromMore: ["view_saved_address", { medium: "MoreView", source: "AddressListView", user_id: userId }],
  setLogForEditAddressLanding: ["view_edit_address", { medium: "SavedAddressList", source: "EditAddressScreen", user_id: userId }],
  setLogForDeliveryAddressLanding: ["view_delivery_address_list", { source: text, has_home_address: flag, has_work_address: flag, selected_address_name: text }],
  setLogForSelectFromSavedAddressList: ["select_saved_address_list", { has_home_address: flag, has_work_address: flag }],
  setLogForSelectOtherAddress: ["select_other_address", { has_saved_address: flag, has_home_address: flag, has_work_address: flag }],
  setLogForSelectDeliveryAddress: ["select_delivery_address", { address_name: text, has_saved_address: flag, has_home_address: flag, has_work_address: flag, order_for_others: flag, time_spent: seconds }],
  setLogForAddNewAddress: ["add_new_address", { address_name: text, user_id: userId }],
  setLogForCartLanding: ["view_cart", { source: text, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number }],
  setLogForSchedulePageLanding: ["view_schedule", { source: text, user_id: userId }],
  setLogForSelectSchedule: ["select_schedule", { schedule_time: text, secondary_category_id: id, secondary_category_name: text, select_booked_schedule: flag, time_spent: seconds }],
  setLogForChangePromo: ["change_promo", { source: text, medium: "_ChooseSPViewState", user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, promo_id: id, promo_name: text }],
  setLogForCheckoutLanding: ["begin_checkout", { source: text, medium: "Checkout", user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number, is_preferred_sp_selected: 0, address_name: text, schedule_time: text, location_id: id, location_name: text }],
  setLogForLeaveCheckout: ["leave_checkout", { source: text, medium: "OrderJourney", user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number, is_preferred_sp_selected: 0, address_name: text, schedule_time: text, location_id: id, location_name: text, change_schedule: flag, change_address: flag, change_sp: flag, view_cart: 1, back_to_prev: 0 }],
  setLogForPlaceOrder: ["place_order", { source: text, medium: text, user_id: userId, secondary_category_id: id, secondary_category_name: text, cart_amount: number, cart_quantity: number, cart_items: contents, is_preferred_sp_selected: 0, address_name: text, schedule_time: text, location_id: id, location_name: text, time_spent: seconds }],
  setLogForOrderPlaceSuccessful: ["order_successful", { secondary_category_id: id, secondary_category_name: text, order_id: id, order_amount: number }],
  setLogForCompletePayment: ["complete_payment", { user_id: userId, payment_status: text, payment_method: text, transcation_id: id, pressed_back: flag }],
  setLogForPurchaseZelvoCredit: ["select_zelvo_credit_purchase", { user_id: userId }],
  setLogForOnGoingOrdersLanding: ["view_ongoing_order", { medium: text, source: "OngoingOrderView", user_id: userId, "order count": number }],
  setLogForOnPastOrdersLanding: ["view_order_history", { medium: "OngoingOrderView", source: "PastOrderView", user_id: userId }],
  setLogForOrderDetailLanding: ["view_order_details", { medium: text, source: "OrderDetailView", user_id: userId, order_id: id }],
  setLogForOfferListLanding: ["view_offers_list", { medium: text, source: "OfferListView", user_id: userId }],
  setLogForOfferDetailLanding: ["view_offer_details", { medium: text, source: "OfferDetailsView", user_id: userId, offer_id: id }],
  setLogForBookFromOfferDetail: ["book_now", { medium: text, source: "OfferDetailsView", user_id: userId, offer_id: id }],
  setLogForPromoListLanding: ["view_promo_list", { medium: text, source: "PromoListView", user_id: userId }],
  setLogForAddPromoClick: ["add_promo", { medium: text, source: "PromoListView", user_id: userId }],
  setLogForReferLanding: ["view_refer", { medium: text, source: "Refer & Get Discount Screen", user_id: userId }],
  setLogForMoreLanding: ["view_more", { medium: "HomeView", source: "MoreView", user_id: userId }],
  setLogForCarRentHomePage: ["car_rent_homepage", { user_id: userId }],
  setLogForSelectTravelRout: ["select_travel_route", { source: text, user_id: userId, master_category_id: id, master_category_name: text, secondary_category_id: id, secondary_category_name: text }],
  setLogForChangeTravelRout: ["change_travel_route", { user_id: userId, from_travel_route_name: text }],
  setLogForEditPickupLocation: ["edit_pick_up_location", { user_id: userId }],
  setLogForChangePickupDateTime: ["change_pickup_date_time", { user_id: userId }],
  setLogForProceedFromCarHome: ["search_best_deal_for_car", { user_id: userId, pickup_location: text, destination_location: text, pickup_date_time: text, service_id: id, secondary_category_id: id, secondary_category_name: text }],
  setLogForProceedFromCarTypes: ["proceed_from_car_type_select", { user_id: userId }],
  setLogForProceedFromPriceDetails: ["proceed_from_price_details", { user_id: userId }],
  setLogForSelectAddressFromMapAtCarRental: ["select_address_from_map", { user_id: userId }],
  setLogForSelectPickupAddressFromGoogleSearch: ["select_address_from_google_suggestions_pickup", { user_id: userId, selected_location: text }],
  setLogForSelectDropOffAddressFromGoogleSearch: ["select_address_from_google_suggestions_dropoff", { user_id: userId, selected_location: text }],
  setLogForCarRentalBlockPopUp: ["view_car_rental_block_pop_up", { user_id: userId, try_inside_city: flag, coming_soon: flag }],
  logForAppOpenDeeplink: ["app_open_deeplink", { source_url: text, page_name: text, user_id: userId, app_version: text }],
  logForAppOpenDeeplinkLanding: ["app_open_deeplink_landing", { source_url: text, user_id: userId, landing_page: text, app_version: text }],
  setLogForInitiatePayment: ["make_payment", { secondary_category_id: id, secondary_category_name: text, order_id: id, order_amount: number, payment_method: text, time_spent: seconds, cart_amount: number }],
} satisfies Record<string, readonly [event: string, properties?: Record<string, string | number | Input<never> | Known>]>;

/**
 * Taken from the value, so a new row is at once a method with checked arguments. The table uses
 * satisfies because an annotation with Record would check the rows too, but lose the exact type of
 * each one.
 */
type Catalogue = typeof catalogue;
/**
 * The object that a row asks of its caller. A key mapped to never disappears, which removes fixed
 * values and Known properties, as they have no send. The first half holds the required inputs, the
 * second the optional ones. For add_to_cart, master_category_id may be missing while price must be
 * named, even if it is null. The optional mark exists in the types alone: at run time the input is
 * unchanged.
 */
type Given<P> = { [K in keyof P as P[K] extends { optional: true } ? never : P[K] extends Input<never> ? K : never]: P[K] extends Input<infer T> ? T : never } & {
  [K in keyof P as P[K] extends { optional: true } ? K : never]?: P[K] extends Input<infer T> ? T : never;
};
/**
 * A row that asks nothing, such as skip_login with its one fixed value, becomes a function without
 * arguments. Otherwise mapping over the keys once more merges the two halves of Given into one
 * plain object type.
 */
type Operation<G> = [keyof G] extends [never] ? () => void : (properties: { [K in keyof G]: G[K] }) => void;

/**
 * AppEventsInterface is built on this type, so after a row or a property is renamed, callers that
 * use the old name no longer compile.
 */
export type AmplitudeOperations = {
  /**
   * A row with only an event name does not fit the pair and falls to object, which has no keys and
   * so gives a function without arguments.
   */
  [K in keyof Catalogue]: Operation<Given<Catalogue[K] extends readonly [string, infer P] ? P : object>>;
};

/**
 * The caller's object is read only by the names in the row. Extra properties that slip past the
 * type check are not sent.
 */
function log(event: string, properties: Record<string, unknown> | undefined, given: Record<string, unknown>): void {
  // A row without properties is logged with the name alone. A row whose values all turn out blank
  // still passes an empty object.
  if (!properties) return amplitudeClient.log(event);
  const sent: Record<string, unknown> = {};
  // Walking the row and not the caller's object fixes the order of what is sent, however the
  // caller arranged the arguments.
  for (const [key, property] of Object.entries(properties)) {
    // What the caller gives counts for inputs alone. valueOf ignores it for a fixed or known
    // property, so source or user_id cannot be overridden there.
    const value = valueOf(property, given[key]);
    // The check is made on the text form: 0 and false pass as "0" and "false", while "" and " "
    // are dropped. A plain truth test would lose a cart_amount of 0. The value itself is stored
    // untrimmed.
    if (value !== undefined && value !== null && String(value).trim()) sent[key] = value;
  }
  amplitudeClient.log(event, sent);
}

function valueOf(property: unknown, given: unknown): unknown {
  // Fixed texts and numbers end here. Null needs its own test because its typeof is "object" too,
  // and the in operator below would throw on it.
  if (typeof property !== "object" || property === null) return property;
  if ("know" in property) return (property as Known).know();
  // Only null and undefined count as absent. A test for falsy values would also lose a
  // has_home_address of 0 before log could keep it.
  return given === undefined || given === null ? undefined : (property as Input<unknown>).send(given);
}

/**
 * The functions are made once, at load. The empty default serves those called without arguments:
 * for a row such as view_more, log still looks up each name in given and must find an object
 * there.
 */
const operations = Object.entries(catalogue).map(([name, [event, properties]]) => [
  name,
  (given: Record<string, unknown> = {}) => log(event, properties, given),
]);
/**
 * Object.fromEntries gives any for these loosely typed pairs, so the compiler does not compare the
 * functions with the annotation. The two agree because both come from the catalogue; a change to
 * how the functions take their arguments must be matched in Operation by hand.
 */
export const AmplitudeEvents: AmplitudeOperations = Object.fromEntries(operations);
