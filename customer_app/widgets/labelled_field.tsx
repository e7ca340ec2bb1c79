import { type HTMLAttributes, type ReactNode, useId } from "react";

interface LabelledFieldProps {
  label: string;
  value: string;
  onChange?: (value: string) => void;
  hint?: string;
  /** Shown under the field, which turns red. */
  error?: string;
  type?: "text" | "tel" | "email";
  inputMode?: HTMLAttributes<HTMLInputElement>["inputMode"];
  autoComplete?: string;
  autoFocus?: boolean;
  /** A fixed text before the value. */
  prefix?: string;
  /** At the field's end, such as an icon. */
  suffix?: ReactNode;
  /** The field opens something instead of taking text. */
  onTap?: () => void;
}

/** A text field whose label stands on its border. */
export function LabelledField(props: LabelledFieldProps) {
  const { label, value, onChange, hint, error, type = "text", prefix, suffix, onTap } = props;
  const id = useId();
  return (
    <div>
      <div
        className={`relative flex h-14 items-center rounded-2xl border bg-white px-4 transition-colors ${
          error ? "border-[#DC3044]" : "border-[#DCE3EA] focus-within:border-primary"
        }`}
      >
        <label htmlFor={id} className={`absolute -top-2 left-3 bg-white px-1 text-xs ${error ? "text-[#DC3044]" : "text-[#868990]"}`}>
          {label}
        </label>
        {prefix && <span className="mr-1.5 text-base text-[#1D1D1E]">{prefix}</span>}
        <input
          id={id}
          type={type}
          value={value}
          placeholder={hint}
          readOnly={!!onTap}
          inputMode={props.inputMode}
          autoComplete={props.autoComplete}
          // oxlint-disable-next-line jsx-a11y/no-autofocus -- the field is what the screen was opened for
          autoFocus={props.autoFocus}
          aria-invalid={!!error}
          aria-describedby={error ? `${id}-error` : undefined}
          className="h-full min-w-0 flex-1 bg-transparent text-base text-[#1D1D1E] outline-none placeholder:text-[#C4C4C4]"
          onChange={(event) => onChange?.(event.target.value)}
          onClick={onTap}
          onKeyDown={(event) => event.key === "Enter" && onTap?.()}
        />
        {suffix}
      </div>
      {error && (
        <p id={`${id}-error`} className="mt-1.5 px-4 text-xs text-[#DC3044]">
          {error}
        </p>
      )}
    </div>
  );
}
