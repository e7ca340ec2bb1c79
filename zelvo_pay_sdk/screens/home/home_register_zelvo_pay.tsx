import { observer } from "mobx-react-lite";
import type { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { WalletPicture } from "./wallet_picture.tsx";

interface HomeRegisterProps {
  place: ViewContext;
  /** The wallet may be open now. */
  onRegistered: () => Promise<void>;
}

/** Stands in the home's place until the wallet may be used, and takes the customer one step further. */
export const HomeRegisterZelvoPay = observer(function HomeRegisterZelvoPay({ place, onRegistered }: HomeRegisterProps) {
  const login = find(ZPayGlobalController);
  const { msg, btnText } = login.toolTapMsgAndButtonText;
  const goOn = async () => {
    await login.checkRegistrationSteps(place);
    await onRegistered();
  };
  return (
    <div className="flex h-full flex-col">
      <div className="flex min-h-0 flex-1 flex-col items-center justify-center overflow-y-auto px-8 text-center">
        <WalletPicture />
        <h2 className="mt-8 text-xl font-semibold">
          {login.userAppConfig.IsRegistered ? "Your account has been logged in successfully!" : "Introducing Zelvopay"}
        </h2>
        <p className="mt-3 whitespace-pre-line text-ink-soft">{msg}</p>
      </div>
      <div className="p-4 text-center">
        {!login.hasWallet && <p className="mb-3 text-sm text-ink-muted">Opening your wallet will take less than 2 minutes</p>}
        <PrimaryButton text={btnText} onTap={() => void goOn()} />
      </div>
    </div>
  );
});
