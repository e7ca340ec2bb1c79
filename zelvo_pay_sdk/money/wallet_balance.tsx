import { observer } from "mobx-react-lite";
import { useCallback, useEffect, useState } from "react";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";

/** What there is to pay with, asked for anew. A payment can begin without knowing it: the check of the charge decides. */
export const WalletBalance = observer(function WalletBalance() {
  const { taka, getBalance } = find(BalanceController);
  const [hasFailed, setHasFailed] = useState(false);
  const load = useCallback(async () => {
    setHasFailed(false);
    setHasFailed(!(await getBalance()));
  }, [getBalance]);
  useEffect(() => void load(), [load]);
  if (taka !== undefined) return <>Wallet balance: ৳{formatAmountWithoutHundredSymbol(taka.toFixed(2))}</>;
  if (!hasFailed) return <>Wallet balance: ৳…</>;
  return (
    <>
      Your balance can't be loaded. <TextLink onTap={() => void load()}>Try Again</TextLink>
    </>
  );
});
