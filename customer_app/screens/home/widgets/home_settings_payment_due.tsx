import { observer } from "mobx-react-lite";
import type { Loaded } from "toolkit/loaded.ts";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import alertIcon from "../../../assets/images/alert_triangle.svg";
import type { DueOrders } from "../../../models/payment_due_response.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { NumberFormatterUtil } from "../../../utils/number_formatter_util.ts";
import { OrderDetailsView, OrderPaymentView } from "../../screens.tsx";

const source = "from Home";

/** Warns of the first order with money still due. Takes no room without one. */
export const HomeSettingsPaymentDue = observer(function HomeSettingsPaymentDue({ due }: { due: Loaded<DueOrders[]> }) {
  const order = due.value?.[0];
  if (!order) return null;
  const button = "h-11 flex-1 rounded-lg text-sm font-semibold";
  return (
    <section aria-label="Payment is due!" className="mx-4 overflow-hidden rounded-2xl bg-primary text-white">
      {due.hasFailed && <RetryLine reason={due.reason} onRetry={() => void due.load()} />}
      <div className="p-4">
        <div className="flex gap-3">
          <img src={alertIcon} alt="" width={24} height={24} className="size-6 shrink-0" />
          <div>
            <h2 className="font-semibold">Payment is due!</h2>
            <p className="mt-1 text-sm/[1.5]">{getDueText(order)}</p>
          </div>
        </div>
        <div className="mt-4 flex gap-3">
          <button type="button" className={`${button} bg-white text-primary active:bg-white/90`} onClick={() => goToPayment(order)}>
            Pay Now
          </button>
          <button type="button" className={`${button} border border-white active:bg-white/10`} onClick={() => goToOrderDetail(order)}>
            View Order
          </button>
        </div>
      </div>
    </section>
  );
});

function getDueText({ due = 0, order_id }: DueOrders): string {
  return `Payment of BDT ${NumberFormatterUtil.currencyFormatterEn(due)} is due in order ID #${order_id}.`;
}

function goToPayment({ job_id, order_id }: DueOrders): void {
  const payment = (
    <OrderPaymentView from={source} jobIds={[job_id ?? null]} orderCodes={[String(order_id)]} orderIds={[order_id ?? null]} categoryIds={[0]} />
  );
  void NavigationUtil.goToNextScreen(payment, { routeName: "OrderPaymentView" });
}

function goToOrderDetail({ job_id }: DueOrders): void {
  void NavigationUtil.goToNextScreen(<OrderDetailsView jobId={String(job_id)} />, { routeName: "orderDetail" });
}
