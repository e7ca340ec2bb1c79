import type { ComponentProps } from "react";

interface ChipProps extends Omit<ComponentProps<"button">, "onClick" | "type"> {
  isSelected: boolean;
  onTap: () => void;
}

/** One of several short choices in a row. Its role, and how that says "chosen", are the caller's. */
export function Chip({ isSelected, onTap, className = "", ...rest }: ChipProps) {
  return (
    <button
      {...rest}
      type="button"
      className={`reach relative flex min-h-9 shrink-0 items-center justify-center gap-2 rounded-full border px-3 text-[13px] font-medium ${
        isSelected ? "border-primary bg-primary/8 text-primary" : "border-line bg-white text-ink-soft active:bg-black/5"
      } ${className}`}
      onClick={onTap}
    />
  );
}
