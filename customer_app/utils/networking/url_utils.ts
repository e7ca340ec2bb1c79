/*
 * Builds addresses from the hosts in the flavour's configuration and fixed paths. The `api` and
 * `cart` tags put the host in front and encode each inserted piece, while the literal parts of a
 * path, with their `?` and `&`, stay as written. Hosts are looked up at every use, so nothing is
 * cached when the module loads. Some addresses are getters and others are functions that must be
 * called, even a few that take no arguments. Nothing is sent from here: the method, headers and
 * body are up to the caller.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { realText } from "toolkit/model.ts";

type Id = number | string;

/** Fills a path: whole numbers and texts as one piece each. Reals are handed over by `realText`. */
function at(base: string, path: TemplateStringsArray, ...pieces: Id[]): string {
  // Encoding keeps a piece from breaking out of its place: "rain & wind" becomes
  // "rain%20%26%20wind" and can't start another parameter, and a slash in an id becomes "%2F".
  // Pieces must therefore come in unencoded, or they are encoded twice. A number is written the
  // shortest way, 23 as "23", which suits ids but not coordinates.
  return base + String.raw({ raw: path }, ...pieces.map((piece) => encodeURIComponent(piece)));
}
/**
 * The host is read inside the function, since UrlUtils is declared further down and can't be
 * reached while the module is still loading.
 */
const api = (path: TemplateStringsArray, ...pieces: Id[]) => at(UrlUtils.baseUrl, path, ...pieces);
/**
 * Paths given to this tag continue after `/v1/carts`, so they name neither the version nor the
 * collection.
 */
const cart = (path: TemplateStringsArray, ...pieces: Id[]) => at(UrlUtils.carts, path, ...pieces);

/** Every address that the app calls. Odd-looking ones are what the services expect. */
export class UrlUtils {
  /**
   * Addresses without parameters have to remain getters or functions. A plain static field would
   * be worked out while the class is still being set up, when `api` can't use UrlUtils yet, and
   * would throw a ReferenceError.
   */
  static get baseUrl() {
    return FlavourConfig.text("base_url");
  }
  static get cartBaseUrl() {
    return FlavourConfig.text("cart_url");
  }
  static get carts() {
    return `${UrlUtils.cartBaseUrl}/v1/carts`;
  }
  /**
   * ApiClient also looks for this text in a request's address to pick its error handling: failures
   * with a reply come through as TransportFailure, and a 412 isn't turned into an ordinary reply.
   * An account kit address has to be built from this value to get that treatment.
   */
  static get accountKitUrl() {
    return FlavourConfig.text("accountkit_url");
  }
  static get accountsUrl() {
    return FlavourConfig.text("auth_url");
  }
  static get adManagerUrl() {
    return FlavourConfig.text("ad_manager_url");
  }
  static get zelvoAnalyticsUrl() {
    return FlavourConfig.text("zelvo_analytics");
  }

  // Cart service
  static get getCartList() {
    // The lone slash matters: it gives `/v1/carts/`, not `/v1/carts`.
    return cart`/`;
  }
  /**
   * Shares the list's address, so only the HTTP method tells creating from listing.
   */
  static get createCart() {
    return UrlUtils.getCartList;
  }
  static getCart = (cartId: Id) => cart`/${cartId}`;
  static addCartItem = (cartId: Id) => cart`/${cartId}/items`;
  static getCartItem = (cartId: Id, item: Id) => cart`/${cartId}/items/${item}`;
  /** Names the collection twice. */
  static checkout = (cartId: Id) => cart`/carts/${cartId}/checkout`;

  // Catalogue
  static get masterCategories() {
    return api`/v3/categories/tree`;
  }
  static get categoryGroups() {
    return api`/v2/category-groups`;
  }
  static get serviceGroup() {
    return api`/v2/service-groups`;
  }
  /**
   * Coordinates go through `realText` first, so 23 is sent as "23.0" and 90.5 as "90.5".
   */
  static services = (category: Id, lat: number, lng: number) =>
    api`/v3/categories/${category}/services?lat=${realText(lat)}&lng=${realText(lng)}`;
  static serviceDetail = (service: Id, lat: number, lng: number) =>
    api`/v3/services/${service}/?lat=${realText(lat)}&lng=${realText(lng)}`;
  static categoryDetails = (category: Id) => api`/v3/categories/${category}`;
  static categoryRatingAndReview = (category: Id) => api`/v2/categories/${category}/reviews`;

