import { type ComponentProps, type ReactNode, useId } from "react";

interface TextFieldProps extends Omit<ComponentProps<"input">, "onChange" | "placeholder" | "prefix"> {
  label: string;
  value: string;
  onChanged?: (text: string) => void;
  /** Shown in the empty field while it has the focus. */
  hint?: string;
  /** What is wrong with the text. */
  error?: string;
  /** A fixed text before the value. */
  prefix?: string;
  /** Stands at the field's end, such as an icon. */
  suffix?: ReactNode;
  /** For a text of several lines. */
  rows?: number;
}

/** What all fields of a form look like. One that is scrolled to brings its label and its error along. */
export const fieldLook = (error: string | undefined) =>
  `w-full scroll-my-12 rounded-2xl border bg-white px-3.5 py-3 shadow-[0_1px_5px_rgb(20_26_51/10%)] outline-none ${error ? "border-danger" : "border-line"}`;

/** The app's form field: its label lies in the field until there is a text, then on the border. */
export function TextField({ label, value, onChanged, hint, error, prefix, suffix, className = "", ...rest }: TextFieldProps) {
  const id = useId();
  // An area knows "rows", and all else that an input does here.
  const Input = (rest.rows ? "textarea" : "input") as "input";
  return (
    <div className={className}>
      <div className="relative">
        {prefix && <span className="absolute inset-y-0 left-3.5 flex items-center">{prefix}</span>}
        <Input
          {...rest}
          id={id}
          className={`peer block resize-none placeholder:text-transparent read-only:text-ink-soft focus:placeholder:text-ink-faint ${fieldLook(error)} ${
            suffix ? "pr-11" : ""
          }`}
          style={prefix ? { paddingLeft: `calc(22px + ${prefix.length}ch)` } : undefined}
          placeholder={hint ?? " "}
          value={value}
          aria-invalid={Boolean(error)}
          aria-describedby={error && `${id}-error`}
          onChange={(event) => onChanged?.(event.target.value)}
        />
        <label
          htmlFor={id}
          className={`pointer-events-none absolute top-0 left-2.5 -translate-y-1/2 max-w-[calc(100%-20px)] truncate bg-white px-1 text-xs text-ink-muted transition-all duration-150 ${
            prefix
              ? ""
              : "peer-placeholder-shown:top-3 peer-placeholder-shown:translate-y-0 peer-placeholder-shown:text-base peer-focus:top-0 peer-focus:-translate-y-1/2 peer-focus:text-xs"
          }`}
        >
          {label}
        </label>
        {suffix && <span className="pointer-events-none absolute inset-y-0 right-3.5 flex items-center">{suffix}</span>}
      </div>
      {error && (
        <p id={`${id}-error`} className="mt-1 px-3.5 text-xs text-danger">
          {error}
        </p>
      )}
    </div>
  );
}
