import { isUnknown } from "toolkit/answer.ts";
import { forget, remember } from "../../../repository/open_deeds.ts";
import { generalFailure } from "../../../repository/reply.ts";
import { PaymentFailureScreen } from "../../screens.tsx";
import { showNotInitiated } from "../payment_outcome.tsx";
import type { OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentResultEvent, logPaymentStart } from "../payment_events.ts";
import { zelvoCredit } from "../payment_methods.ts";

/** As much of the bill as the marketplace credit covers. */
export async function payByCredit(payment: OrderPayment): Promise<void> {
  const { repository, choice } = payment;
  logPaymentStart(payment);
  const cleared = await payment.clearBill({ method: zelvoCredit });
  if (!cleared) return;
  if (!cleared.ok) return showNotInitiated(payment, cleared.message);
  const transactionId = cleared.data.payment?.transaction_id;
  if (!transactionId) return showNotInitiated(payment, generalFailure);

  payment.creditAmountUsed = choice.credit ?? 0;
  const remembered = await remember({ kind: "payment", jobIds: payment.jobIds, by: "credit", transactionId });
  if (!remembered.ok) return showNotInitiated(payment, remembered.message);
  const reply = await repository.purchase({ transactionId });
  if (!reply.ok && reply.kind === "unsent") {
    await forget(remembered.data);
    return showNotInitiated(payment, reply.message);
  }
  // Whatever else was answered: only the validation tells whether the credit is spent, and makes a payment of it.
  const end = await payment.refresh();
  if (!end || end.ok || isUnknown(end)) return;

  logPaymentResultEvent(payment, 0);
  const { due, bill } = payment;
  await payment.context.push(<PaymentFailureScreen amount={due} from="toOrderPayment" bill={bill} />);
  payment.changePaymentStatus(OrderPaymentStatus.paymentFailed);
}
