import type { ReactNode } from "react";

interface IconButtonProps {
  label: string;
  onTap: () => void;
  disabled?: boolean;
  className?: string;
  /** The icon. */
  children: ReactNode;
}

/** A bare icon in a place large enough for a thumb. */
export function IconButton({ label, onTap, disabled, className = "", children }: IconButtonProps) {
  return (
    <button
      type="button"
      aria-label={label}
      disabled={disabled}
      className={`flex size-11 shrink-0 items-center justify-center rounded-full enabled:active:bg-black/5 disabled:opacity-30 ${className}`}
      onClick={onTap}
    >
      {children}
    </button>
  );
}
