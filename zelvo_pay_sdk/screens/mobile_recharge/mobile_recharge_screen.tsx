/*
 * The amount step of a recharge: the customer types a sum, and the PIN step opens once the
 * controller finds it valid. The amount lives in the shared visit and not in this screen, so the
 * later steps read the same one.
 */
import { observer } from "mobx-react-lite";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { AmountField } from "../../money/amount_field.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { RechargeFor } from "./recharge_for.tsx";
import type { TopUpController } from "./top_up_controller.tsx";
import { TopUpPinScreen } from "./top_up_pin_screen.tsx";

export const MobileRechargeScreen = observer(function MobileRechargeScreen({ visit }: { visit: TopUpController }) {
  // An empty field isn't marked as wrong, though it isn't valid either: it just keeps "Continue"
  // off.
  const { amountText, amountHint, isAmountValid } = visit;
  const goOn = () => void ZPayNavigationUtil.goToNextScreen(<TopUpPinScreen visit={visit} />);
  return (
    <StepPage title="Mobile Recharge" button="Continue" isReady={isAmountValid} onContinue={goOn}>
      <SelfCardWithBalance />
      <AmountField amount={amountText} onChanged={visit.setAmount} hint={amountHint} isWrong={amountText !== "" && !isAmountValid} />
      <RechargeFor visit={visit} />
    </StepPage>
  );
});
