import { EventBusUtils, HomeRefresh, OrderDetailsRefresh } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { LandingView } from "../screens.tsx";

/** Back to the order that something was done about; it is loaded again there. */
export function returnToOrder(jobId: number | undefined): void {
  EventBusUtils.getInstance().fire(new OrderDetailsRefresh(true, jobId));
  EventBusUtils.getInstance().fire(new HomeRefresh());
  NavigationUtil.popUntil("orderDetail");
}

/** Whether it was done on the way to a payment, and not from the order's own page. */
export function isForPayment(): boolean {
  const { entries } = NavigationUtil.navigatorKey;
  return entries.findLast(({ name }) => name === "orderDetail" || name === "OrderPaymentView")?.name === "OrderPaymentView";
}

/** To a fresh home, `isChanged` when an order is no longer what the home shows. */
export function goHome(source: string, { isChanged = false } = {}): void {
  if (isChanged) EventBusUtils.getInstance().fire(new HomeRefresh());
  NavigationUtil.navigatorKey.replaceAll(<LandingView fromScreen={source} />, { name: isChanged ? "home-page" : undefined });
}
