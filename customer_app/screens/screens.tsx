/*
 * Names the screens in one place, so that a feature can open another's screen without importing
 * its code up front. Nearly all entries give `later` a function that imports one file and picks
 * one named export, and the file stays unloaded until that function runs. The paths are literals
 * relative to this folder, which lets a bundler split the files and TypeScript check the export
 * names. `ZpayDashBoardView` is the exception: a plain re-export, whose package is loaded together
 * with this list.
 */
import { later } from "toolkit/ui/later.tsx";

// Every screen that another feature opens, loaded with its first use.
export const LandingView = later(() => import("./landing_view.tsx").then((file) => file.LandingView));
/**
 * The arrow around `import()` is what delays the load. A bare `import()` here would start loading
 * the screen as soon as this list is evaluated.
 */
export const LocationPermissionScreen = later(() =>
  import("./home_location_permission/location_permission_screen.tsx").then((file) => file.LocationPermissionScreen),
);
/**
 * The name after `file.` has to match the export, not the file: here the file ends in view and the
 * export in Screen.
 */
export const LocationSelectionScreen = later(() =>
  import("./location/location_selection_view.tsx").then((file) => file.LocationSelectionScreen),
);
export const MoreSavedAddress = later(() =>
  import("./location/more_saved_address_view.tsx").then((file) => file.MoreSavedAddress),
);
export const LocationSearchScreen = later(() =>
  import("./location_search/location_search_view.tsx").then((file) => file.LocationSearchScreen),
);
export const AddressMapView = later(() => import("./address/address_map_view.tsx").then((file) => file.AddressMapView));
/**
 * The `then` matters because the screens are named exports: without it the promise would give the
 * whole module object and not the component.
 */
export const AddNewAddress = later(() =>
  import("./address/add_new_address_view.tsx").then((file) => file.AddNewAddress),
);
export const AddressListView = later(() =>
  import("./address/address_list_view.tsx").then((file) => file.AddressListView),
);
export const DeliveryAddressView = later(() =>
  import("./delivery_address/delivery_address_view.tsx").then((file) => file.DeliveryAddressView),
);
export const SavedAddressView = later(() =>
  import("./delivery_address/saved_address_view.tsx").then((file) => file.SavedAddressView),
);
/**
 * The login steps from here to `ProfileCompleteView` are separate files, so opening the first
 * doesn't import the later ones through this list.
 */
export const WelcomeView = later(() => import("./login/welcome/welcome_view.tsx").then((file) => file.WelcomeView));
export const PhoneView = later(() => import("./login/phone/phone_view.tsx").then((file) => file.PhoneView));
export const OtpView = later(() => import("./login/otp/otp_view.tsx").then((file) => file.OtpView));
export const ProfileCompleteView = later(() =>
  import("./login/profile_complete/profile_complete_view.tsx").then((file) => file.ProfileCompleteView),
);
export const CheckoutView = later(() => import("./checkout/checkout_view.tsx").then((file) => file.CheckoutView));
export const OrderPaymentView = later(() =>
  import("./payment/order_payment_view.tsx").then((file) => file.OrderPaymentView),
);
export const OnlinePaymentScreen = later(() =>
  import("./payment/online_payment_view.tsx").then((file) => file.OnlinePaymentScreen),
);
export const PartialPaymentView = later(() =>
  import("./payment/partial_payment_view.tsx").then((file) => file.PartialPaymentView),
);
export const PaymentFirstSuccessView = later(() =>
  import("./payment/payment_first_success_view.tsx").then((file) => file.PaymentFirstSuccessView),
);
/**
 * Shares its file with `PaymentFailureScreen`. A module is evaluated once, so whichever of the two
 * opens second finds the file loaded and only picks the other export.
 */
export const PaymentSuccessScreen = later(() =>
  import("./payment/payment_result_view.tsx").then((file) => file.PaymentSuccessScreen),
);
export const PaidTooLateView = later(() =>
  import("./payment/paid_too_late_view.tsx").then((file) => file.PaidTooLateView),
);
/**
 * The same file as `PaymentSuccessScreen`; if that file moves, both entries have to change.
 */
export const PaymentFailureScreen = later(() =>
  import("./payment/payment_result_view.tsx").then((file) => file.PaymentFailureScreen),
);
/**
 * The credit screens are imported file by file and not through a common index, so opening the
 * summary doesn't bring in the history or the vouchers by way of this list.
 */
export const CreditSummaryView = later(() => import("./credit/credit_summary_view.tsx").then((file) => file.CreditSummaryView));
export const CreditHistoryView = later(() => import("./credit/credit_history_view.tsx").then((file) => file.CreditHistoryView));
export const CreditDetailView = later(() => import("./credit/credit_detail_view.tsx").then((file) => file.CreditDetailView));
/**
 * This one lies in the credit folder; `HelpView` further down comes from a folder of its own.
 */
