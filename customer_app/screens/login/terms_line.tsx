/*
 * Shows the agreement text with two links, whose taps go to the presenter's goToTerms and
 * goToPolicy, which check the network first. Without a presenter the text still shows and a tap
 * does nothing.
 */
import { TextLink } from "toolkit/ui/text_link.tsx";
import type { LoginPresenter } from "./welcome/login_presenter.tsx";

/** What signing in agrees to. */
export function TermsLine({ presenter, className = "" }: { presenter: LoginPresenter | undefined; className?: string }) {
  return (
    <p className={`text-center text-balance text-xs/[1.7] text-ink-muted ${className}`}>
      By logging in or registering, you agree to our
      <br />
      <TextLink onTap={() => void presenter?.goToTerms()}>
        Terms of Services
      </TextLink>{" "}
      and{" "}
      <TextLink onTap={() => void presenter?.goToPolicy()}>
        Privacy Policy
      </TextLink>
    </p>
  );
}
