import { observer } from "mobx-react-lite";
import type { ReactElement } from "react";
import type { Failed } from "toolkit/answer.ts";
import { clock } from "toolkit/clock.ts";
import { Button } from "toolkit/ui/button.tsx";
import { minutesAndSeconds, useSecondsUntil } from "toolkit/ui/countdown.ts";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { CodeField } from "../../global_widget/code_field.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";

/** What is wrong with a code. */
export interface CodeFault {
  message: string;
  /** Without an answer the code may be used up, and a new one is offered at once. */
  kind?: Failed["kind"];
}

interface OTPScreenProps {
  /** Whom the code went to. */
  number: string;
  check: (otp: string) => Promise<CodeFault | undefined>;
  /** The screen that takes this one's place after a good code. Without one it closes. */
  next: () => Promise<ReactElement | undefined>;
  /** True when a new code is on its way. */
  resend: () => Promise<boolean>;
}

const otpDurationMs = 180_000;

class OtpState {
  otp = "";
  error: string | undefined = undefined;
  endsAt = clock.nowMs() + otpDurationMs;
  private readonly context: ViewContext;
  private readonly props: OTPScreenProps;

  constructor(context: ViewContext, props: OTPScreenProps) {
    this.context = context;
    this.props = props;
    observeState(this);
  }

  setOtp(otp: string): void {
    this.otp = otp;
    this.error = undefined;
  }

  async submit(): Promise<void> {
    if (this.otp.length < 6) return void (this.error = "OTP must be 6 digit");
    const fault = await this.props.check(this.otp);
    if (!this.context.mounted) return;
    if (fault?.kind === "unanswered") this.endsAt = clock.nowMs();
    if (fault) return void CustomAlertPopUp.errorAlert(fault.message);
    const next = await this.props.next();
    const { navigator, entry } = this.context;
    if (next) navigator.replace(entry, next, { handOn: true });
    else this.context.close();
  }

  async resend(): Promise<void> {
    if (await this.props.resend()) this.endsAt = clock.nowMs() + otpDurationMs;
  }
}

export const OTPScreenZelvoPay = observer(function OTPScreenZelvoPay(props: OTPScreenProps) {
  const state = useViewState((context) => new OtpState(context, props));
  return (
    <Page
      appBar={<NewAppbar title="OTP Verification" />}
      className="px-5"
      bottom={
        <div className="px-5 py-4">
          <Button onTap={() => void state.submit()}>
            Continue
          </Button>
        </div>
      }
    >
      <h2 className="mt-4 text-2xl font-semibold">OTP Verification</h2>
      <p className="mt-2 mb-8 text-ink-muted">
        Enter OTP code sent to <span className="font-medium whitespace-nowrap text-ink">{masked(props.number)}</span>
      </p>
      <CodeField label="OTP code" code={state.otp} onChanged={state.setOtp} error={state.error} isOneTime />
      <Countdown key={state.endsAt} endsAt={state.endsAt} onResend={state.resend} />
    </Page>
  );
});

/** "8801712345678" is "880171****678". */
export function masked(number: string): string {
  return number.length < 11 ? number : `${number.slice(0, 6)}****${number.slice(-3)}`;
}

function Countdown({ endsAt, onResend }: { endsAt: number; onResend: () => Promise<void> }) {
  const left = useSecondsUntil(endsAt);
  if (!left) {
    return (
      <div className="mt-2 flex items-center justify-center text-sm text-ink-muted">
        Didn’t receive code?
        <Button kind="plain" size="small" once onTap={() => void onResend()}>
          Resend code
        </Button>
      </div>
    );
  }
  return (
    <p className="mt-2 text-center text-sm/8 text-ink-muted">
      Resend code in <span className="font-medium text-success tabular-nums">{minutesAndSeconds(left)}</span>
    </p>
  );
}
