import { PartialPaymentView } from "../../screens.tsx";
import type { OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";

/** A part of the bill, or all of it, on a gateway's page. */
export async function payInParts(payment: OrderPayment): Promise<void> {
  await payment.context.push(<PartialPaymentView payment={payment} />);
  payment.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
}
