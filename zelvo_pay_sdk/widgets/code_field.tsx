interface CodeFieldProps {
  label: string;
  code: string;
  onChanged: (code: string) => void;
  /** Stands for each digit of a code that nobody else should see. */
  mask?: string;
  error?: string;
  /** Codes that come by SMS can be filled in by the phone. */
  isOneTime?: boolean;
}

/** Six underlined places over one field of digits. */
export function CodeField({ label, code, onChanged, mask, error, isOneTime }: CodeFieldProps) {
  return (
    <div>
      <div className="relative">
        <div className="flex gap-2.5 text-2xl font-semibold" aria-hidden="true">
          {Array.from({ length: 6 }, (_, at) => (
            <span
              key={at}
              className={`flex h-12 min-w-0 flex-1 items-center justify-center border-b-2 ${
                error ? "border-danger" : at === code.length ? "border-primary" : "border-line-strong"
              }`}
            >
              {at < code.length ? (mask ?? code[at]) : <span className="text-ink-faint">-</span>}
            </span>
          ))}
        </div>
        <input
          // A password field would offer to remember the code.
          type="text"
          inputMode="numeric"
          autoComplete={isOneTime ? "one-time-code" : "off"}
          aria-label={label}
          aria-invalid={Boolean(error)}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- typing the code is what the screen is for
          autoFocus
          className="absolute inset-0 w-full bg-transparent text-transparent caret-transparent outline-none selection:bg-transparent"
          value={code}
          onChange={({ target }) => onChanged(target.value.replaceAll(/\D/g, "").slice(0, 6))}
        />
      </div>
      <p role="alert" className="mt-2 min-h-5 text-sm text-danger">
        {error}
      </p>
    </div>
  );
}