export const FaqView = later(() => import("./credit/faq_view.tsx").then((file) => file.FaqView));
export const VoucherListView = later(() => import("./credit/voucher_list_view.tsx").then((file) => file.VoucherListView));
export const PurchaseView = later(() => import("./credit/purchase_view.tsx").then((file) => file.PurchaseView));
export const EMIView = later(() => import("./emi/emi_view.tsx").then((file) => file.EMIView));
export const AddonServiceView = later(() =>
  import("./checkout/addons/addon_service_view.tsx").then((file) => file.AddonServiceView),
);
export const ScheduleView = later(() => import("./checkout/schedule/schedule_view.tsx").then((file) => file.ScheduleView));
export const CategoryGroupView = later(() =>
  import("./product/category/group/category_group_view.tsx").then((file) => file.CategoryGroupView),
);
export const ServiceGroupView = later(() =>
  import("./product/category/service_group/service_group_view.tsx").then((file) => file.ServiceGroupView),
);
export const ServiceListView = later(() =>
  import("./product/service/list/service_list_view.tsx").then((file) => file.ServiceListView),
);
export const ServiceDetailView = later(() =>
  import("./product/service/detail/service_detail_view.tsx").then((file) => file.ServiceDetailView),
);
export const OptionListView = later(() =>
  import("./product/service/optionlist/option_list_view.tsx").then((file) => file.OptionListView),
);
export const ServiceSearchScreen = later(() =>
  import("./service_search/service_search_view.tsx").then((file) => file.ServiceSearchScreen),
);
/**
 * The path climbs one level because the file lies among the widgets, beside the screens folder.
 */
export const CommonWebView = later(() => import("../widgets/common_web_view.tsx").then((file) => file.CommonWebView));
export const MoreView = later(() => import("./more/more_view.tsx").then((file) => file.MoreView));
export const ProfileView = later(() => import("./profile/profile_view.tsx").then((file) => file.ProfileView));
/**
 * The view imports its presenter statically, so both arrive with this one import.
 */
export const ReferralView = later(() => import("./referral/referral_view.tsx").then((file) => file.ReferralView));
export const HelpView = later(() => import("./help/help_view.tsx").then((file) => file.HelpView));
export const HelpChat = later(() => import("./help/help_chat.tsx").then((file) => file.HelpChat));
export const InboxView = later(() => import("./inbox/inbox_view.tsx").then((file) => file.InboxView));
export const HomeView = later(() => import("./home/home_view.tsx").then((file) => file.HomeView));
export const OfferListView = later(() => import("./offer/offerlist/offer_list_view.tsx").then((file) => file.OfferListView));
export const OfferDetailsView = later(() =>
  import("./offer/offerdetails/offer_details_view.tsx").then((file) => file.OfferDetailsView),
);
export const PromoListView = later(() => import("./promolist/promo_list_view.tsx").then((file) => file.PromoListView));
export { ZpayDashBoardView } from "zelvo_pay_sdk/index.ts";
export const OrderView = later(() => import("./order/order_view.tsx").then((file) => file.OrderView));
export const OrderDetailsView = later(() =>
  import("./order_details/order_details_view.tsx").then((file) => file.OrderDetailsView),
);
export const SupportView = later(() => import("./support/support_view.tsx").then((file) => file.SupportView));
export const SupportFeedbackView = later(() =>
  import("./support/different_issue/support_feedback/support_feedback_view.tsx").then((file) => file.SupportFeedbackView),
);
export const RescheduleSuccessView = later(() =>
  import("./support/support_success_screens/reschedule_success.tsx").then((file) => file.RescheduleSuccessView),
);
export const RatingReviewView = later(() =>
  import("./rating_review/rating_review_view.tsx").then((file) => file.RatingReviewView),
);
/**
 * The area list and the success page have no entry here, because the form imports and opens both
 * itself.
 */
export const ServiceRequestView = later(() =>
  import("./service_request/service_request_view.tsx").then((file) => file.ServiceRequestView),
);
/**
 * Importing this file also brings in the service request form, which the list pushes directly. The
 * form's module is the one used by the entry above, so it isn't evaluated twice.
 */
export const RequestListView = later(() =>
  import("./service_request/requestlist/request_list_view.tsx").then((file) => file.RequestListView),
);
export const CarRentalHomeView = later(() =>
  import("./car_rental/home/car_rental_home_view.tsx").then((file) => file.CarRentalHomeView),
);
export const CarSelectView = later(() => import("./car_rental/car_select/car_select_view.tsx").then((file) => file.CarSelectView));
/**
 * A different file from the one behind `CheckoutView`; the longer name keeps the two apart among
 * these exports.
 */
export const CarRentalCheckoutView = later(() =>
  import("./car_rental/checkout/car_rental_checkout_view.tsx").then((file) => file.CarRentalCheckoutView),
);
