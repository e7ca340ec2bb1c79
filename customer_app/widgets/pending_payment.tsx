import { Button } from "toolkit/ui/button.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import picture from "../assets/svgs/pending_payment.svg";
import type { Orders } from "../models/order_response.ts";
import { OrderPaymentView } from "../screens/screens.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

/** Nobody comes to such an order before it is paid. */
export const isPaymentPending = ({ status }: { status?: string }): boolean => status === "Initiated";

/** Says so. Where the `order` is listed, it leads to its payment. */
export function PendingPayment({ order }: { order?: Orders }) {
  return (
    <div className="flex items-center gap-3 rounded-xl bg-warning/10 p-3">
      <Picture file={picture} width={40} height={32} />
      <div className="min-w-0 flex-1">
        <p className="font-medium">Payment pending!</p>
        {!order && <p className="text-xs text-ink-soft">Waiting for successful payment confirmation</p>}
      </div>
      {order && (
        <Button size="small" once onTap={() => goToPayment(order)}>
          Pay now
        </Button>
      )}
    </div>
  );
}

function goToPayment(order: Orders): void {
  const { id = null, job_id = null, order_code = null } = order;
  // As from the order's own page, the way back leads to where it is listed.
  const payment = <OrderPaymentView from="from OrderDetail" jobIds={[job_id]} orderCodes={[order_code]} orderIds={[id]} categoryIds={[0]} />;
  void NavigationUtil.goToNextScreen(payment, { routeName: "OrderPaymentView" });
}
