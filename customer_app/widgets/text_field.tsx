import { type InputHTMLAttributes, useId } from "react";

interface TextFieldProps extends Omit<InputHTMLAttributes<HTMLInputElement>, "onChange" | "placeholder"> {
  label: string;
  value: string;
  onChanged: (text: string) => void;
  /** Shown in the empty field while it has the focus. */
  hint?: string;
  /** What is wrong with the text. */
  error?: string;
}

/** The app's form field: its label lies in the field until there is a text, then on the border. */
export function TextField({ label, value, onChanged, hint, error, className = "", ...rest }: TextFieldProps) {
  const id = useId();
  const border = error ? "border-[#DC3044]" : "border-[#EFF5FB]";
  return (
    <div className={className}>
      <div className="relative">
        <input
          {...rest}
          id={id}
          className={`peer w-full rounded-2xl border bg-white px-3.5 py-3 outline-none placeholder:text-transparent focus:placeholder:text-[#C4C4C4] ${border}`}
          placeholder={hint ?? " "}
          value={value}
          aria-invalid={Boolean(error)}
          aria-describedby={error && `${id}-error`}
          onChange={(event) => onChanged(event.target.value)}
        />
        <label
          htmlFor={id}
          className="pointer-events-none absolute -top-2 left-2.5 bg-white px-1 text-xs text-[#C4C4C4] transition-all duration-150 peer-placeholder-shown:top-3 peer-placeholder-shown:text-base peer-focus:-top-2 peer-focus:text-xs"
        >
          {label}
        </label>
      </div>
      {error && (
        <p id={`${id}-error`} className="mt-1 px-3.5 text-xs text-[#DC3044]">
          {error}
        </p>
      )}
    </div>
  );
}
