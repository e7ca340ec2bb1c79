import type { ComponentProps } from "react";

interface TextAreaProps extends Omit<ComponentProps<"textarea">, "onChange"> {
  onChanged: (text: string) => void;
}

/** A field for more than a line. What it is for stands above it, in a label around both. */
export function TextArea({ onChanged, className = "", ...rest }: TextAreaProps) {
  return (
    <textarea
      rows={3}
      {...rest}
      className={`block w-full resize-none rounded-xl border border-line-strong bg-white px-3.5 py-3 text-base font-normal text-ink outline-none placeholder:text-ink-faint focus:border-primary ${className}`}
      onChange={(event) => onChanged(event.target.value)}
    />
  );
}
