import { type ReactNode, useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import type { Data } from "../../../models/home_settings_responses/data.ts";
import type { Sections } from "../../../models/home_settings_responses/sections.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { HomeSettingsRouting, idIn } from "../home_settings_routing.tsx";

interface GridProps {
  section: Sections;
  source: string;
}

/** Icons in rows of four. What doesn't fit into two rows waits behind "More". */
export function HomeSettingsGridNew({ section, source }: GridProps) {
  const items = section.data ?? [];
  if (!items.length) return null;
  const hasMore = items.length > 7;
  return (
    <section aria-label={section.name ?? "Services"} className="px-4">
      <Cells>
        {(hasMore ? items.slice(0, 7) : items).map((item, at) => (
          <ItemCell key={at} item={item} onTap={() => open(item, source)} />
        ))}
        {hasMore && (
          <Cell name="More" onTap={() => showMasterCatDialogue(items, source)}>
            <svg width="28" height="28" viewBox="0 0 24 24" fill="#878CA8" aria-hidden="true">
              <circle cx="5" cy="12" r="2" />
              <circle cx="12" cy="12" r="2" />
              <circle cx="19" cy="12" r="2" />
            </svg>
          </Cell>
        )}
      </Cells>
    </section>
  );
}

function open(item: Data, source: string): void {
  EventsTracker.setLogForSelectMasterCategoryAtHome({
    master_category_id: idIn(item.target_id),
    master_category_name: item.name,
    medium: source,
  });
  void HomeSettingsRouting.onHomeSettingsItemClick(item);
}

function showMasterCatDialogue(items: Data[], source: string): void {
  EventsTracker.setLogForUserLandsOnMasterCategoryList();
  void NavigationUtil.navigatorKey.show("sheet", <AllCategories items={items} source={source} />);
}

function AllCategories({ items, source }: { items: Data[]; source: string }) {
  const { navigator, entry } = useEntry();
  const choose = (item: Data) => {
    navigator.close(entry);
    open(item, source);
  };
  return (
    <div className="pb-safe flex max-h-[calc(100dvh-48px)] flex-col rounded-t-3xl bg-white">
      <span className="mx-auto mt-3 h-1 w-10 shrink-0 rounded-full bg-line-strong" />
      <h2 className="px-4 pt-4 pb-5 text-lg font-semibold">All Categories</h2>
      <div className="min-h-0 overflow-y-auto px-4 pb-6">
        <Cells>
          {items.map((item, at) => (
            <ItemCell key={at} item={item} onTap={() => choose(item)} />
          ))}
        </Cells>
      </div>
    </div>
  );
}

function Cells({ children }: { children: ReactNode }) {
  return <div className="grid grid-cols-4 gap-x-5 gap-y-2.5">{children}</div>;
}

function ItemCell({ item, onTap }: { item: Data; onTap: () => void }) {
  const [hasFailed, setHasFailed] = useState(false);
  return (
    <Cell name={item.name} onTap={onTap}>
      {item.icon && !hasFailed && (
        <img
          src={item.icon}
          alt=""
          loading="lazy"
          decoding="async"
          className="size-full object-contain"
          onError={() => setHasFailed(true)}
        />
      )}
    </Cell>
  );
}

function Cell({ name, onTap, children }: { name: string | undefined; onTap: () => void; children: ReactNode }) {
  return (
    <button type="button" className="flex min-w-0 flex-col items-center active:opacity-60" onClick={onTap}>
      <span className="flex aspect-square w-full items-center justify-center overflow-hidden rounded-2xl bg-surface">{children}</span>
      <span className="mt-1.5 line-clamp-2 text-center text-xs/[1.3] whitespace-pre-line text-ink">{name}</span>
    </button>
  );
}
