import type { ReactNode } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { IconButton } from "./icon_button.tsx";
import { CloseIcon } from "./icons.tsx";

interface SheetFrameProps {
  /** In one line with the close mark. */
  title?: string;
  children: ReactNode;
}

/** White, round at the top, with a close mark; scrolls when it is taller than the screen. */
export function SheetFrame({ title, children }: SheetFrameProps) {
  const { navigator, entry } = useEntry();
  return (
    <div className="pb-safe flex max-h-[calc(100dvh-48px)] flex-col rounded-t-3xl bg-white">
      <div className="flex shrink-0 items-center justify-end pt-2 pr-2 pl-4">
        {title && <h2 className="min-w-0 flex-1 text-lg font-semibold">{title}</h2>}
        <IconButton label="Close" onTap={() => navigator.close(entry)}>
          <CloseIcon size={20} />
        </IconButton>
      </div>
      <div className="min-h-0 overflow-y-auto">{children}</div>
    </div>
  );
}
