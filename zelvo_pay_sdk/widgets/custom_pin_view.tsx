import type { ChangeEvent } from "react";

interface PinCellsProps {
  pin: string;
  /** Stands in the empty cells. */
  empty?: string;
  className?: string;
}

/** Six places, a dot in each that is filled. */
export function PinCells({ pin, empty = "-", className = "" }: PinCellsProps) {
  return (
    <div className={`flex justify-center gap-1 text-center text-[22px] ${className}`} aria-hidden="true">
      {Array.from({ length: 6 }, (_, at) => (
        <span key={at} className="w-8">
          {at < pin.length ? "●" : <span className="text-ink-faint">{empty}</span>}
        </span>
      ))}
    </div>
  );
}

interface CustomPinViewProps {
  pin: string;
  onChanged: (pin: string) => void;
  autoFocus?: boolean;
  label?: string;
  className?: string;
}

/** The PIN's six cells over one field of digits. The sixth digit puts the keyboard away. */
export function CustomPinView({ pin, onChanged, autoFocus = true, label = "PIN", className = "" }: CustomPinViewProps) {
  const change = ({ target }: ChangeEvent<HTMLInputElement>) => {
    const digits = target.value.replaceAll(/\D/g, "").slice(0, 6);
    onChanged(digits);
    if (digits.length === 6) target.blur();
  };
  return (
    <div className={`relative rounded-xl focus-within:outline-2 focus-within:outline-primary/40 ${className}`}>
      <PinCells pin={pin} />
      <input
        // A password field would offer to remember the PIN.
        type="text"
        inputMode="numeric"
        autoComplete="off"
        aria-label={label}
        // oxlint-disable-next-line jsx-a11y/no-autofocus -- typing the PIN is what the screen is for
        autoFocus={autoFocus}
        className="absolute inset-0 w-full cursor-text bg-transparent text-transparent caret-transparent outline-none"
        value={pin}
        onChange={change}
      />
    </div>
  );
}
