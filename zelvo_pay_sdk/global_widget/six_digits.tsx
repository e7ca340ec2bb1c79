import { useRef } from "react";
import { digitsOf } from "toolkit/typed.ts";
import { TypedInput } from "toolkit/ui/typed_input.tsx";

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
  const field = useRef<HTMLInputElement>(null);
  return (
    <TypedInput
      ref={field}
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
      maxLength={6}
      reads={digitsOf}
      onChanged={(typed) => {
        onChanged(typed);
        if (typed.length === 6) field.current?.blur();
      }}
    />
  );
}
