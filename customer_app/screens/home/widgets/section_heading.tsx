import type { ReactNode } from "react";

/** The line over a section, with its action at the end. */
export function SectionHeading({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div className="mx-4 mb-3 flex h-6 items-center justify-between gap-4">
      <h2 className="truncate text-lg font-semibold text-ink">{title}</h2>
      {children}
    </div>
  );
}

export function HeadingLink({ text, onTap }: { text: string; onTap: () => void }) {
  return (
    <button type="button" className="-mr-2 h-10 shrink-0 rounded-lg px-2 text-sm font-medium text-primary active:bg-primary/5" onClick={onTap}>
      {text}
    </button>
  );
}
