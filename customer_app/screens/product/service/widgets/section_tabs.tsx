import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { Chip } from "toolkit/ui/chip.tsx";

export interface Section {
  /** The tab's text. Without one the section has no tab. */
  label: string;
  content: ReactNode;
}

interface Edges {
  top: number;
  bottom: number;
}

/**
 * The first and the last section that show part of themselves. The edges are measured from the top of the
 * list, whose height is given.
 */
export function visibleSections(edges: readonly Edges[], height: number): { first: number; last: number } | undefined {
  let [first, last] = [-1, -1];
  edges.forEach(({ top, bottom }, at) => {
    if (bottom > 0 && top < height && (first < 0 || bottom < edges[first]!.bottom)) first = at;
    if (bottom > 0 && top < height && (last < 0 || top > edges[last]!.top)) last = at;
  });
  return first < 0 ? undefined : { first, last };
}

const stripPadding = 16;

/** Sections under a row of tabs: the tab of the topmost one is selected, and a tap on a tab scrolls to its section. */
export function SectionTabs({ sections, bottomSpace = 0 }: { sections: readonly Section[]; bottomSpace?: number }) {
  const list = useRef<HTMLDivElement>(null);
  const strip = useRef<HTMLDivElement>(null);
  const [selected, setSelected] = useState<number | undefined>(0);
  const scrolls = useRef<{ list?: () => void; strip?: () => void }>({});
  /** The last sections can't scroll up to the top: a tapped tab stays selected until somebody scrolls by hand. */
  const isLedByTab = useRef(false);

  useLayoutEffect(() => {
    const box = list.current!;
    let shown = -1;
    const update = () => {
      if (isLedByTab.current) return;
      const top = box.getBoundingClientRect().top;
      const edges = [...box.children].map((section) => {
        const place = section.getBoundingClientRect();
        return { top: Math.round(place.top - top), bottom: Math.round(place.bottom - top) };
      });
      const visible = visibleSections(edges, box.clientHeight);
      setSelected(visible?.first);
      if (!visible || visible.first === visible.last || visible.first === shown) return;
      shown = visible.first;
      const tab = strip.current?.querySelector<HTMLElement>(`[data-section="${shown}"]`);
      if (!tab) return;
      scrolls.current.strip?.();
      scrolls.current.strip = glide(strip.current!, "scrollLeft", () => tab.offsetLeft - strip.current!.offsetLeft - stripPadding, easeInOut);
    };
    const resized = new ResizeObserver(update);
    for (const section of [box, ...box.children]) resized.observe(section);
    box.addEventListener("scroll", update, { passive: true });
    return () => {
      resized.disconnect();
      box.removeEventListener("scroll", update);
    };
  }, [sections.length]);

  useEffect(
    () => () => {
      scrolls.current.list?.();
      scrolls.current.strip?.();
    },
    [],
  );

  const scrollTo = (index: number) => {
    const box = list.current!;
    const section = box.children[index] as HTMLElement;
    isLedByTab.current = true;
    setSelected(index);
    scrolls.current.list?.();
    scrolls.current.list = glide(box, "scrollTop", () => section.offsetTop - box.offsetTop, (part) => part);
  };

  /** Whoever takes hold of the list decides where it goes. */
  const stop = () => scrolls.current.list?.();
  const takeOver = () => {
    isLedByTab.current = false;
    stop();
  };

  return (
    <div className="flex h-full flex-col">
      <div
        ref={strip}
        role="tablist"
        aria-label="Sections"
        className="[scrollbar-width:none] flex shrink-0 gap-2 overflow-x-auto py-3"
        style={{ paddingInline: stripPadding }}
      >
        {sections.map(
          ({ label }, index) =>
            label && (
              <Chip
                key={index}
                role="tab"
                data-section={index}
                aria-selected={index === selected}
                isSelected={index === selected}
                onTap={() => scrollTo(index)}
              >
                {label}
              </Chip>
            ),
        )}
      </div>
      <div
        ref={list}
        className="min-h-0 flex-1 overflow-y-auto"
        style={{ paddingBottom: bottomSpace }}
        onPointerDown={stop}
        onTouchMove={takeOver}
        onWheel={takeOver}
      >
        {sections.map(({ content, label }, index) => (
          <section key={index} aria-label={label || undefined}>
            {content}
          </section>
        ))}
      </div>
    </div>
  );
}

const easeInOut = (part: number) => (1 - Math.cos(Math.PI * part)) / 2;
const glideMs = 1000;

/** Scrolls to a place that may itself move meanwhile. Gives the way to stop. */
function glide(box: HTMLElement, axis: "scrollTop" | "scrollLeft", target: () => number, curve: (part: number) => number) {
  const from = box[axis];
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) {
    box[axis] = target();
    return () => {};
  }
  const start = performance.now();
  let frame = requestAnimationFrame(function step(now) {
    const part = Math.min(1, Math.max(0, (now - start) / glideMs));
    box[axis] = from + (target() - from) * curve(part);
    if (part < 1) frame = requestAnimationFrame(step);
  });
  return () => cancelAnimationFrame(frame);
}
