/*
 * Pays a bill from the customer's credit. The bill is cleared to get a transaction id, the payment
 * is recorded as begun, and only then is the purchase sent, so a failed record stops it before any
 * credit is asked for. The answer to the purchase doesn't settle the matter: the validation does,
 * and after it a look at how the payment stands.
 */
import { mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { finish, standSoon, waive } from "toolkit/unfinished.ts";
import { beginPayment, noteAnswered, validate } from "../../../deeds/payments.ts";
import { generalFailure } from "../../../repository/reply.ts";
import { showFailed, showNotInitiated } from "../payment_outcome.tsx";
import type { Confirmed, OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentResultEvent, logPaymentStart } from "../payment_events.ts";
import { zelvoCredit } from "../payment_methods.ts";
import { clearBill } from "../why_not_now.ts";

/** As much of the bill as the marketplace credit covers. */
export async function payByCredit(payment: OrderPayment, confirmed: Confirmed): Promise<void> {
  const { repository, jobIds } = payment;
  logPaymentStart(payment, confirmed);
  const cleared = await clearBill(payment, confirmed);
  if (!cleared) return;
  if (!cleared.ok) return showNotInitiated(payment, cleared.message);
  const transactionId = cleared.data.payment?.transaction_id;
  if (!transactionId) return showNotInitiated(payment, generalFailure);

  const { credit = 0, bill: { due = 0 } } = confirmed;
  payment.creditAmountUsed = credit;
  // With a credit of 350 and 1000 due, 350 is paid; with a credit of 1200, only the 1000. A
  // missing value counts as 0.
  const amount = Math.min(credit, due);
  const begun = await beginPayment(transactionId, { by: "credit", amount, jobIds, ...payment.before(zelvoCredit), creditBefore: credit, isMade: true });
  if (!begun.ok) return showNotInitiated(payment, begun.message);
  const reply = await repository.purchase({ transactionId });
  // The request never went out, so the record is closed at once and nothing is validated.
  if (!reply.ok && reply.kind === "unsent") {
    await finish(begun.data);
    return showNotInitiated(payment, reply.message);
  }
  const open = mayBeDone(reply) ? begun.data : await noteAnswered(begun.data, reply);
  // Whatever else was answered: only the validation tells whether the credit is spent, and makes a payment of it.
  const heard = await soon(validate(open));
  // The page tells of a yes, and warns where no answer came.
  if (!heard || heard.is === "yes") return;
  const stand = await standSoon(open);
  if (stand.is === "done" || stand.is === "unknown") return;

  void payment.refreshCredit();
  // The record is settled in one of two ways: waived here when no money is lost, or finished by
  // `showFailed` after the customer has closed the failure page. The status below also changes
  // only then, since `showFailed` waits for that.
  if (!stand.isLost) await waive(open);
  logPaymentResultEvent(payment, 0);
  await showFailed(payment, { amount, from: "toOrderPayment" }, open, stand);
  payment.changePaymentStatus(OrderPaymentStatus.paymentFailed);
}
