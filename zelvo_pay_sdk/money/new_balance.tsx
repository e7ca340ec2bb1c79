import { observer } from "mobx-react-lite";
import { useState } from "react";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { EyeIcon, EyeOffIcon } from "../widgets/icons.tsx";

/** What the wallet holds after a payment. Others may look on: it is shown with a tap. */
export const NewBalance = observer(function NewBalance({ startsVisible = false }: { startsVisible?: boolean }) {
  const [isVisible, setIsVisible] = useState(startsVisible);
  return (
    <button
      type="button"
      aria-label={isVisible ? "Hide balance" : "Show balance"}
      className="inline-flex items-center gap-1.5"
      onClick={() => setIsVisible(!isVisible)}
    >
      {isVisible ? `৳${realText(toNonNullDouble(find(BalanceController).balance))}` : "৳*****"}
      {isVisible ? <EyeOffIcon size={16} /> : <EyeIcon size={16} />}
    </button>
  );
});
