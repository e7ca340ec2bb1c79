import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../../global_widget/bottom_sheet_loader.tsx";
import { PinVerificationView } from "../../global_widget/pin_verification_view.tsx";
import { pinNotChecked, pinOfGateway } from "../../money/pin_check.ts";

/** Asks for the PIN before `act`, and closes with what that gives. It stays when that is nothing. */
export function LinkAccountPinScreen({ act }: { act: () => Promise<unknown> }) {
  const { navigator, entry } = useEntry();
  const [pin, setPin] = useState("");
  const loader = <BottomSheetLoader title="Please Wait" />;
  const goOn = async () => {
    const checked = await navigator.whileReading(loader, () => pinOfGateway.ask(pin));
    if (!checked) return void CustomAlertPopUp.errorAlert(pinNotChecked);
    setPin("");
    if (!checked.isRight) return void CustomAlertPopUp.errorAlert(checked.accountStatus === 6 ? "Account Locked" : "PIN or user not matched");
    const result = await navigator.whileLoading(loader, act);
    if (result) navigator.close(entry, result);
  };
  return <PinVerificationView pin={pin} onChanged={setPin} onContinue={() => void goOn()} />;
}
