import type { ReactNode } from "react";
import { CopyButton } from "toolkit/ui/copy_button.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";

export interface Figure {
  label: string;
  value: ReactNode;
  /** Put on the clipboard by the sign behind the value. */
  copies?: string;
  /** What is said then. */
  copied?: string;
}

/** Two or three sums side by side: amount, charge, total. Long ones get smaller letters, and a line more when that isn't enough. */
export function Figures({ figures }: { figures: Figure[] }) {
  const letters = figures.reduce((sum, { value }) => sum + (typeof value === "string" ? value.length : 10), figures.length);
  return (
    <dl className="@container flex flex-wrap items-end justify-between gap-x-2 gap-y-3 text-center">
      {figures.map(({ label, value }) => (
        <div key={label} className="flex-1 first:text-left last:text-right">
          <dt className="text-xs text-ink-muted">{label}</dt>
          <dd className="mt-1 font-semibold whitespace-nowrap" style={{ fontSize: `clamp(12px, ${160 / letters}cqw, 1em)` }}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  );
}

/** A line for each: what it is at one end, its value at the other, or below when both don't fit. */
export function Rows({ rows }: { rows: Figure[] }) {
  return (
    <dl className="space-y-3 text-sm">
      {rows.map(({ label, value, copies, copied = "Copied to your clipboard !" }) => (
        <div key={label} className="flex flex-wrap items-start gap-x-4 gap-y-0.5">
          <dt className="text-ink-muted">{label}</dt>
          <dd className="ml-auto flex max-w-full min-w-0 items-start gap-1 text-right font-medium">
            <span className="min-w-0 break-words">{value}</span>
            {copies && (
              <CopyButton
                label={label}
                text={copies}
                onCopied={() => ZPayToastHelper.showMessage(copied)}
              />
            )}
          </dd>
        </div>
      ))}
    </dl>
  );
}
