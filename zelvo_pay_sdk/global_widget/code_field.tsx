import { SixDigits } from "./six_digits.tsx";

interface CodeFieldProps {
  label: string;
  code: string;
  onChanged: (code: string) => void;
  /** Stands for each digit of a code that nobody else should see. */
  mask?: string;
  error?: string;
  isOneTime?: boolean;
}

/** Six underlined places for a code, and what is wrong with it. */
export function CodeField({ label, code, onChanged, mask, error, isOneTime }: CodeFieldProps) {
  return (
    <div>
      <div className="relative flex gap-2.5 text-2xl font-semibold">
        {Array.from({ length: 6 }, (_, at) => (
          <span
            key={at}
            aria-hidden="true"
            className={`flex h-12 min-w-0 flex-1 items-center justify-center border-b-2 ${
              error ? "border-danger" : at === code.length ? "border-primary" : "border-line-strong"
            }`}
          >
            {at < code.length ? (mask ?? code[at]) : <span className="text-ink-faint">-</span>}
          </span>
        ))}
        <SixDigits label={label} digits={code} onChanged={onChanged} isOneTime={isOneTime} isWrong={error !== undefined} />
      </div>
      <p role="alert" className="mt-2 min-h-5 text-sm text-danger">
        {error}
      </p>
    </div>
  );
}
