import type { ReactNode } from "react";

interface MethodCardProps {
  background: string;
  logo: ReactNode;
  title: string;
  text: string;
  /** What choosing it means. */
  note?: ReactNode;
  /** On a dark picture. */
  isLight?: boolean;
  /** Absent where the card leads on instead of being chosen. */
  isSelected?: boolean;
  mark: ReactNode;
  onTap: () => void;
}

/** A way to pay with a card of its own. */
export function MethodCard({ background, logo, title, text, note, isLight, isSelected, mark, onTap }: MethodCardProps) {
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className={`mt-4 flex min-h-[72px] w-full items-center gap-3 rounded-lg bg-cover bg-center px-4 py-2.5 text-left active:brightness-95 ${isLight ? "text-white" : ""}`}
      style={{ backgroundImage: `url("${background}")` }}
      onClick={onTap}
    >
      <span className="flex h-8 w-10 shrink-0 items-center justify-center rounded-lg bg-white">{logo}</span>
      <span className="min-w-0 flex-1">
        <span className="block text-sm font-semibold">{title}</span>
        <span className="block text-xs">{text}</span>
        {note && <span className="mt-0.5 block text-xs">{note}</span>}
      </span>
      {mark}
    </button>
  );
}
