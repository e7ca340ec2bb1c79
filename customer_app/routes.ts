/** The names of the app's pages on the navigator. */
declare module "toolkit/navigator.ts" {
  // Merges into the navigator's own `Routes`. The keys exist for the type checker alone: listing a
  // name here registers no page at run time.
  interface Routes {
    "home-page": true;
    landingView: true;
    orderList: true;
    inboxView: true;
    locationSelection: true;
    addressMapView: true;
    "for-me": true;
    "category-group": true;
    "service-group": true;
    ServiceListView: true;
    OptionListView: true;
    "service-detail": true;
    AddonServiceScreen: true;
    checkout: true;
    OrderPaymentView: true;
    OnlinePaymentScreen: true;
    purchaseVoucher: true;
    orderDetail: true;
    RescheduleSuccessView: true;
    "offer-list": true;
    "offer-detail": true;
    giftCards: true;
    ReferralView: true;
    CarRentalHomeView: true;
    CarRentalNotesView: true;
    car_rental_checkout: true;
    ProfileView: true;
    CreditSummaryView: true;
    "zelvo-credit": true;
    AddressListView: true;
    RequestListView: true;
    PromoListView: true;
    promo: true;
    OfferListView: true;
    help: true;
  }
}

/**
 * Makes this file a module. Without it, the block above would declare `toolkit/navigator.ts` anew
 * instead of adding to it.
 */
export {};
