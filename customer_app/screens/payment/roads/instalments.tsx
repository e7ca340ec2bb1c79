import { EMIView } from "../../screens.tsx";
import type { OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";

/** The whole bill by credit card, in monthly instalments of the bank. */
export async function payByInstalments(payment: OrderPayment): Promise<void> {
  await payment.context.push(<EMIView payment={payment} />);
  payment.changePaymentStatus(OrderPaymentStatus.paymentInitiated);
}
