/*
 * Takes the amount for a transfer and, once it has no fault, opens the PIN step with the same
 * visit. The visit holds the amount, its fault and the chosen gift card, so the page keeps no
 * state of its own and redraws as an observer when they change.
 */
import { observer } from "mobx-react-lite";
import { SecurePaymentBadge } from "../../global_widget/secure_payment_badge.tsx";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { AmountField } from "../../money/amount_field.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { GiftCards } from "./gift_cards.tsx";
import type { SendMoneyController } from "./send_money_controller.tsx";
import { PinStep } from "./send_money_pin_screen.tsx";

export const SendMoneyAmount = observer(function SendMoneyAmount({ visit }: { visit: SendMoneyController }) {
  // A fault blocks Continue even while the field is empty, but the field is marked wrong only once
  // something has been typed. Below it, the receiver's number loses its leading 88, so 88017…
  // reads 017….
  const { amount, amountFault, receiver, destination } = visit;
  return (
    <StepPage
      title="Send money"
      actions={<SecurePaymentBadge />}
      button="Continue"
      isReady={!amountFault}
      onContinue={() => void ZPayNavigationUtil.goToNextScreen(<PinStep visit={visit} />)}
    >
      <SelfCardWithBalance />
      <AmountField
        amount={amount}
        onChanged={visit.setAmount}
        hint={amountFault ?? "Minimum: ৳1"}
        isWrong={amount !== "" && amountFault !== undefined}
      />
      <TransferToOrAddFromWidget caption="Receiver" title={receiver.name} subtitle={destination.replace(/^88/, "")} />
      <GiftCards chosen={visit.eventTag} onChosen={visit.chooseGiftCard} />
    </StepPage>
  );
});
