/*
 * Puts a full-width row and a button a quarter as wide into one horizontal snap scroller. A touch
 * uses the browser's own scrolling. For a mouse, the press notes where it began, each move turns
 * the distance into scroll, and the click that follows ends the drag.
 */
import { type PointerEvent, type ReactNode, useRef } from "react";

interface SlidableProps {
  /** Of the action behind the row. */
  label: string;
  onAction: () => void;
  children: ReactNode;
}

/** A row that is pushed aside to reach a red action. Fingers scroll it; a mouse drags it. */
export function Slidable({ label, onAction, children }: SlidableProps) {
  const row = useRef<HTMLDivElement>(null);
  const drag = useRef<{ from: number; scroll: number; hasMoved: boolean } | undefined>(undefined);
  const press = (event: PointerEvent) => {
    if (event.pointerType === "mouse") drag.current = { from: event.clientX, scroll: row.current!.scrollLeft, hasMoved: false };
  };
  const move = (event: PointerEvent) => {
    const { current } = drag;
    // The drag outlives a release that brings no click here. `buttons` is 0 then, so a hovering
    // mouse scrolls nothing.
    if (!current || !event.buttons) return;
    const way = current.from - event.clientX;
    // Up to 5 pixels still count as a click. From 100 to 60 gives 40, so a row at 0 scrolls to 40.
    if (Math.abs(way) > 5) current.hasMoved = true;
    if (current.hasMoved) row.current!.scrollLeft = current.scroll + way;
  };
  return (
    <div
      ref={row}
      className="flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain [scrollbar-width:none] [&::-webkit-scrollbar]:hidden"
      onPointerDown={press}
      onPointerMove={move}
      onClickCapture={(event) => {
        // In the capture phase this comes before the row's content and the button, so a drag that
        // ends on them triggers neither.
        if (drag.current?.hasMoved) event.stopPropagation();
        drag.current = undefined;
      }}
    >
      <div className="w-full shrink-0 snap-start">{children}</div>
      <button
        type="button"
        className="flex w-1/4 shrink-0 snap-end flex-col items-center justify-center gap-1 bg-danger text-xs font-medium text-white"
        onClick={onAction}
      >
        <svg width="20" height="20" viewBox="0 0 20 20" aria-hidden="true">
          <path
            d="M3.5 5.5h13M8 5.5V3.5h4v2M5 5.5l.8 11h8.4l.8-11M8.3 8.5v5M11.7 8.5v5"
            fill="none"
            stroke="currentColor"
            strokeWidth="1.5"
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        </svg>
        {label}
      </button>
    </div>
  );
}
