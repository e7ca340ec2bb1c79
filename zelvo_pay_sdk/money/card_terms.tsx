/*
 * Shows a note on saving the card and a button that opens the terms and conditions. The address is
 * the flavour's base address with the path put straight behind it, so the configured one has to
 * end in a slash.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { launch } from "toolkit/launcher.ts";
import { InfoIcon } from "../global_widget/icons.tsx";

/** Under a form for a card: what becomes of it, and what the customer agrees to. */
export function CardTerms() {
  // The two paragraphs have no element around them, so the spacing between them is up to the
  // parent.
  return (
    <>
      <p className="flex items-center gap-2 rounded-xl bg-info/10 p-3 text-sm text-ink-soft">
        <InfoIcon size={20} />
        <span className="flex-1">You can save your card after your payment is successfully processed.</span>
      </p>
      <p className="text-center text-xs text-ink-soft">
        By continue, you agree to the{" "}
        <button
          type="button"
          className="reach relative font-bold text-info underline"
          onClick={() => void launch(`${FlavourConfig.text("zelvo_pay_web_url")}terms-conditions/`)}
        >
          Terms & conditions
        </button>
      </p>
    </>
  );
}
