/*
 * Lays out a whole page for typing a PIN, which the parent holds and gets back through
 * `onChanged`. Continue can be tapped at any time: the length is checked then, and a short PIN
 * brings up a dialog where a greyed button would say nothing. Whether the PIN is right is for the
 * parent to find out in `onContinue`.
 */
import type { ReactNode } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { CustomAlertPopUp } from "./alert_popup.tsx";
import { CustomPinView } from "./custom_pin_view.tsx";
import { NewAppbar } from "./new_appbar.tsx";
import { PinPicture } from "./pictures.tsx";

interface PinVerificationViewProps {
  pin: string;
  onChanged: (pin: string) => void;
  /** Only runs with six digits. */
  onContinue: () => void;
  /** Under the button. */
  children?: ReactNode;
}

/** A page for nothing but the PIN. */
export function PinVerificationView({ pin, onChanged, onContinue, children }: PinVerificationViewProps) {
  const goOn = () => {
    // Four digits, for example, lead to the dialog and leave the PIN as typed. Nothing waits for
    // the dialog's answer, as nothing follows from it.
    if (pin.length === 6) onContinue();
    else void CustomAlertPopUp.errorAlert("Pin must be 6 digits");
  };
  return (
    <Page
      appBar={<NewAppbar title="PIN Verification" />}
      bottom={
        <div className="p-4">
          <Button onTap={goOn}>Continue</Button>
          {children}
        </div>
      }
    >
      <div className="flex flex-col items-center px-4 pt-6 text-center">
        <PinPicture size={128} />
        <h2 className="mt-10 mb-9 text-xl font-medium">Enter your 6 digit pin</h2>
        <CustomPinView className="rounded-xl border border-line p-3 focus-within:border-primary" pin={pin} onChanged={onChanged} />
      </div>
    </Page>
  );
}
