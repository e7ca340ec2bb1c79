/*
 * Shows a customer without wallet access where they stand and offers the next step. Picture,
 * title, text and button label all follow from the global controller's state, so the screen
 * changes by itself as that state does. The button runs the controller's checkRegistrationSteps
 * over the given place and stays busy until it ends.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { useFresh, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { ReviewPicture } from "../kyc/pictures.tsx";
import { WalletPicture } from "./wallet_picture.tsx";

/** Stands in the home's place until the wallet may be used, and takes the customer one step further. */
export const HomeRegisterZelvoPay = observer(function HomeRegisterZelvoPay({ place }: { place: ViewContext }) {
  // For a customer who is logged in, the configuration is read again through useFresh; for others
  // the && stops before any request.
  const login = find(ZPayGlobalController);
  // The ID check may have come to its end.
  useFresh(() => login.isWalletLoggedIn && login.getConfigData());
  const { IsRegistered, IsKycVerified } = login.userAppConfig;
  const { msg, btnText } = login.toolTapMsgAndButtonText;
  const [isBusy, setBusy] = useState(false);
  const goOn = async () => {
    setBusy(true);
    await login.checkRegistrationSteps(place);
    setBusy(false);
  };
  // The later tests win: a reason for being signed out replaces "can't be reached", which replaces
  // the two ordinary titles. In the signed-out case the text below is dropped too, so that only
  // the reason stands there.
  let title = IsRegistered ? "Your account has been logged in successfully!" : "Introducing Zelvopay";
  if (login.isUnreachable) title = "Your wallet can't be reached";
  if (login.signedOutBecause) title = login.signedOutBecause;
  return (
    <div className="flex h-full flex-col">
      <div className="flex min-h-0 flex-1 flex-col items-center justify-center overflow-y-auto px-8 text-center">
        {IsRegistered && [2, 5].includes(IsKycVerified) ? <ReviewPicture /> : <WalletPicture />}
        <h2 className="mt-8 text-xl font-semibold">{title}</h2>
        {!login.signedOutBecause && <p className="mt-3 whitespace-pre-line text-ink-soft">{msg}</p>}
      </div>
      <div className="p-4 text-center">
        {!login.hasWallet && !login.isUnreachable && !login.signedOutBecause && <p className="mb-3 text-sm text-ink-muted">Opening your wallet will take less than 2 minutes</p>}
        <Button busy={isBusy} onTap={() => void goOn()}>
          {btnText}
        </Button>
      </div>
    </div>
  );
});
