import { PartialPaymentView } from "../../screens.tsx";
import type { Confirmed, OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";

/** A part of the bill, or all of it, on a gateway's page. */
export async function payInParts(payment: OrderPayment, { method }: Confirmed): Promise<void> {
  await payment.context.push(<PartialPaymentView payment={payment} method={method} />);
  payment.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
}
