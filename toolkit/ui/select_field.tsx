import { useId } from "react";
import { ChevronDownIcon } from "./icons.tsx";
import { fieldLook } from "./text_field.tsx";

interface SelectFieldProps {
  label: string;
  /** The chosen option. Any other text chooses none. */
  value: string;
  options: readonly string[];
  onChanged: (option: string) => void;
  /** Stands there while nothing is chosen. */
  hint?: string;
  error?: string;
}

/** One of a few words, chosen with what the phone has for it. Looks like a `TextField`. */
export function SelectField({ label, value, options, onChanged, hint = "Choose", error }: SelectFieldProps) {
  const id = useId();
  const isChosen = options.includes(value);
  return (
    <div>
      <div className="relative">
        <select
          id={id}
          className={`appearance-none truncate pr-11 ${fieldLook(error)} ${isChosen ? "" : "text-ink-faint"}`}
          value={isChosen ? value : ""}
          aria-invalid={Boolean(error)}
          aria-describedby={error && `${id}-error`}
          onChange={({ target }) => onChanged(target.value)}
        >
          <option value="" disabled hidden>
            {hint}
          </option>
          {options.map((option) => (
            <option key={option} className="text-ink">
              {option}
            </option>
          ))}
        </select>
        <label htmlFor={id} className="pointer-events-none absolute top-0 left-2.5 -translate-y-1/2 max-w-[calc(100%-20px)] truncate bg-white px-1 text-xs text-ink-muted">
          {label}
        </label>
        <span className="pointer-events-none absolute inset-y-0 right-3.5 flex items-center text-ink-muted">
          <ChevronDownIcon size={18} />
        </span>
      </div>
      {error && (
        <p id={`${id}-error`} className="mt-1 px-3.5 text-xs text-danger">
          {error}
        </p>
      )}
    </div>
  );
}
