/*
 * Shows what the card will cost before the customer confirms: the fee, the charge for the payment
 * and their total. The payment object computes the figures, while its road carries the charge and
 * drives the review page.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import { feeIsKept } from "./card_fee.tsx";
import { Note } from "./components/section.tsx";
import type { ZelvoPayCardPaymentProvider } from "./zelvo_pay_card_payment_provider.tsx";

export const PaymentConfirm = observer(function PaymentConfirm({ payment }: { payment: ZelvoPayCardPaymentProvider }) {
  // With a fee of 500 and a charge of 5 the total is 505.
  const figures = [
    { label: "Card generation fee", value: realText(payment.fee) },
    { label: "Operation fee", value: payment.road.charge },
    { label: "Total amount", value: realText(payment.totalAmount) },
  ];
  return (
    <ReviewPage title="Payment confirm" road={payment.road} figures={figures}>
      <SelfCardWithBalance />
      {payment.isFeePaid && <Note icon={<InfoIcon size={18} />}>{feeIsKept}</Note>}
    </ReviewPage>
  );
});
