import type { ReactNode } from "react";

interface PartyProps {
  picture: ReactNode;
  name: ReactNode;
  /** The second line: a number, or who belongs to a group. */
  detail?: ReactNode;
  /** At the end of the line, or below when both don't fit: a sum, a status. */
  children?: ReactNode;
}

/** Somebody who has to do with the money. Neither a name nor a sum is ever cut. */
export function Party({ picture, name, detail, children }: PartyProps) {
  return (
    <div className="flex items-center gap-3">
      {picture}
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-3 gap-y-1">
        <div className="min-w-0 flex-[1_1_7em]">
          <p className="font-semibold break-words">{name}</p>
          {detail && <p className="line-clamp-2 text-xs break-words text-ink-muted">{detail}</p>}
        </div>
        {children}
      </div>
    </div>
  );
}
