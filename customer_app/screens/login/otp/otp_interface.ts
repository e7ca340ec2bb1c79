export interface OtpInterface {
  onShowLoader(isLoading: boolean): void;
  /** A request begins. */
  onStart(): void;
  /** With fewer than four digits the button stays off. */
  updateButtonState(isEnabled: boolean): void;
  wrongOtp(message: string): void;
  onOtpBlock(): void;
  /** The code was right, but nobody is signed in: it doesn't count a second time. */
  onCodeUsed(): void;
  canRetryAfter(seconds: number): void;
}
