import { Button } from "toolkit/ui/button.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import picture from "../assets/svgs/pending_payment.svg";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import type { Orders } from "../models/order_response.ts";
import { OrderPaymentView } from "../screens/screens.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { isMissed } from "../utils/unpaid_visits.ts";

/** What a `job` waits for that nobody comes to before it is paid. Where such an `order` is listed, it leads on. */
export function PendingPayment({ order, job }: { order: Orders; job?: undefined } | { order?: undefined; job: Job }) {
  const isLate = isMissed(order ?? job);
  return (
    <div className="flex items-center gap-3 rounded-xl bg-warning/10 p-3">
      <Picture file={picture} width={40} height={32} />
      <div className="min-w-0 flex-1">
        <p className="font-medium">{isLate ? "Not paid in time" : "Payment pending!"}</p>
        {job && <p className="text-xs text-ink-soft">{isLate ? "Nobody comes any more" : "Waiting for successful payment confirmation"}</p>}
      </div>
      {order && (
        <Button size="small" once onTap={() => goToPayment(order, { choosesTime: isLate })}>
          {isLate ? "New time" : "Pay now"}
        </Button>
      )}
    </div>
  );
}

function goToPayment(order: Orders, { choosesTime }: { choosesTime: boolean }): void {
  const { id = null, job_id = null, order_code = null } = order;
  // As from the order's own page, the way back leads to where it is listed.
  const payment = (
    <OrderPaymentView
      from="from OrderDetail"
      jobIds={[job_id]}
      orderCodes={[order_code]}
      orderIds={[id]}
      categoryIds={[0]}
      choosesTime={choosesTime}
    />
  );
  void NavigationUtil.goToNextScreen(payment, { routeName: "OrderPaymentView" });
}
