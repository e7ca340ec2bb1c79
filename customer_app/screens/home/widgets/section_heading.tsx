/*
 * Lays out the title row of a section, with whatever the caller passes as children at its end,
 * such as a HeadingLink.
 */
import type { ReactNode } from "react";
import { TextLink } from "toolkit/ui/text_link.tsx";

/** The line over a section, with its action at the end. */
export function SectionHeading({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <div className="mx-4 mb-3 flex h-6 items-center justify-between gap-4">
      <h2 className="truncate text-lg font-semibold text-ink">{title}</h2>
      {children}
    </div>
  );
}

/**
 * Keeps its full width, so beside a long title it is the title that gets truncated.
 */
export function HeadingLink({ text, onTap }: { text: string; onTap: () => void }) {
  return (
    <TextLink className="shrink-0 text-sm" onTap={onTap}>
      {text}
    </TextLink>
  );
}
