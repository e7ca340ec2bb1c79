import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { returnToWalletHome, ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { PinStepsScreen, problemIn } from "./pin_steps_screen.tsx";

/** Changes the PIN of the signed-in customer. */
export function ChangePin() {
  return <PinStepsScreen title="Change PIN" steps={["currentPIN", "newPIN", "confirmPIN"]} submit={updatePin} />;
}

async function updatePin({ currentPIN, newPIN }: { currentPIN: string; newPIN: string }) {
  const reply = await ZPayNavigationUtil.navigatorKey.whileLoading("Please Wait", () =>
    GlobalRepository.updatePin({ oldPin: currentPIN, newPin: newPIN }),
  );
  const problem = problemIn(reply, reply.ok ? reply.data.payload : undefined);
  if (problem) return problem;
  await CustomAlertPopUp.successAlert("PIN changed successfully");
  returnToWalletHome();
  return undefined;
}
