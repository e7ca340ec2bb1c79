/*
 * Takes the code for one mobile number and hands it to OtpPresenter for validation. OtpViewState
 * holds what the screen draws and passes itself to the presenter as the view to report back to. A
 * typed code waits for the button or the form's submit event, while a code out of an SMS is
 * validated as soon as it is received. Two values steer the rest: isButtonEnabled, which follows
 * the length of the code, and resendAt, which decides whether the countdown or the resend link is
 * shown.
 */
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { clock } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { watchSmsCodes } from "toolkit/sms_code.ts";
import { digitsOf } from "toolkit/typed.ts";
import { minutesAndSeconds, useSecondsUntil } from "toolkit/ui/countdown.ts";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { ContinueButton } from "../continue_button.tsx";
import type { PhoneStepInputs } from "../phone/phone_presenter.tsx";
import { OtpBlockSheet } from "./otp_block_sheet.tsx";
import type { OtpInterface } from "./otp_interface.ts";
import { OtpPresenter } from "./otp_presenter.tsx";

interface OtpViewProps extends PhoneStepInputs {
  apiToken: string;
  /** "+88" and eleven digits. */
  mobile: string;
  /** Seconds until another code may be asked for. */
  retryAfter: number;
}

/**
 * Shared by the button's rule, the number of boxes, the field's maxLength and the moment the field
 * loses focus, so these stay in step.
 */
const codeLength = 4;

class OtpViewState implements OtpInterface, ViewState {
  code = "";
  isLoading = false;
  isButtonEnabled = false;
  /** When another code may be asked for. */
  resendAt: number;
  private readonly context: ViewContext;
  private readonly props: OtpViewProps;
  private readonly presenter: OtpPresenter;

  constructor(context: ViewContext, props: OtpViewProps) {
    this.context = context;
    this.props = props;
    this.presenter = new OtpPresenter(this, props);
    // A moment rather than a remaining count: a retryAfter of 60 gives now plus 60,000 ms, and 0
    // gives a moment that is already reached.
    this.resendAt = clock.nowMs() + props.retryAfter * 1000;
    observeState(this);
  }

  initState(): void {
    // receive uses this but is passed as a bare method, so it has to be bound to the state before
    // this call.
    this.context.whenGone(watchSmsCodes(this.receive));
    EventsTracker.setLogForPhoneNumberPageLanding({ medium: "_PhoneViewState", source: "_OtpViewState" });
    EventsTracker.setLogForOTPScreenLanding({ source: "_OtpViewState" });
  }

  type(text: string): void {
    this.code = text;
    this.updateButtonState(true);
  }

  submit(): void {
    // The form's submit event also ends up here and knows nothing of the button, so a short code
    // has to be stopped in this method.
    if (!this.isButtonEnabled) return;
    void this.validate();
    EventsTracker.setLogForChangePhoneNumber({ is_any_error: false });
  }

  resend(): void {
    void this.presenter.resendOtp(this.props.apiToken, this.props.mobile);
  }

  changeNumber(): void {
    this.context.close();
    EventsTracker.setLogForChangePhoneNumber({ is_any_error: true });
  }

  private receive(code: string): void {
    this.code = code;
    this.updateButtonState(true);
    void this.validate();
  }

  private validate(): Promise<void> {
    return this.presenter.validateOtp(this.props.apiToken, this.props.mobile, this.code, this.context);
  }

  onShowLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onStart(): void {
    this.updateButtonState(false);
  }

  updateButtonState(isEnabled: boolean): void {
    // Both conditions must hold: "123" with true stays disabled, "1234" with true is enabled, and
    // onStart's false disables the button whatever the code is. Set code before calling this,
    // because the length is read here and isn't watched.
    this.isButtonEnabled = this.code.length >= codeLength && isEnabled;
  }

  wrongOtp(message: string): void {
    // The code stays in the field, so the customer can correct a digit or submit it again.
    this.updateButtonState(true);
    toast.show(message);
  }

