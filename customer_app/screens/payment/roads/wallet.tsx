/*
 * Pays all that is due on an order from the wallet. `begin` looks for objections and has the
 * marketplace clear the bill, and the transaction id and merchant number from that reply go to the
 * wallet with the order. The wallet calls back into the bill checks while it is open. Its answer
 * then decides what is told: undefined means no payment was made, false that it wasn't accepted.
 */
import { realText } from "toolkit/model.ts";
import { paymentsOf, standSoon } from "toolkit/unfinished.ts";
import { payOrderFromWallet } from "zelvo_pay_sdk/index.ts";
import { generalFailure } from "../../../repository/reply.ts";
import type { Confirmed, OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentStart } from "../payment_events.ts";
import { zelvoPay } from "../payment_methods.ts";
import { showFailed, showNotInitiated } from "../payment_outcome.tsx";
import { begin, billChanged, hasNewBill, whyNotNow } from "../why_not_now.ts";

/** The whole bill from the customer's wallet. Money that has left it, or may have, is the wallet's to carry on. */
export async function payByWallet(payment: OrderPayment, confirmed: Confirmed): Promise<void> {
  const { repository, context, jobIds } = payment;
  logPaymentStart(payment, confirmed);
  const cleared = await begin(payment, confirmed, () => repository.billClearWithZelvoPay({ jobIds }));
  if (!cleared) return;
  if (!cleared.ok) return showNotInitiated(payment, cleared.message);
  const transactionId = cleared.data.payment?.transaction_id;
  // A successful reply without a transaction id still ends here, before the wallet opens.
  if (!transactionId) return showNotInitiated(payment, generalFailure);
  const { due = 0 } = confirmed.bill;
  const { zelvo_pay_marchant_number: zelvoMerchantNumber = "" } = cleared.data;
  const order = { jobIds, ...payment.before(zelvoPay), transactionIdForZelvoPayServicePayment: transactionId, zelvoMerchantNumber };
  // Set by `isOutdated` while the wallet is open and read after it has closed.
  let hasChanged = false;
  const isPaid = await payOrderFromWallet(context, order, realText(due), {
    mayGo: () => whyNotNow(payment, confirmed),
    isOutdated: async () => (hasChanged = await hasNewBill(payment)),
  });
  if (isPaid === undefined && hasChanged) payment.page.tell(billChanged);
  if (isPaid === false) {
    // The money has left the wallet by then. The way back from there has closed the loader.
    const begun = (await paymentsOf(jobIds)).findLast(({ deed }) => deed === "money");
    const stand = begun && (await context.whileLoading("Please wait...", () => standSoon(begun)));
    // An unknown stand shows no failure, since the money may still arrive. Without a begun deed
    // `stand` is undefined, and the failure is shown.
    if (stand?.is !== "unknown") await showFailed(payment, { amount: due, from: "service_payment_via_zelvo_pay" }, begun, stand);
  }
  payment.changePaymentStatus(OrderPaymentStatus.paymentCancelled);
}