  // Home, offers and promotions
  static get homeSettings() {
    return api`/v2/settings-new`;
  }
  static paymentDue = (customer: Id) => api`/v2/customers/${customer}/due-orders`;
  static currentOrdersHome = (customer: Id) => api`/v2/customers/${customer}/orders?filter=ongoing`;
  /**
   * The token becomes part of the address, so the address must not be logged or stored as it is.
   * The same holds for the others that take a token.
   */
  static getRating = (customer: Id, token: string) =>
    api`/v2/customers/${customer}/settings/review?remember_token=${token}`;
  static get offers() {
    return api`/v1/offers`;
  }
  static offerDetails = (customer: Id, offer: Id) => api`/v1/offers/${offer}?customer=${customer}`;
  static promos = (customer: Id) => api`/v2/customers/${customer}/promotions`;

  // Profile and addresses
  static customer = (customer: Id) => api`/v1/customers/${customer}`;
  static get campaigns() {
    return api`/v2/campaigns/`;
  }
  static notifications = (customer: Id) => api`/v2/customers/${customer}/notifications`;
  static updateProfile = (customer: Id) => api`/v1/customers/${customer}/edit`;
  static updateEmail = (customer: Id) => api`/v1/customers/${customer}/edit/email`;
  static profilePhotoUpload = (customer: Id) => api`/v1/customers/${customer}/edit/picture`;
  static profileDataUpdate = (customer: Id) => api`/v3/customers/${customer}/edit`;
  static addresses = (customer: Id) => api`/v2/customers/${customer}/delivery-addresses`;
  static updateAddress = (customer: Id, address: Id) => api`/v2/customers/${customer}/delivery-addresses/${address}`;
  static deliveryAddresses = (customer: Id) => api`/v2/customers/${customer}/delivery-addresses/filter`;
  static get serviceAvailabilityCheck() {
    return api`/v2/locations/current`;
  }
  /**
   * The address alone isn't enough: the call also needs `isGeoCoding`, which replaces the default
   * headers with the two geocoding credentials.
   */
  static geocoding = (lat: number, lng: number) =>
    api`/v1/geo/geocode/reverse?lat=${realText(lat)}&lng=${realText(lng)}`;

