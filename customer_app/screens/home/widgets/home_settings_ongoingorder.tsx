import { observer } from "mobx-react-lite";
import type { Loaded } from "toolkit/loaded.ts";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import callIcon from "../../../assets/images/call_icon_new.svg";
import placeholder from "../../../assets/images/home_service_placeholder.svg";
import type { Orders } from "../../../models/order_response.ts";
import { customCacheManager } from "../../../utils/cache_clear_utils.ts";
import { hotline, LaunchUtils } from "../../../utils/launch_utils.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { hasOpenPrice, totalText } from "../../../utils/order_total.ts";
import { ColorUtils } from "../../../utils/style/color_utils.tsx";
import { isPaymentPending } from "../../../utils/unpaid_visits.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { PendingPayment } from "../../../widgets/pending_payment.tsx";
import { LandingView, OrderDetailsView } from "../../screens.tsx";
import { HeadingLink, SectionHeading } from "./section_heading.tsx";

const source = "from Home";

/** The first of the customer's running orders. Takes no room without any. */
export const HomeOngoingOrders = observer(function HomeOngoingOrders({ orders }: { orders: Loaded<Orders[]> }) {
  const [order] = orders.value ?? [];
  if (!order) return null;
  const count = orders.value!.length;
  // Nothing leads back from a shell: one below it would only load everything twice.
  const showAll = () =>
    void NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={2} fromScreen={source} />, { name: "orderList" });
  return (
    <section>
      <SectionHeading title="My Order">{count > 1 && <HeadingLink text={`${count} Orders More`} onTap={showAll} />}</SectionHeading>
      <div className="mx-4 overflow-hidden rounded-xl border border-line">
        {orders.hasFailed && <RetryLine reason={orders.reason} onRetry={() => void orders.load()} />}
        <OrderCell order={order} />
        {isPaymentPending(order) && (
          <div className="px-3 pb-3">
            <PendingPayment order={order} />
          </div>
        )}
      </div>
    </section>
  );
});

function OrderCell({ order }: { order: Orders }) {
  const open = () =>
    void NavigationUtil.goToNextScreen(<OrderDetailsView jobId={String(order.job_id)} />, { routeName: "orderDetail" });
  return (
    <div className="flex items-center bg-white">
      <BaseInkWell radius={12} className="min-w-0 flex-1" onTap={open}>
        <span className="flex items-center gap-3 p-3">
          <span className="size-14 shrink-0 overflow-hidden rounded-lg">
            {ImageViewerUtil.showNetworkImage(order.category_thumb, 56, 56, { placeholder, cacheManager: customCacheManager })}
          </span>
          <span className="min-w-0">
            <span className="block truncate font-medium text-ink">{order.category_name}</span>
            <span className="mt-1.5 flex flex-wrap items-center gap-2">
              <span className="text-sm font-semibold">{totalText(order.discounted_price, hasOpenPrice(order))}</span>
              {ColorUtils.getOrderStatusView(order.readable_status)}
            </span>
          </span>
        </span>
      </BaseInkWell>
      <button
        type="button"
        aria-label="Call customer care"
        className="mr-3 flex size-11 shrink-0 items-center justify-center rounded-full bg-primary active:brightness-90"
        onClick={() => void LaunchUtils.sendCall(hotline).catch(() => {})}
      >
        <img src={callIcon} alt="" width={18} height={18} />
      </button>
    </div>
  );
}
