import { type ReactNode, useRef, useState } from "react";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CampaignView } from "./campaign_view.tsx";
import { NotificationView } from "./notification_view.tsx";

const tabs: { title: string; body: ReactNode }[] = [
  { title: "Campaigns", body: <CampaignView /> },
  { title: "Notifications", body: <NotificationView /> },
];

/** What the marketplace tells everybody, and what it tells this customer. */
export function InboxView() {
  const bodies = useRef<HTMLDivElement>(null);
  // Between two tabs while a swipe lasts. A body lives only while some of it is seen.
  const [position, setPosition] = useState(0);
  const select = (index: number) => {
    const box = bodies.current!;
    const behavior = matchMedia("(prefers-reduced-motion: reduce)").matches ? "instant" : "smooth";
    box.scrollTo({ left: index * box.clientWidth, behavior });
  };
  return (
    <div className="flex h-full flex-col bg-white">
      {CommonAppBar.getAppBar("Inbox", { elevation: 0 })}
      <div role="tablist" className="flex h-12 shrink-0 gap-2 border-b border-line px-1">
        {tabs.map(({ title }, index) => {
          const isSelected = index === Math.round(position);
          return (
            <button
              key={title}
              type="button"
              role="tab"
              aria-selected={isSelected}
              className={`border-b-2 px-3 text-sm font-semibold transition-colors ${
                isSelected ? "border-primary text-primary" : "border-transparent text-ink-soft"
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
        onScroll={({ currentTarget }) => setPosition(currentTarget.scrollLeft / currentTarget.clientWidth)}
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
