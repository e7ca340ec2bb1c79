import { realText } from "toolkit/model.ts";
import { payOrderFromWallet } from "zelvo_pay_sdk/index.ts";
import { PaymentFailureScreen } from "../../screens.tsx";
import type { OrderPayment } from "../order_payment.ts";
import { OrderPaymentStatus } from "../order_payment_status.ts";
import { logPaymentStart } from "../payment_events.ts";
import { showNotInitiated } from "../payment_outcome.tsx";
import { walletAnswer } from "./wallet_answer.ts";

/** The whole bill from the customer's wallet. */
export async function payByWallet(payment: OrderPayment): Promise<void> {
  const { repository, context, jobIds } = payment;
  logPaymentStart(payment);
  const cleared = await payment.begin(() => repository.billClearWithZelvoPay({ jobIds }));
  if (!cleared) return;
  if (!cleared.ok) return showNotInitiated(payment, cleared.message);
  const transactionId = cleared.data.payment?.transaction_id;
  if (transactionId) {
    const { zelvo_pay_marchant_number: zelvoMerchantNumber = "" } = cleared.data;
    const order = { jobIds, transactionIdForZelvoPayServicePayment: transactionId, zelvoMerchantNumber };
    payment.isWithWallet = true;
    const paid = await payOrderFromWallet(context, order, realText(payment.due), () => payment.whyNotNow());
    payment.isWithWallet = false;
    // The money has left the wallet, or may have: nothing else is paid before the marketplace has said what it makes of that.
    if (paid) payment.goesOut(() => walletAnswer(async () => paid.success || paid.validate()));
    const end = await payment.refresh();
    if (paid && end && !end.ok && end.kind === "refused") {
      await context.push(<PaymentFailureScreen amount={payment.due} from="service_payment_via_zelvo_pay" bill={payment.bill} />);
    }
  }
  payment.changePaymentStatus(OrderPaymentStatus.paymentCancelled);
}
