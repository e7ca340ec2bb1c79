/*
 * Asks for the six-digit code that confirms the card application and sends it to the bank. The
 * page draws the state in OtpTimerProvider: typing goes to setOtp, the button to verifyOtp, and
 * the countdown offers resendOtp when its time is up. A confirmed code leads to the receipt, a
 * refused or unanswered one to an alert on the same page. The card object supplies the OTP
 * reference and the application status, which is read again when the bank's answer is lost.
 */
import { observer } from "mobx-react-lite";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { clock } from "toolkit/clock.ts";
import { Button } from "toolkit/ui/button.tsx";
import { minutesAndSeconds, useSecondsUntil } from "toolkit/ui/countdown.ts";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { StepPage } from "../../money/step_page.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { Card } from "../../global_widget/card.tsx";
import { CodeField } from "../../global_widget/code_field.tsx";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { ZelvoPayCardTransactionCompleteScreen } from "./transaction_complete_screen.tsx";
import { BankIcon, ClockIcon, FlipIcon } from "./components/icons.tsx";
import { Note } from "./components/section.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

/** From 02:00 to 00:00, and that one is seen for a second, too. */
const resendAfterMs = 121_000;

class OtpTimerProvider {
  otp = "";
  /** The last complete code. */
  enteredOtp = "";
  /**
   * Set by the first attempt to verify, so that nobody sees a fault while still typing the first
   * code.
   */
  private isChecked = false;
  endsAt = clock.nowMs() + resendAfterMs;
  /** Until the bank has said something about the latest code. */
  isRunning = true;
  private readonly context: ViewContext;
  private readonly card: ZelvoPayCardProvider;

  constructor(context: ViewContext, card: ZelvoPayCardProvider) {
    this.context = context;
    this.card = card;
    // The page hands setOtp and resendOtp on without their object, so both depend on being bound
    // to this instance.
    observeState(this);
  }

  /** What is wrong with the code, once it was to be verified. */
  get fault(): string | undefined {
    // After a first attempt "" gives "Please enter OTP", "123" gives "OTP must be 6 digits", and
    // "123456" gives no fault.
    if (!this.isChecked || this.otp.length === 6) return undefined;
    return this.otp ? "OTP must be 6 digits" : "Please enter OTP";
  }

  setOtp(otp: string): void {
    this.otp = otp;
    if (otp.length === 6) this.enteredOtp = otp;
  }

  async resendOtp(): Promise<void> {
    // generateOtp answers with the text of a problem, or with nothing when a new code is on its
    // way.
    const problem = await this.context.whileLoading("Resending OTP...", () =>
      this.card.generateOtp("Failed to resend OTP. Please try again."),
    );
    // A failed resend leaves endsAt alone, so the button stays there for another try.
    if (problem) return void CustomAlertPopUp.errorAlert(problem);
    // The new end is also the key of Countdown, so a fresh countdown is mounted instead of the
    // finished one.
    this.endsAt = clock.nowMs() + resendAfterMs;
    this.isRunning = true;
    void CustomAlertPopUp.successAlert("OTP sent successfully!");
  }

  async verifyOtp(): Promise<void> {
    this.isChecked = true;
    if (!this.enteredOtp) return void CustomAlertPopUp.errorAlert("Please enter the OTP");
    const isVerified = await this.context.whileLoading("Loading...", () => this.askBank());
    // Undefined is not a refusal. It is handled before isRunning is cleared, because the bank
    // hasn't said anything about the code yet.
    if (isVerified === undefined) return void CustomAlertPopUp.errorAlert("An unexpected error occurred. Please try again.");
    this.isRunning = false;
    if (isVerified) void this.context.push(<ZelvoPayCardTransactionCompleteScreen card={this.card} />, { name: "walletReceipt" });
    else void CustomAlertPopUp.errorAlert("Something went wrong");
  }

  /** Nothing when nobody knows: the bank may have taken the code though its answer was lost. */
  private async askBank(): Promise<boolean | undefined> {
    const reply = await ZelvoPayCardRepository.verifyOtp(this.enteredOtp, this.card.otpReference);
    // An answer without issuccess set to true counts as a refusal, even if the request itself went
    // through.
    if (reply.ok) return reply.data.issuccess === true;
    // Without an answer the status tells whether the code arrived. It has to be awaited, as the
    // lines below read what it leaves in the card.
    await this.card.setApplicationStatus();
    const { applicationStatus } = this.card;
    // With "bankReceivedDocuments" the application has moved past the code, so the result is true.
    // With "otpGenerated", or no status at all, the outcome stays unknown.
    return applicationStatus !== undefined && applicationStatus !== "otpGenerated" ? true : undefined;
  }
}

/** The bank's own check that the customer wants the card. Below it lie payments that must not be reached again. */
export const ZelvoPayCardOtpVerificationScreen = observer(function ZelvoPayCardOtpVerificationScreen({ card }: { card: ZelvoPayCardProvider }) {
  const state = useViewState((context) => new OtpTimerProvider(context, card));
  // Going back leads to the card's home instead of the page below, where a payment could be
  // started anew.
  useInsteadOfBack(card.returnToCardHome);
  return (
    <StepPage title="OTP verification" button="Verify OTP" isReady onContinue={() => void state.verifyOtp()}>
      <Card>
        <div className="flex items-center gap-3">
          <span className="flex size-11 shrink-0 items-center justify-center rounded-full bg-success/10 text-success">
            <BankIcon />
          </span>
          <div className="min-w-0">
            <p className="truncate font-semibold">Mutual trust bank PLC</p>
            <p className="text-xs text-ink-muted">Official banking partner for zelvo Pay card</p>
          </div>
        </div>
      </Card>
      <Card className="text-center">
        <h2 className="mt-2 font-semibold">OTP code for bank verifications</h2>
        <p className="mt-1 text-sm text-ink-muted">MTB bank will send you an OTP code for final verifications</p>
        <p className="mt-2 mb-4 font-medium">{find(ZPayGlobalController).sourceWallet}</p>
        <CodeField label="OTP code" code={state.otp} onChanged={state.setOtp} error={state.fault} isOneTime />
        <Countdown key={state.endsAt} endsAt={state.endsAt} isRunning={state.isRunning} onResend={state.resendOtp} />
      </Card>
      <Note icon={<InfoIcon size={18} />}>
        This OTP is sent directly from MTB Bank to ensure the security of your card application.
      </Note>
    </StepPage>
  );
});

function Countdown({ endsAt, isRunning, onResend }: { endsAt: number; isRunning: boolean; onResend: () => Promise<void> }) {
  // One second more is counted than is shown: 121 left reads 02:00, 1 left reads 00:00, and 0
  // brings the button.
  const left = useSecondsUntil(endsAt, isRunning);
  if (!left) {
    return (
      <Button kind="plain" size="small" className="mx-auto" icon={<FlipIcon size={16} />} once onTap={() => void onResend()}>
        Resend OTP
      </Button>
    );
  }
  return (
    <p className="flex h-8 items-center justify-center gap-1.5 text-sm text-ink-muted">
      <ClockIcon size={16} />
      Resend code in <span className="font-medium text-ink tabular-nums">{minutesAndSeconds(left - 1)}</span>
    </p>
  );
}
