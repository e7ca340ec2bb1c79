import type { LoginPresenter } from "./welcome/login_presenter.tsx";

/** What signing in agrees to. */
export function TermsLine({ presenter, className = "" }: { presenter: LoginPresenter | undefined; className?: string }) {
  const link = "font-medium text-primary underline-offset-2 active:underline";
  return (
    <p className={`text-center text-xs/[1.7] text-ink-muted ${className}`}>
      By logging in or registering, you agree to our
      <br />
      <button type="button" className={link} onClick={() => void presenter?.goToTerms()}>
        Terms of Services
      </button>{" "}
      and{" "}
      <button type="button" className={link} onClick={() => void presenter?.goToPolicy()}>
        Privacy Policy
      </button>
    </p>
  );
}
