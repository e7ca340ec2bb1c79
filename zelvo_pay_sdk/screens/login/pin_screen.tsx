import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import { PinVerificationView } from "../../global_widget/pin_verification_view.tsx";
import { resetPin } from "./forgot_pin.tsx";

interface PinScreenProps {
  /** True when the PIN has done what it was asked for: the screen closes and gives it. */
  submit: (pin: string) => Promise<boolean>;
}

class PinState {
  pin = "";
  private readonly context: ViewContext;
  private readonly send: PinScreenProps["submit"];

  constructor(context: ViewContext, { submit }: PinScreenProps) {
    this.context = context;
    this.send = submit;
    observeState(this);
  }

  setPin(pin: string): void {
    this.pin = pin;
  }

  async submit(): Promise<void> {
    const { pin } = this;
    const isDone = await this.send(pin);
    this.pin = "";
    if (isDone) this.context.close(pin);
  }

  reset(): void {
    this.pin = "";
    void resetPin(this.context);
  }
}

/** Asks for the wallet's PIN. */
export const PinScreenZelvoPay = observer(function PinScreenZelvoPay(props: PinScreenProps) {
  const state = useViewState((context) => new PinState(context, props));
  return (
    <PinVerificationView pin={state.pin} onChanged={state.setPin} onContinue={() => void state.submit()}>
      <div className="mt-3 flex items-center justify-center text-sm text-ink-muted">
        Forgot your PIN?
        <Button kind="plain" size="small" once onTap={state.reset}>
          Reset PIN
        </Button>
      </div>
    </PinVerificationView>
  );
});
