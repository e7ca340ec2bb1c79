import { observer } from "mobx-react-lite";
import { toNonNullDouble } from "toolkit/model.ts";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useFresh } from "toolkit/view_state.ts";
import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";

/** What there is to pay with. A payment can begin without knowing it: the check of the charge decides. */
export const WalletBalance = observer(function WalletBalance() {
  const { balance, isMissing, getBalance } = find(BalanceController);
  useFresh(getBalance);
  if (!isMissing) return <>Wallet balance: ৳{balance ? formatAmountWithoutHundredSymbol(toNonNullDouble(balance).toFixed(2)) : "…"}</>;
  return (
    <>
      Your balance can't be loaded. <TextLink onTap={() => void getBalance()}>Try Again</TextLink>
    </>
  );
});
