import { digitsOf } from "../utils/number_formatter_util.ts";

interface SixDigitsProps {
  label: string;
  digits: string;
  onChanged: (digits: string) => void;
  autoFocus?: boolean;
  /** Codes that come by SMS can be filled in by the phone. */
  isOneTime?: boolean;
  isWrong?: boolean;
}

/** Takes the digits of a PIN or a code, unseen, over cells that show them. The sixth puts the keyboard away. */
export function SixDigits({ label, digits, onChanged, autoFocus = true, isOneTime, isWrong }: SixDigitsProps) {
  return (
    <input
      // A password field would offer to remember the PIN.
      type="text"
      inputMode="numeric"
      autoComplete={isOneTime ? "one-time-code" : "off"}
      aria-label={label}
      aria-invalid={isWrong}
      // oxlint-disable-next-line jsx-a11y/no-autofocus -- typing them is what the screen is for
      autoFocus={autoFocus}
      className="absolute inset-0 w-full cursor-text bg-transparent text-transparent caret-transparent outline-none selection:bg-transparent"
      value={digits}
      onChange={({ target }) => {
        const typed = digitsOf(target.value, 6);
        onChanged(typed);
        if (typed.length === 6) target.blur();
      }}
    />
  );
}
