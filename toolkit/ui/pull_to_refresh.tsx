import { type ReactNode, type TouchEvent, useRef, useState } from "react";
import { Spinner } from "./spinner.tsx";

interface PullToRefreshProps {
  onRefresh: () => void;
  className?: string;
  children: ReactNode;
}

/** How far the finger must pull, in pixels. */
const enough = 90;

/** A scrolling list that is loaded anew when it is pulled down at its top. */
export function PullToRefresh({ onRefresh, className = "", children }: PullToRefreshProps) {
  const from = useRef<{ x: number; y: number }>(undefined);
  const [pulled, setPulled] = useState(0);
  const follow = ({ currentTarget, touches }: TouchEvent) => {
    const { clientX: x, clientY: y } = touches[0]!;
    if (currentTarget.scrollTop > 0) from.current = undefined;
    else from.current ??= { x, y };
    const down = from.current ? y - from.current.y : 0;
    // A swipe to the side isn't meant.
    setPulled(from.current && down > Math.abs(x - from.current.x) ? down : 0);
  };
  const release = () => {
    from.current = undefined;
    setPulled(0);
    if (pulled >= enough) onRefresh();
  };
  return (
    <div
      className={`h-full overflow-y-auto overscroll-y-contain ${className}`}
      onTouchStart={follow}
      onTouchMove={follow}
      onTouchEnd={release}
      onTouchCancel={release}
    >
      {pulled > 0 && (
        <div
          className="pointer-events-none absolute inset-x-0 top-0 z-10 flex justify-center"
          style={{ transform: `translateY(${Math.min(pulled, enough) * 0.6 - 20}px)`, opacity: Math.min(1, pulled / enough) }}
        >
          <span className="rounded-full bg-white p-2 shadow-md">
            <Spinner size={24} />
          </span>
        </div>
      )}
      {children}
    </div>
  );
}
