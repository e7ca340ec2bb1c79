import type { ViewContext } from "toolkit/view_state.ts";
import type { BillClearResponse } from "../../../models/bill_clear_response.ts";
import { PayType } from "../../../models/place_order/place_order_body.ts";
import { OnlinePaymentScreen } from "../../screens.tsx";
import { showNotInitiated } from "../payment_outcome.tsx";
import type { Confirmed, OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentStart } from "../payment_events.ts";
import { clearBill } from "../why_not_now.ts";

/** The whole bill by card or mobile money, on a gateway's page. */
export async function payByGateway(payment: OrderPayment, confirmed: Confirmed): Promise<void> {
  logPaymentStart(payment, confirmed);
  const reply = await clearBill(payment, confirmed);
  if (!reply) return;
  if (!reply.ok) return showNotInitiated(payment, reply.message);
  const payType = payment.payNowSelected ? PayType.payNow : PayType.payLater;
  await openGateway(payment.context, { payment, confirmed, cleared: reply.data, payType });
  payment.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
}

interface GatewayPayment {
  payment: OrderPayment;
  confirmed: Confirmed;
  cleared: BillClearResponse;
  /** All that is due, if nothing else is said. */
  amount?: number;
  /** None for a part of the bill. */
  payType?: PayType;
}

/** The page on which a cleared bill is paid, over the one that asks for it. */
export async function openGateway(from: ViewContext, { payment, confirmed, cleared, amount, payType }: GatewayPayment): Promise<void> {
  const { method, bill } = confirmed;
  const page = (
    <OnlinePaymentScreen
      billClearResponse={cleared}
      paymentMethodName={method.method_name ?? ""}
      returnTo="toOrderPayment"
      dueAmount={amount ?? bill.due ?? 0}
      payType={payType}
      payment={payment}
    />
  );
  await from.push(page, { name: "OnlinePaymentScreen" });
}
