import type { ReactNode } from "react";
import { Picture } from "toolkit/ui/picture.tsx";
import doneIcon from "../assets/svgs/check_circle_green.svg";

interface MilestoneProps {
  isLast: boolean;
  /** Where things stand now: a ring in place of the check mark. */
  isCurrent?: boolean;
  children: ReactNode;
}

/** One entry of a list of what has happened, with the line that leads to the next. */
export function Milestone({ isLast, isCurrent = false, children }: MilestoneProps) {
  return (
    <li className="flex gap-3" aria-current={isCurrent ? "step" : undefined}>
      <div className="flex flex-col items-center">
        {isCurrent ? (
          <span className="flex size-4 items-center justify-center rounded-full bg-primary/10">
            <span className="size-[9px] rounded-full bg-primary" />
          </span>
        ) : (
          <Picture file={doneIcon} width={16} height={16} />
        )}
        {!isLast && <span className="my-1 w-0.5 flex-1 bg-line" />}
      </div>
      <div className={`min-w-0 flex-1 ${isLast ? "" : "pb-5"}`}>{children}</div>
    </li>
  );
}
