import { type ReactNode, useRef, useState } from "react";

interface SwipeTab {
  title: string;
  body: ReactNode;
  /** Not called when the tab is swiped to, or tapped while it is the selected one. */
  onTap?: () => void;
}

/** Pages side by side under their titles. Each lives only while some of it is seen, so it is fresh each time. */
export function SwipeTabs({ tabs }: { tabs: readonly SwipeTab[] }) {
  const bodies = useRef<HTMLDivElement>(null);
  // Between two tabs while a swipe lasts.
  const [position, setPosition] = useState(0);
  /** The tab on its way in, or the last one that came to rest. */
  const selected = useRef(0);
  const select = (index: number) => {
    const box = bodies.current!;
    // A tab in between would load for nothing.
    const isFar = Math.abs(index - position) > 1 || matchMedia("(prefers-reduced-motion: reduce)").matches;
    box.scrollTo({ left: index * box.clientWidth, behavior: isFar ? "instant" : "smooth" });
    if (index !== selected.current) tabs[index]!.onTap?.();
    selected.current = index;
  };
  const onScroll = ({ scrollLeft, clientWidth }: HTMLElement) => {
    const now = scrollLeft / clientWidth;
    if (Math.abs(now - Math.round(now)) < 0.01) selected.current = Math.round(now);
    setPosition(now);
  };
  return (
    <div className="flex h-full flex-col bg-white">
      <div role="tablist" className="flex min-h-12 shrink-0 gap-2 overflow-x-auto border-b border-line px-1">
        {tabs.map(({ title }, index) => {
          const isSelected = index === Math.round(position);
          return (
            <button
              key={title}
              type="button"
              role="tab"
              aria-selected={isSelected}
              className={`shrink-0 border-b-2 px-3 text-sm font-semibold transition-colors ${
                isSelected ? "border-primary text-primary" : "border-transparent text-ink-muted"
              }`}
              onClick={() => select(index)}
            >
              {title}
            </button>
          );
        })}
      </div>
      <div
        ref={bodies}
        className="flex min-h-0 flex-1 snap-x snap-mandatory overflow-x-auto overflow-y-hidden [scrollbar-width:none]"
        onScroll={({ currentTarget }) => onScroll(currentTarget)}
      >
        {tabs.map(({ title, body }, index) => (
          <section key={title} role="tabpanel" aria-label={title} className="relative h-full w-full shrink-0 snap-start snap-always">
            {Math.abs(index - position) < 0.99 && body}
          </section>
        ))}
      </div>
    </div>
  );
}
