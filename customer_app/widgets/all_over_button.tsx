import type { ReactNode } from "react";

interface AllOverButtonProps {
  text: string;
  onTap: () => void;
  /** Stands before the text. */
  icon?: ReactNode;
}

/** The raised button over the full width of sheets and forms. */
export function AllOverButton({ text, onTap, icon }: AllOverButtonProps) {
  return (
    <button
      type="button"
      className="flex h-12 w-full shrink-0 items-center justify-center gap-2.5 rounded-[14px] bg-primary font-medium text-white shadow-[0_1px_3px_rgb(0_0_0/20%)] active:brightness-90"
      onClick={onTap}
    >
      {icon}
      {text}
    </button>
  );
}
