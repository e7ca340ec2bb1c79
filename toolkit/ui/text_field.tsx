import { type ReactNode, useId } from "react";
import { TypedInput, type TypedInputProps } from "./typed_input.tsx";

interface TextFieldProps extends Omit<TypedInputProps, "placeholder" | "prefix"> {
  label: string;
  /** Shown in the empty field while it has the focus. */
  hint?: string;
  /** What is wrong with the text. */
  error?: string;
  /** A fixed text before the value. */
  prefix?: string;
  /** Stands at the field's end, such as an icon. */
  suffix?: ReactNode;
}

/** What all fields of a form look like. One that is scrolled to brings its label and its error along. */
export const fieldLook = (error: string | undefined) =>
  `w-full scroll-my-12 rounded-2xl border bg-white px-3.5 py-3 shadow-[0_1px_5px_rgb(20_26_51/10%)] outline-none ${error ? "border-danger" : "border-line"}`;

/** The app's form field: its label lies in the field until there is a text, then on the border. */
export function TextField({ label, hint, error, prefix, suffix, className = "", ...rest }: TextFieldProps) {
  const id = useId();
  return (
    <div className={className}>
      <div className="relative">
        {prefix && <span className="absolute inset-y-0 left-3.5 flex items-center">{prefix}</span>}
        <TypedInput
          {...rest}
          id={id}
          className={`peer block resize-none placeholder:text-transparent read-only:text-ink-soft focus:placeholder:text-ink-faint ${fieldLook(error)} ${
            suffix ? "pr-11" : ""
          }`}
          style={prefix ? { paddingLeft: `calc(22px + ${prefix.length}ch)` } : undefined}
          placeholder={hint ?? " "}
          aria-invalid={Boolean(error)}
          aria-describedby={error && `${id}-error`}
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
