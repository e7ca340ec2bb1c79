import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { returnToWalletHome, ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { mayHaveChanged, PinStepsScreen } from "./pin_steps_screen.tsx";

/** Changes the PIN of the signed-in customer. */
export function ChangePin() {
  return <PinStepsScreen title="Change PIN" steps={["currentPIN", "newPIN", "confirmPIN"]} submit={updatePin} />;
}

async function updatePin({ currentPIN, newPIN }: { currentPIN: string; newPIN: string }): Promise<string | undefined> {
  const reply = await ZPayNavigationUtil.navigatorKey.whileLoading("Please Wait", () =>
    GlobalRepository.updatePin({ oldPin: currentPIN, newPin: newPIN }),
  );
  if (reply.isUnknown) return `Something went wrong. ${mayHaveChanged}`;
  const { ResponseCode, ResponseDescription = "Something went wrong" } = (reply.ok && reply.data.payload) || {};
  if (ResponseCode !== 100) return ResponseDescription;
  await CustomAlertPopUp.successAlert("PIN changed successfully");
  returnToWalletHome();
  return undefined;
}
