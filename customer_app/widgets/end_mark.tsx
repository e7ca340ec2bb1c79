import { useEffect, useEffectEvent, useRef } from "react";

/** The end of a page: tells each time it has been on screen for a moment. */
export function EndMark({ onReached }: { onReached: () => void }) {
  const mark = useRef<HTMLDivElement>(null);
  const tell = useEffectEvent(onReached);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const observer = new IntersectionObserver(([entry]) => {
      clearTimeout(timer);
      if (entry?.isIntersecting) timer = setTimeout(() => tell(), 250);
    });
    observer.observe(mark.current!);
    return () => {
      clearTimeout(timer);
      observer.disconnect();
    };
  }, []);
  return <div ref={mark} className="h-px" />;
}
