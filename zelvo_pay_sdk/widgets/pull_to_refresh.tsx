import { type ReactNode, type TouchEvent, useRef, useState } from "react";
import { Spinner } from "toolkit/ui/spinner.tsx";

/** How far a finger must draw, in pixels. */
const enough = 70;

interface PullToRefreshProps {
  onRefresh: () => Promise<unknown>;
  className?: string;
  children: ReactNode;
}

/** A scrolling list that loads anew when it is drawn down from its top. */
export function PullToRefresh({ onRefresh, className = "", children }: PullToRefreshProps) {
  const from = useRef<number>(undefined);
  const [isHeld, setIsHeld] = useState(false);
  const [drawn, setDrawn] = useState(0);
  const [isLoading, setIsLoading] = useState(false);
  const start = ({ currentTarget, touches }: TouchEvent) => {
    from.current = currentTarget.scrollTop <= 0 && !isLoading ? touches[0]!.clientY : undefined;
  };
  const move = ({ touches }: TouchEvent) => {
    setIsHeld(true);
    // Half as far as the finger: it pulls against something.
    if (from.current !== undefined) setDrawn(Math.min(enough, Math.max(0, (touches[0]!.clientY - from.current) / 2)));
  };
  const end = () => {
    from.current = undefined;
    setIsHeld(false);
    setDrawn(0);
    if (drawn < enough) return;
    setIsLoading(true);
    void onRefresh().finally(() => setIsLoading(false));
  };
  const height = isLoading ? enough : drawn;
  return (
    <div className={`h-full overflow-y-auto ${className}`} onTouchStart={start} onTouchMove={move} onTouchEnd={end} onTouchCancel={end}>
      <div
        className="flex items-center justify-center overflow-hidden"
        style={{ height, opacity: height / enough, transition: isHeld ? "none" : "height 200ms" }}
      >
        <Spinner size={28} />
      </div>
      {children}
    </div>
  );
}
