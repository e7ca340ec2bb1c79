/*
 * Opens the payment for the card: it shows the yearly fee and takes the PIN. The payment object
 * created here holds the fee, and its road holds the PIN, which PinBox fills in. Once the PIN is
 * complete, the road leads on to the review.
 */
import { observer } from "mobx-react-lite";
import { useViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { DottedDivider } from "../../global_widget/dotted_divider.tsx";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { Rows } from "../../money/figures.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { feeIsKept } from "./card_fee.tsx";
import { Note } from "./components/section.tsx";
import { ZelvoPayCardPaymentProvider } from "./zelvo_pay_card_payment_provider.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/** The yearly fee, and the PIN for it. */
export const PaymentDetailsScreen = observer(function PaymentDetailsScreen({ card }: { card: ZelvoPayCardProvider }) {
  // The payment belongs to this view and works with its context, while the card comes from the
  // steps before.
  const payment = useViewState((context) => new ZelvoPayCardPaymentProvider(context, card));
  const { road, isFeePaid } = payment;
  // Both rows show this bare fee. The operation fee is added to the total on the confirmation
  // page.
  const fee = `৳${payment.fee}`;
  return (
    <StepPage title="Payment details" button="Save & continue" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <SelfCardWithBalance />
      <Card>
        <Rows rows={[{ label: "Card generation fee", value: fee }]} />
        <DottedDivider className="my-3" />
        <Rows rows={[{ label: "Total amount", value: <b>{fee}</b> }]} />
      </Card>
      {isFeePaid && (
        <Note icon={<InfoIcon size={18} />}>{feeIsKept}</Note>
      )}
      <PinBox road={road} />
    </StepPage>
  );
});
