/*
 * Writes a sentence that names the button and links three policies, each of which opens with
 * `launch`. The page name is added straight to the configured `zelvo_pay_web_url`, so that setting
 * has to end with its own slash.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { launch } from "toolkit/launcher.ts";

const policies = [
  ["Terms & Conditions", "terms-conditions"],
  ["Privacy Policy", "privacy-policy-2"],
  ["Refund Policy & Chargeback Policy", "refund-policy"],
] as const;

/** What the customer agrees to with the button of this name. */
export function DisclaimerTextWidget({ button }: { button: string }) {
  return (
    <p className="text-xs/[1.7] text-ink-soft">
      By clicking "{button}" i agree to the{" "}
      {policies.map(([name, page], at) => (
        <span key={page}>
          {at > 0 && ", "}
          <button type="button" className="reach relative font-bold text-info underline" onClick={() => void launch(FlavourConfig.text("zelvo_pay_web_url") + page)}>
            {name}
          </button>
        </span>
      ))}
    </p>
  );
}