  // Orders and after-sales
  static currentOrders = (customer: Id) => api`/v2/customers/${customer}/orders`;
  /**
   * The page size is fixed at 5, so the offset moves on in steps of 5: 0, 5, 10.
   */
  static pastOrders = (customer: Id, offset: number) =>
    api`/v2/customers/${customer}/orders?filter=history&limit=5&offset=${offset}`;
  /**
   * The `?&` leaves an empty first parameter, which has to stay, as in `getBills`.
   */
  static getJobsDetail = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}?&remember_token=${token}`;
  static getTimelineLogs = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/logs?remember_token=${token}`;
  static getTimelineOrderLogs = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/logs/order?remember_token=${token}`;
  static getDownloadURL = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/invoice?remember_token=${token}`;
  static addPromoFromOrderDetail = (customer: Id, job: Id) => api`/v2/customers/${customer}/jobs/${job}/promotions`;
  static postReview = (customer: Id, job: Id) => api`/v2/customers/${customer}/jobs/${job}/reviews`;
  static postRating = (customer: Id, job: Id) => api`/v2/customers/${customer}/jobs/${job}/rates`;
  static cancelReasons = (customer: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/cancel-reason?remember_token=${token}`;
  /**
   * The token comes before the job here, while the neighbours take the job first. A job given as
   * text could be swapped with the token without a type error.
   */
  static postCancelReasons = (customer: Id, token: string, job: Id, reason: string, details: string) =>
    api`/v2/customers/${customer}/jobs/${job}/cancel?remember_token=${token}&cancel_reason=${reason}&cancel_reason_details=${details}`;
  static reschedule = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/reschedule?remember_token=${token}`;
  static getComplains = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/complains?remember_token=${token}&for=customer`;
  static postComplain = (customer: Id, job: Id) => api`/v2/customers/${customer}/jobs/${job}/complains`;
  static getComplainInfo = (customer: Id, job: Id, complain: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/complains/${complain}?remember_token=${token}`;
  /**
   * Same path as `getComplainInfo`, but without the token in the query.
   */
  static postComplainMessage = (customer: Id, job: Id, complain: Id) =>
    api`/v2/customers/${customer}/jobs/${job}/complains/${complain}`;
  static requests = (customer: Id) => api`/v2/customers/${customer}/info-call`;
  static get serviceRequestLocations() {
    return api`/v2/locations`;
  }
  static get infoCall() {
    return api`/v3/customers/info-call`;
  }

  // Checkout, payment, bills and credit
  static schedules = () => api`/v3/times`;
  static orderPromoList = (customer: Id) => api`/v3/customers/${customer}/orders/promotions`;
  static addPromoFromCheckout = (customer: Id) => api`/v3/customers/${customer}/orders/promotions/add`;
  static preferredPartners = (customer: Id) => api`/v3/customers/${customer}/preferred-partners`;
  static getPaymentMethods = () => api`/v2/payments`;
  static getBills = (customer: Id, job: Id, token: string) =>
    api`/v2/customers/${customer}/jobs/${job}/bills?&remember_token=${token}`;
  static getBillsFromOrders = (customer: Id) => api`/v2/customers/${customer}/jobs/bills/generate-all`;
  static billClear = (customer: Id, job: Id) => api`/v2/customers/${customer}/jobs/${job}/bills/clear`;
  static billClearMultiple = (customer: Id) => api`/v2/customers/${customer}/jobs/bills/clear-multiple`;
  /**
   * The method becomes the last path segment as it is, so its spelling in the type is part of the
   * address.
   */
  static billClearMultipleZelvo = (customer: Id, method: "wallet" | "zelvoPay") =>
    api`/v2/customers/${customer}/jobs/bills/clear-multiple-with-zelvo/${method}`;
  static billClearForServicePaymentWithZelvoPay = (customer: Id, job: Id) =>
    api`/v2/customers/${customer}/jobs/${job}/bills/clear-with-zelvoPay`;
  static checkTransaction = (transaction: string) => api`/v2/transactions/${transaction}`;
  static getZelvoCredit = (customer: Id, token: string) =>
    api`/v2/customers/${customer}/settings?remember_token=${token}`;
  /**
   * Takes the offset before the limit, though the address names them the other way round: (7, 20,
   * 10) gives `limit=10&offset=20`. Both are numbers, so a swap goes unnoticed by the compiler.
   */
  static creditHistory = (customer: Id, offset: number, limit: number) =>
    api`/v2/customers/${customer}/transactions?limit=${limit}&offset=${offset}`;
  /**
   * Money going out is `type=debit` and money coming in is `type=credit`; `creditHistory` sends no
   * type.
   */
  static creditOutHistory = (customer: Id, offset: number, limit: number) =>
    api`/v2/customers/${customer}/transactions?type=debit&limit=${limit}&offset=${offset}`;
  static creditInHistory = (customer: Id, offset: number, limit: number) =>
    api`/v2/customers/${customer}/transactions?type=credit&limit=${limit}&offset=${offset}`;
  static get emiDetail() {
    return api`/v3/emi-info`;
  }
  static purchaseVoucher = (customer: Id) => api`/v2/customers/${customer}/purchase-gift-card`;
  static get vouchers() {
    return api`/v2/wallet/gift-cards`;
  }
  static get faqs() {
    return api`/v2/wallet/faqs`;
  }
  /**
   * A function, unlike `faqs` above: without the parentheses the caller holds the function and not
   * the address.
   */
  static purchase = () => api`/v2/wallet/purchase`;
  static validate = () => api`/v2/wallet/validate`;

  // Car rental
  static carRentalHomeSettings = () => api`/v3/settings/car`;
  static get getThana() {
    return api`/v3/thana/reverse`;
  }
  /**
   * Version 2 of the times, whereas `schedules` asks version 3.
   */
  static get getCarRentalTimes() {
    return api`/v2/times`;
  }
  static get carSelect() {
    return api`/v3/rent-a-car/cars`;
  }
  static placeCarRentalOrder = (customer: Id) => api`/v3/customers/${customer}/orders`;

  // Ads
  static get getAds() {
    // Ads have hosts of their own, so the `api` tag doesn't fit; with no pieces to fill in, there
    // is nothing to encode either.
    return `${UrlUtils.adManagerUrl}/ads`;
  }
  /**
   * Events go to the analytics host, not to the ad manager that the ads come from.
   */
  static get createAdEvent() {
    return `${UrlUtils.zelvoAnalyticsUrl}/event/ads`;
  }
}
