/*
 * Draws six places, a dot for each digit typed and a dash for the rest, while `SixDigits` takes
 * the input. Two digits show as two dots and four dashes. The PIN itself is held by the parent,
 * and the drawn places are hidden from screen readers.
 */
import { SixDigits } from "./six_digits.tsx";

interface CustomPinViewProps {
  pin: string;
  onChanged: (pin: string) => void;
  className?: string;
}

/** Where a PIN is typed: a dot for each digit. */
export function CustomPinView({ pin, onChanged, className = "" }: CustomPinViewProps) {
  return (
    <div className={`relative w-full max-w-56 min-w-0 ${className}`}>
      <div className="flex justify-center gap-1 text-center text-[22px]" aria-hidden="true">
        {Array.from({ length: 6 }, (_, at) => (
          <span key={at} className="min-w-0 flex-1">
            {at < pin.length ? "●" : <span className="text-ink-faint">-</span>}
          </span>
        ))}
      </div>
      <SixDigits label="PIN" digits={pin} onChanged={onChanged} />
    </div>
  );
}