  async onOtpBlock(): Promise<void> {
    this.updateButtonState(true);
    // A customer who has already left gets neither the sheet nor a second close of the screen.
    if (!this.context.mounted) return;
    // What was said of the code before would lie over the sheet.
    toast.dismiss();
    await this.context.navigator.show("sheet", <OtpBlockSheet />);
    this.context.close();
  }

  onCodeUsed(): void {
    // Has to come before canRetryAfter, which asks for an enabled button: with an empty code the
    // length check keeps it disabled. The 0 seconds end any countdown.
    this.code = "";
    this.canRetryAfter(0);
  }

  canRetryAfter(seconds: number): void {
    this.updateButtonState(true);
    // A changed resendAt is also a new key for Resend, which therefore mounts afresh and counts
    // towards the new moment.
    this.resendAt = clock.nowMs() + seconds * 1000;
  }
}

/** Takes the code that was sent to the phone, typed or out of the SMS. */
export const OtpView = observer(function OtpView(props: OtpViewProps) {
  const state = useViewState((context) => new OtpViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("", { elevation: 0 })}
      className="px-4"
      bottom={<ContinueButton isEnabled={state.isButtonEnabled} onTap={state.submit} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <h1 className="mt-2 text-2xl/[1.35] font-bold">Mobile Number Verification</h1>
      <p className="mt-2 text-sm/[1.6] text-ink-soft">
        Enter OTP code sent to <span className="font-semibold whitespace-nowrap text-ink">{props.mobile}</span>
      </p>
      <CodeField code={state.code} onChange={state.type} onSubmit={state.submit} />
      <p className="mt-8 text-center text-sm text-ink-soft">
        <Resend key={state.resendAt} at={state.resendAt} onTap={state.resend} />
      </p>
      <p className="mt-5 text-center text-sm">
        <TextLink className="font-semibold" onTap={state.changeNumber}>
          Change Mobile Number
        </TextLink>
      </p>
    </Page>
  );
});

function Resend({ at, onTap }: { at: number; onTap: () => void }) {
  const left = useSecondsUntil(at);
  // Zero seconds left is falsy, so the link takes the countdown's place once the moment is
  // reached.
  if (left) {
    return (
      <>
        Resend code in <span className="font-semibold text-ink tabular-nums">{minutesAndSeconds(left)}</span>
      </>
    );
  }
  return (
    <>
      Didn’t receive code?{" "}
      <TextLink className="font-semibold" onTap={onTap}>
        Resend code
      </TextLink>
    </>
  );
}

interface CodeFieldProps {
  code: string;
  onChange: (text: string) => void;
  onSubmit: () => void;
}

/** Four boxes drawn over one real field, which the keyboard, the clipboard and autofill know how to fill. */
function CodeField({ code, onChange, onSubmit }: CodeFieldProps) {
  // Needed to take the focus away after the last digit. The boxes only mirror code: with "12" the
  // first two show digits, the third is highlighted while the field has focus, and the rest show
  // "-".
  const field = useRef<HTMLInputElement>(null);
  return (
    <form
      className="group relative mt-8 flex justify-center gap-3.5"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault();
        onSubmit();
      }}
    >
      {Array.from({ length: codeLength }, (_, at) => (
        <span
          key={at}
          aria-hidden="true"
          className={`flex size-14 items-center justify-center rounded-2xl border text-2xl font-semibold ${
            code[at] ? "border-ink-faint text-ink" : "border-line-strong text-ink-faint"
          } ${at === code.length ? "group-focus-within:border-2 group-focus-within:border-primary" : ""}`}
        >
          {code[at] ?? "-"}
        </span>
      ))}
      <TypedInput
        ref={field}
        aria-label="OTP code"
        value={code}
        reads={digitsOf}
        maxLength={codeLength}
        inputMode="numeric"
        autoComplete="one-time-code"
        autoFocus
        className="absolute inset-0 w-full cursor-pointer opacity-0"
        onChanged={(text) => {
          onChange(text);
          // Runs after onChange, so the state already holds the full code when the focus goes.
          if (text.length === codeLength) field.current?.blur();
        }}
      />
    </form>
  );
}
