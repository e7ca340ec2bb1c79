import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { returnToWalletHome, ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { mayHaveChanged, PinStepsScreen } from "./pin_steps_screen.tsx";

/** Changes the PIN of the signed-in customer. */
export function ChangePin() {
  return <PinStepsScreen title="Change PIN" steps={["currentPIN", "newPIN", "confirmPIN"]} submit={updatePin} />;
}

async function updatePin({ currentPIN, newPIN }: { currentPIN: string; newPIN: string }): Promise<string | undefined> {
  const { data, isUnknown } = await ZPayNavigationUtil.navigatorKey.whileLoading("Please Wait", () =>
    GlobalRepository.updatePin({ oldPin: currentPIN, newPin: newPIN }),
  );
  if (isUnknown) return `Something went wrong. ${mayHaveChanged}`;
  if (data?.payload?.ResponseCode !== 100) return data?.payload?.ResponseDescription ?? "Something went wrong";
  await CustomAlertPopUp.successAlert("PIN changed successfully");
  returnToWalletHome();
  return undefined;
}
