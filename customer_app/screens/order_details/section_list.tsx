import { type ReactNode, useEffect, useRef, useState } from "react";
import { Chip } from "toolkit/ui/chip.tsx";

interface ListedSection {
  /** Of its tab. Without a text it has none. */
  label: string;
  content: ReactNode;
}

/** Sections below each other. Tabs over them follow the scrolling, and lead to each. */
export function SectionList({ sections }: { sections: readonly ListedSection[] }) {
  const list = useRef<HTMLDivElement>(null);
  const [selected, setSelected] = useState(0);
  /** The last sections can't scroll up to the top: a tapped tab stays selected until somebody scrolls by hand. */
  const isLedByTab = useRef(false);
  const takeHold = () => void (isLedByTab.current = false);
  const follow = () => {
    if (isLedByTab.current) return;
    const { top } = list.current!.getBoundingClientRect();
    // The last pixels of a section are only the space below it.
    const first = [...list.current!.children].findIndex((section) => section.getBoundingClientRect().bottom > top + 16);
    setSelected(Math.max(0, first));
  };
  const select = (index: number) => {
    const box = list.current!;
    isLedByTab.current = true;
    setSelected(index);
    box.scrollBy(0, box.children[index]!.getBoundingClientRect().top - box.getBoundingClientRect().top);
  };
  return (
    <div className="flex min-h-0 flex-1 flex-col">
      <Tabs labels={sections.map(({ label }) => label)} selected={selected} onTap={select} />
      <div ref={list} className="min-h-0 flex-1 overflow-y-auto px-4" onScroll={follow} onPointerDown={takeHold} onWheel={takeHold}>
        {sections.map(({ content }, at) => (
          <section key={at} className="flow-root">
            {content && <div className="pt-5">{content}</div>}
          </section>
        ))}
      </div>
    </div>
  );
}

interface TabsProps {
  labels: readonly string[];
  selected: number;
  onTap: (index: number) => void;
}

function Tabs({ labels, selected, onTap }: TabsProps) {
  const strip = useRef<HTMLElement>(null);
  useEffect(() => {
    const tab = strip.current!.querySelector<HTMLElement>("[aria-current]");
    if (tab) strip.current!.scrollTo({ left: tab.offsetLeft - 16, behavior: "smooth" });
  }, [selected]);
  return (
    <nav ref={strip} aria-label="Sections" className="relative mt-3 flex shrink-0 gap-2 overflow-x-auto px-4 pb-2 [scrollbar-width:none]">
      {labels.map(
        (label, index) =>
          label && (
            <Chip
              key={label}
              aria-current={index === selected || undefined}
              isSelected={index === selected}
              onTap={() => onTap(index)}
            >
              {label}
            </Chip>
          ),
      )}
    </nav>
  );
}
