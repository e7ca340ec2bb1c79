import { observer } from "mobx-react-lite";
import { useState } from "react";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import { find } from "../global_binding/shared.ts";
import { EyeIcon, EyeOffIcon } from "../global_widget/icons.tsx";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";

/**
 * What the wallet holds after a payment, never what it held before. Others may look on: it is shown with a tap,
 * which also asks again for a balance that did not come.
 */
export const NewBalance = observer(function NewBalance({ startsVisible = false }: { startsVisible?: boolean }) {
  const [isVisible, setIsVisible] = useState(startsVisible);
  const { balance, isFresh, getBalance } = find(BalanceController);
  const flip = () => {
    setIsVisible(!isVisible);
    if (!isVisible && !isFresh) void getBalance();
  };
  const shown = isFresh ? `৳${realText(toNonNullDouble(balance))}` : "৳…";
  return (
    <span className="inline-flex items-center gap-1.5">
      {isVisible ? shown : "৳*****"}
      <button type="button" aria-label={isVisible ? "Hide balance" : "Show balance"} className="reach relative" onClick={flip}>
        {isVisible ? <EyeOffIcon size={18} /> : <EyeIcon size={18} />}
      </button>
    </span>
  );
});
