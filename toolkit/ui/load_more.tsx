import { useEffect, useEffectEvent, useRef } from "react";

/** Stands at the end of a scrolling list and asks for its next page shortly before it comes into view. */
export function LoadMore({ onSeen }: { onSeen: () => void }) {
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
