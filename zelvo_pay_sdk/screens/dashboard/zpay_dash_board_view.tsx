import { observer } from "mobx-react-lite";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { leaveWallet } from "../../utils/navigation_util.tsx";
import { NewAppbar } from "../../widgets/new_appbar.tsx";
import { PrimaryButton } from "../../widgets/primary_button.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";

/** The wallet's first screen. */
export const ZpayDashBoardView = observer(function ZpayDashBoardView({ openedFrom }: { openedFrom?: string }) {
  const login = find(ZPayGlobalController);
  const { context } = useViewState((place) => ({ context: place, initState: () => void login.open(place, openedFrom) }));
  const { msg, btnText } = login.registrationPrompt;
  return (
    <Page appBar={<NewAppbar title="Zelvo Pay" onBack={leaveWallet} />} className="p-5" overlay={login.isPageLoading && <LoadingView />}>
      {login.hasWalletAccess ? (
        <p className="text-center text-3xl font-semibold">৳{find(BalanceController).balance}</p>
      ) : (
        !login.isPageLoading && (
          <>
            <p className="mb-5 text-center whitespace-pre-line text-ink-soft">{msg}</p>
            <PrimaryButton text={btnText} onTap={() => void login.checkRegistrationSteps(context)} />
          </>
        )
      )}
    </Page>
  );
});
