import { digitsOf } from "../utils/number_formatter_util.ts";

interface SixDigitsProps {
  label: string;
  digits: string;
  onChanged: (digits: string) => void;
  autoFocus?: boolean;
  /** A code that comes by SMS, and no secret once it is used. */
  isOneTime?: boolean;
  isWrong?: boolean;
}

/** Takes the digits of a PIN or a code, unseen, over cells that show them. The sixth puts the keyboard away. */
export function SixDigits({ label, digits, onChanged, autoFocus = true, isOneTime, isWrong }: SixDigitsProps) {
  return (
    <input
      // Other apps may read a text field aloud or copy it, even if nobody sees its letters.
      type={isOneTime ? "text" : "password"}
      inputMode="numeric"
      // Codes come by SMS. As for a PIN: whoever offers to remember passwords doesn't heed "off", but leaves codes alone.
      autoComplete="one-time-code"
      aria-label={label}
      aria-invalid={isWrong}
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
