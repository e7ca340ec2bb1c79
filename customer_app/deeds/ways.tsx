import type { ReactElement } from "react";
import type { RouteName } from "toolkit/navigator.ts";
import { leavesCity } from "../screens/car_rental/widgets/trip_summary.tsx";
import type { LineKey } from "../screens/orderjourney/cart_comparison.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { CarRentalHomeView, CheckoutView, CreditSummaryView, LandingView, OrderDetailsView, OrderPaymentView } from "../screens/screens.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

// Where the customer sees to what is left to do. As with a notification, the way back leads home: what lay below may speak of
// how things were before.

const open = (screen: ReactElement, routeName: RouteName) => void NavigationUtil.goToNextScreenFromLink(screen, { routeName });

const goToCart = () => NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={3} />, { name: "home-page" });
/** What is left of an order at once is shown alone, for whom and where the customer wanted it. */
export const wayToCart = (atOnce: readonly LineKey[] | undefined) => (atOnce === undefined ? goToCart : () => void goToOrderAtOnce(atOnce));
async function goToOrderAtOnce(services: readonly LineKey[]): Promise<void> {
  const { navigatorKey: navigator } = NavigationUtil;
  const cart = CartDataManager.instance;
  // Nothing is changed before: whoever turns back keeps the cart as it is.
  await navigator.whileReading("Please wait...", () => cart.syncCart());
  const isLeft = await navigator.whileLoading("Please wait...", () => cart.orderAtOnceAgain(services));
  if (isLeft) open(<CheckoutView />, "checkout");
  else goToCart();
}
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
