/*
 * Draws a fixed notice about how often statements may be requested; the numbers are plain text
 * that nothing in it counts or enforces.
 */
import { InfoIcon } from "../../global_widget/icons.tsx";

/** How often a statement can be asked for. */
export function StatementLimits() {
  return (
    <p className="flex gap-2 rounded-xl bg-info/10 p-3 text-xs/[1.6] text-ink-soft">
      <span className="shrink-0 text-info">
        <InfoIcon size={18} />
      </span>
      You can request a statement up to 3 times per day and 10 times per month. Preparing the statement may take up to 24 hours.
    </p>
  );
}
