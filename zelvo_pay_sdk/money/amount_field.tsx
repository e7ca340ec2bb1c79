/*
 * Draws an amount as one large input behind a ৳ sign, with a line of text below it and, if there
 * are any, chips with sums to tap. It keeps no state: the text comes in by `amount`, and a key or
 * a tap goes out through a callback, so the caller must hand the new amount back for it to show.
 * Whether an amount is right is decided by the caller too.
 */
import type { ReactNode } from "react";
import { sumOf } from "toolkit/typed.ts";
import { Chip } from "toolkit/ui/chip.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { Card } from "../global_widget/card.tsx";

interface AmountFieldProps {
  /**
   * An empty text makes the ৳ sign as faint as the placeholder. A chip is marked when its text
   * equals this one exactly.
   */
  amount: string;
  onChanged: (amount: string) => void;
  /** The rule, or how the amount breaks it. */
  hint: string;
  /**
   * Only colours the hint; the caller has to change its words.
   */
  isWrong?: boolean;
  /** Amounts to choose with one tap. */
  suggestions?: string[];
  /** Takes a suggestion in the place of `onChanged`. */
  onSuggested?: (amount: string) => void;
  /**
   * Also keeps the field from taking the focus when it appears.
   */
  readOnly?: boolean;
  /** Under the field. */
  children?: ReactNode;
}

/** How much money: large, with the rule below it. */
export function AmountField(props: AmountFieldProps) {
  // Without an `onSuggested` of its own, a tapped sum goes the way of a typed one.
  const { amount, onChanged, hint, isWrong = false, suggestions = [], onSuggested = onChanged, readOnly, children } = props;
  return (
    <Card title="Amount">
      <label className="flex items-center justify-center gap-1 text-[40px]/[56px] font-bold">
        <span className={amount ? "" : "text-ink-faint"}>৳</span>
        <TypedInput
          inputMode="numeric"
          autoComplete="off"
          aria-label="Amount"
          autoFocus={!readOnly}
          readOnly={readOnly}
          className="max-w-[75%] bg-transparent tabular-nums outline-none placeholder:text-ink-faint"
          isSnug
          placeholder="0"
          value={amount}
          reads={sumOf}
          onChanged={onChanged}
        />
      </label>
      <p className={`mt-1 text-center text-sm text-balance ${isWrong ? "text-danger" : "text-ink-muted"}`} aria-live="polite">
        {hint}
      </p>
      {suggestions.length > 0 && (
        <div className="mt-4 flex flex-wrap gap-2">
          {suggestions.map((suggested) => (
            <Chip
              key={suggested}
              aria-pressed={suggested === amount}
              isSelected={suggested === amount}
              className="flex-1 px-1!"
              onTap={() => onSuggested(suggested)}
            >
              ৳{suggested}
            </Chip>
          ))}
        </div>
      )}
      {children}
    </Card>
  );
}
