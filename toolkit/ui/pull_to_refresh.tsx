import { type ReactNode, type TouchEvent, useRef, useState } from "react";
import { Spinner } from "./spinner.tsx";

interface PullToRefreshProps {
  /** The spinner stays until a promise that it gives is settled. */
  onRefresh: () => unknown;
  className?: string;
  children: ReactNode;
}

/** How far the finger must pull, in pixels. */
const enough = 90;

/** A scrolling list that is loaded anew when it is pulled down at its top. */
export function PullToRefresh({ onRefresh, className = "", children }: PullToRefreshProps) {
  const from = useRef<{ x: number; y: number }>(undefined);
  const [pulled, setPulled] = useState(0);
  const [isLoading, setIsLoading] = useState(false);
  const follow = ({ currentTarget, touches }: TouchEvent) => {
    const { clientX: x, clientY: y } = touches[0]!;
    if (currentTarget.scrollTop > 0) from.current = undefined;
    else from.current ??= { x, y };
    const down = from.current ? y - from.current.y : 0;
    // A swipe to the side isn't meant.
    setPulled(from.current && down > Math.abs(x - from.current.x) ? down : 0);
  };
  const release = async () => {
    from.current = undefined;
    setPulled(0);
    if (pulled < enough || isLoading) return;
    setIsLoading(true);
    try {
      await onRefresh();
    } finally {
      setIsLoading(false);
    }
  };
  const shown = isLoading ? enough : Math.min(pulled, enough);
  return (
    <div
      className={`h-full overflow-y-auto overscroll-y-contain ${className}`}
      onTouchStart={follow}
      onTouchMove={follow}
      onTouchEnd={() => void release()}
      onTouchCancel={() => void release()}
    >
      {shown > 0 && (
        <div
          className="pointer-events-none absolute inset-x-0 top-0 z-10 flex justify-center"
          style={{ transform: `translateY(${shown * 0.6 - 20}px)`, opacity: shown / enough }}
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
