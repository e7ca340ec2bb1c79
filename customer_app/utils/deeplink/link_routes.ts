/*
 * Finds the screen that a deep link opens. A caller passes the link's key to linkRoute and gets
 * back a function, then calls that function with the link itself. Ids are read from the link only
 * in this second step. The opener returns what the router's method returns, at once or as a
 * promise.
 */
import { toNonNullInt } from "toolkit/model.ts";
import { DeepLinkManager } from "./deep_link_manager.ts";
import { DeeplinkRouter } from "./deeplink_router.tsx";

const router = DeeplinkRouter.instance;
const links = DeepLinkManager.instance;
/**
 * A link without the id does not stop the route: the missing value is converted as an empty text
 * and the router is still called.
 */
const idAfter = (link: string, name: string) => toNonNullInt(links.getTargetIdFromPath(link, name) ?? "");
/**
 * The service routes need both ways of reading: the category comes from a parameter, the service
 * from the path.
 */
const idOf = (link: string, name: string) => toNonNullInt(links.getTargetIdFromParam(link, name) ?? "");

/** What each kind of link opens. The keys with "host_" are those of scanned codes. */
const routes: readonly (readonly [keys: string, open: (link: string) => boolean | Promise<boolean>])[] = [
  ["host_sub-category sub-category", (link) => router.goToSecondaryCategory(idAfter(link, "sub-category"))],
  [
    "host_sub-category_service_detail sub-category_service_detail",
    (link) => router.goToServiceDetail(idOf(link, "category_id"), idAfter(link, "service-details")),
  ],
  [
    "host_sub-category_optionlist sub-category_optionlist",
    (link) => router.goToServiceDetail(idOf(link, "category_id"), idAfter(link, "service")),
  ],
  ["host_landing home", () => router.goToHome()],
  ["host_service_group service-group", (link) => router.goToServiceGroup(idAfter(link, "service-group"))],
  [
    "host_category_group category-group host_category master-category",
    (link) => router.goToCategoryGroup(idAfter(link, "category-group"), { masterCatId: idAfter(link, "master-category") }),
  ],
  ["ongoing-order", () => router.goToOnGoingOrders()],
  ["host_order_details orders", (link) => router.goToOrderDetail(links.getTargetIdFromPath(link, "orders") ?? "")],
  ["host_gift_cards gift_cards host_vouchers vouchers", () => router.goToVoucher()],
  ["host_zelvo_credit credit", () => router.goToWallet()],
  ["host_movie_list movie_list", () => router.goToMovieList()],
  ["host_movie_details movie_details", () => router.goToMovieDetail()],
  ["host_transport_ticket transport_ticket", () => router.goToTransportTicket()],
  ["host_utility utility", () => router.goToUtility()],
  ["host_promotion promotion", (link) => router.goToPromo(links.getTargetIdFromParam(link, "promo"))],
  ["host_zelvo_offers offers", () => router.goToOfferList()],
  ["host_zelvo_subscriptions subscriptions", () => router.goToAllSubscription()],
  ["host_zelvo_pay zelvo-pay", () => router.goToZelvoPay()],
];

/** How a link of that key opens its target. Nothing for a key that no link of the app has. */
export function linkRoute(key: string): ((link: string) => boolean | Promise<boolean>) | undefined {
  // Keys are compared as whole words, so "sub-category" does not match inside
  // "sub-category_optionlist". The first matching row wins.
  return routes.find(([keys]) => keys.split(" ").includes(key))?.[1];
}
