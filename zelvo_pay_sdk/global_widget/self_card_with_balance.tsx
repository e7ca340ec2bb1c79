import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { observer } from "mobx-react-lite";
import { useFresh } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../global/global_controller.tsx";
import { find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { Card } from "./card.tsx";
import { WalletIcon } from "./icons.tsx";
import { Party } from "./party.tsx";
import { UserProfileImage } from "./user_profile_image.tsx";

/** The customer's own wallet and what is in it. */
export const SelfCardWithBalance = observer(function SelfCardWithBalance() {
  const { customerFullName, sourceWallet, userAppConfig } = find(ZPayGlobalController);
  const wallet = find(BalanceController);
  useFresh(wallet.getBalance);
  return (
    <Card>
      <Party picture={<UserProfileImage picture={userAppConfig.Selfi_Image} />} name={customerFullName} detail={sourceWallet}>
        {wallet.balance && (
          <p className="flex items-center gap-1 rounded-full bg-surface-strong px-3 py-2 text-xs font-medium text-ink-soft">
            <WalletIcon size={14} />৳{wallet.balance}
          </p>
        )}
      </Party>
      {wallet.isMissing && (
        <RetryLine
          look="plain"
          text={wallet.balance ? "Your balance may be out of date" : "Your balance can't be loaded"}
          onRetry={() => void wallet.getBalance()}
        />
      )}
    </Card>
  );
});
