/**
 * Carries the outcome of `ReferralPresenter.getCode` back to the view.
 */
export interface ReferralInterface {
  onReferralSuccess(code: string): void;
  onReferralError(): void;
  onGuestLogin(): void;
}
