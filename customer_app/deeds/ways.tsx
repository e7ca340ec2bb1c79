import type { ReactElement } from "react";
import type { RouteName } from "toolkit/navigator.ts";
import { leavesCity } from "../screens/car_rental/widgets/trip_summary.tsx";
import { CarRentalHomeView, CreditSummaryView, LandingView, OrderDetailsView, OrderPaymentView } from "../screens/screens.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

// Where the customer sees to what is left to do. As with a notification, the way back leads home: what lay below may speak of
// how things were before.

const open = (screen: ReactElement, routeName: RouteName) => void NavigationUtil.goToNextScreenFromLink(screen, { routeName });

export const goToCart = () => NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={3} />, { name: "home-page" });
export const goToOrders = () => NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={2} />, { name: "orderList" });
export const goToCredit = () => open(<CreditSummaryView />, "zelvo-credit");
export const goToOrder = (jobId: number | undefined, { choosesTime = false } = {}) =>
  open(<OrderDetailsView jobId={String(jobId)} source="from Link" choosesTime={choosesTime} />, "orderDetail");
export const goToPayment = (jobIds: readonly number[], { choosesTime = false } = {}) =>
  open(<OrderPaymentView from="from Home" jobIds={[...jobIds]} categoryIds={[]} choosesTime={choosesTime} />, "OrderPaymentView");
/** They see what is due. */
export const isAtPayment = () => NavigationUtil.navigatorKey.topPage?.name === "OrderPaymentView";
export const goToCarRental = (categoryName: string | undefined) =>
  open(<CarRentalHomeView insideCity={!leavesCity(categoryName)} />, "CarRentalHomeView");
