/*
 * Folds an answer out under its question with the browser's own `details` element, so no React
 * state is needed and CSS alone turns the arrow. A null or absent text renders as nothing.
 */
import { ChevronDownIcon } from "toolkit/ui/icons.tsx";

/** A question that opens to its answer. */
export function FaqCard({ question, answer }: { question?: string | null; answer?: string | null }) {
  return (
    <details className="group rounded-lg border border-line bg-white">
      <summary className="flex cursor-pointer list-none items-center justify-between gap-3 p-4 text-sm/[1.5] font-medium">
        {question}
        <span className="shrink-0 text-primary transition-transform group-open:rotate-180">
          <ChevronDownIcon size={18} />
        </span>
      </summary>
      <p className="px-4 pb-4 text-xs/[1.6] text-ink-soft">{answer}</p>
    </details>
  );
}
