import type { ViewContext } from "toolkit/view_state.ts";
import type { BillClearResponse } from "../../../models/bill_clear_response.ts";
import { PayType } from "../../../models/place_order/place_order_body.ts";
import { OnlinePaymentScreen } from "../../screens.tsx";
import { showNotInitiated } from "../payment_outcome.tsx";
import type { OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentStart } from "../payment_events.ts";

/** The whole bill by card or mobile money, on a gateway's page. */
export async function payByGateway(payment: OrderPayment): Promise<void> {
  logPaymentStart(payment);
  const method = payment.choice.selectedMethodName ?? "";
  const reply = await payment.clearBill({ method });
  if (!reply) return;
  if (!reply.ok) return showNotInitiated(payment, reply.message);
  const payType = payment.payNowSelected ? PayType.payNow : PayType.payLater;
  await openGateway(payment.context, { payment, cleared: reply.data, method, amount: payment.due, payType });
  payment.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
}

interface GatewayPayment {
  payment: OrderPayment;
  cleared: BillClearResponse;
  method: string;
  amount: number;
  /** None for a part of the bill. */
  payType?: PayType;
}

/** The page on which a cleared bill is paid, over the one that asks for it. */
export async function openGateway(from: ViewContext, { payment, cleared, method, amount, payType }: GatewayPayment): Promise<void> {
  const page = (
    <OnlinePaymentScreen
      billClearResponse={cleared}
      paymentMethodName={method}
      returnTo="toOrderPayment"
      dueAmount={amount}
      payType={payType}
      payment={payment}
    />
  );
  await from.push(page, { name: "OnlinePaymentScreen" });
}
