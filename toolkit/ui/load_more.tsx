import { useEffect, useEffectEvent, useRef } from "react";
import { Button } from "./button.tsx";

interface LoadMoreProps {
  /** Asks for the next page. */
  onSeen: () => void;
  /** The last try failed: the customer says when to try again. */
  hasFailed?: boolean;
}

/** Stands at the end of a scrolling list and asks for its next page shortly before it comes into view. */
export function LoadMore({ onSeen, hasFailed }: LoadMoreProps) {
  if (!hasFailed) return <Mark onSeen={onSeen} />;
  return (
    <div className="flex items-center justify-center gap-2 py-3 text-sm text-ink-muted">
      More couldn’t be loaded
      <Button kind="plain" size="medium" onTap={onSeen}>
        Try Again
      </Button>
    </div>
  );
}

function Mark({ onSeen }: { onSeen: () => void }) {
  const mark = useRef<HTMLDivElement>(null);
  const seen = useEffectEvent(onSeen);
  useEffect(() => {
    const end = mark.current!;
    const options = { root: end.parentElement, rootMargin: "300px" };
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && seen(), options);
    observer.observe(end);
    return () => observer.disconnect();
  }, []);
  return <div ref={mark} className="h-px" />;
}
