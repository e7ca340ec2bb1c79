import { ChevronRightIcon } from "./icons.tsx";

/** At the end of a row that opens something. */
export function RowArrow() {
  return (
    <span className="shrink-0 text-ink-faint">
      <ChevronRightIcon size={16} />
    </span>
  );
}
