import { NavigationUtil } from "../../utils/navigation_util.tsx";
import type { PaymentOrigin } from "./order_payment.ts";
import { LandingView, OrderDetailsView } from "../screens.tsx";

interface ShownOrders {
  /** Where their payment was opened from. */
  from: PaymentOrigin;
  jobIds: readonly number[];
}

/** Leads to the order that was placed or paid, or to the list of all when there are several. */
export async function viewOrders({ from, jobIds }: ShownOrders): Promise<void> {
  if (from === "from OrderDetail") return NavigationUtil.popUntil("orderDetail");
  if (jobIds.length > 1) return showOrderList();
  const [jobId] = jobIds;
  if (jobId !== undefined) {
    await NavigationUtil.goToNextScreen(<OrderDetailsView source="" jobId={String(jobId)} />, { routeName: "orderDetail" });
  }
  NavigationUtil.popUntil("home-page");
}

/** In the place of everything: a second shell above the first would have a cart of its own. */
export function showOrderList(): void {
  NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={2} fromScreen="checkout" />, { name: "orderList" });
}
