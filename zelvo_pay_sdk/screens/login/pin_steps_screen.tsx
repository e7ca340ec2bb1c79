import { observable } from "mobx";
import { observer } from "mobx-react-lite";
import { isUnsent, mayBeDone, whyNot } from "toolkit/answer.ts";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import type { CodeResponse } from "../../global_model/login.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { CodeField } from "../../global_widget/code_field.tsx";
import { EyeIcon, EyeOffIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";

export type PinChangeStep = "currentPIN" | "newPIN" | "confirmPIN";
type Pins = Record<PinChangeStep, string>;

interface PinStepsProps {
  title: string;
  steps: PinChangeStep[];
  /** Gives what went wrong. */
  submit: (pins: Pins) => Promise<Problem | undefined>;
  /** For a forgotten PIN. */
  isReset?: boolean;
}

interface Problem {
  message: string;
  /** The same PINs may go out once more. */
  isUnsent?: boolean;
}

/** What is wrong with the answer to a new PIN. `refusal` is said where the service gives no reason. */
export function problemIn(reply: ZPayApiResult<unknown>, answer: CodeResponse = {}, refusal = "Something went wrong"): Problem | undefined {
  // Whoever goes on trying the old PIN would lock the wallet.
  if (mayBeDone(reply)) return { message: "Something went wrong. Your PIN may have been changed all the same: try the new one first." };
  if (answer.ResponseCode === 100) return undefined;
  return { message: whyNot(reply, answer.ResponseDescription ?? refusal), isUnsent: isUnsent(reply) };
}

const headings: Record<PinChangeStep, [string, string]> = {
  currentPIN: ["Enter your current 6 digit PIN", "This is to verify that it is really you"],
  newPIN: ["Create new PIN", "Choose a unique PIN and don't share it with anyone"],
  confirmPIN: ["Confirm new PIN", "Choose a unique PIN and don't share it with anyone"],
};

const nothing: Pins = { currentPIN: "", newPIN: "", confirmPIN: "" };

class PinStepsState {
  readonly pins: Pins = observable({ ...nothing });
  at = 0;
  isHidden = true;
  error: string | undefined = undefined;
  private readonly props: PinStepsProps;

  constructor(context: ViewContext, props: PinStepsProps) {
    this.props = props;
    observeState(this);
    context.guardBack(() => this.goBack());
  }

  get step(): PinChangeStep {
    return this.props.steps[this.at]!;
  }

  setPin(pin: string): void {
    this.pins[this.step] = pin;
    this.error = undefined;
  }

  toggle(): void {
    this.isHidden = !this.isHidden;
  }

  async next(): Promise<void> {
    const { newPIN, confirmPIN } = this.pins;
    if (this.props.isReset && !this.pins[this.step]) this.error = "PIN can not be empty";
    else if (this.pins[this.step].length !== 6) this.error = "PIN not validate";
    else if (this.step === "confirmPIN" && newPIN !== confirmPIN) this.error = "This PIN doesn’t match. Please retry.";
    if (this.error) return;
    if (this.step !== "confirmPIN") return this.goTo(this.at + 1);
    const problem = await this.props.submit({ ...this.pins });
    if (!problem) return;
    // A refused PIN isn't sent again by another tap.
    if (!problem.isUnsent) {
      this.goTo(0);
      Object.assign(this.pins, nothing);
    }
    void CustomAlertPopUp.errorAlert(problem.message);
  }

  private goBack(): boolean {
    if (this.at === 0) return false;
    this.goTo(this.at - 1);
    return true;
  }

  /** What comes after a step is typed anew. */
  private goTo(at: number): void {
    for (const step of this.props.steps.slice(Math.max(at, this.at + 1))) this.pins[step] = "";
    this.at = at;
    this.isHidden = true;
    this.error = undefined;
  }
}

/** Takes the customer through the PINs that a change needs, one at a time. */
export const PinStepsScreen = observer(function PinStepsScreen(props: PinStepsProps) {
  const state = useViewState((context) => new PinStepsState(context, props));
  const [heading, note] = headings[state.step];
  return (
    <Page
      appBar={<NewAppbar title={props.title} />}
      className="px-5"
      bottom={
        <div className="px-5 py-4">
          <Steps count={props.steps.length} at={state.at} />
          <Button onTap={() => void state.next()}>
            {state.step === "confirmPIN" ? "Confirm" : "Continue"}
          </Button>
        </div>
      }
    >
      <h2 className="mt-4 text-xl font-semibold">{heading}</h2>
      <p className="mt-1 mb-6 text-sm text-ink-muted">{note}</p>
      <div className="flex items-start gap-2">
        <div className="flex-1">
          <CodeField
            key={state.step}
            label={heading}
            code={state.pins[state.step]}
            onChanged={state.setPin}
            mask={state.isHidden ? "*" : undefined}
            error={state.error}
          />
        </div>
        <IconButton label={state.isHidden ? "Show PIN" : "Hide PIN"} onTap={state.toggle}>
          {state.isHidden ? <EyeOffIcon /> : <EyeIcon />}
        </IconButton>
      </div>
      {state.step === "newPIN" && <PinTipsWidget />}
    </Page>
  );
});

function Steps({ count, at }: { count: number; at: number }) {
  return (
    <div role="img" className="mb-4 flex justify-center gap-2" aria-label={`Step ${at + 1} of ${count}`}>
      {Array.from({ length: count }, (_, step) => (
        <span key={step} className={`size-2.5 rounded-full border ${step <= at ? "border-primary bg-primary" : "border-line-strong"}`} />
      ))}
    </div>
  );
}

const tips = [
  "Avoid repeated and sequential digit, e.g., 123456",
  "Don't use date of birth, phone number, name, etc.",
  "Create a unique pin that you haven't used before",
];

function PinTipsWidget() {
  return (
    <section className="mt-4 rounded-2xl bg-surface-strong p-4 text-sm text-ink-soft">
      <h3 className="font-semibold text-ink">Tips for secure PIN</h3>
      <ol className="mt-3 space-y-3">
        {tips.map((tip, at) => (
          <li key={tip} className="flex gap-2.5">
            <span className="flex size-5 shrink-0 items-center justify-center rounded-full border border-ink-faint text-xs">{at + 1}</span>
            {tip}
          </li>
        ))}
      </ol>
    </section>
  );
}
