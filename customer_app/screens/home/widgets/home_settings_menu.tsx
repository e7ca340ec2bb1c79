import type { Data } from "../../../models/home_settings_responses/data.ts";
import type { Sections } from "../../../models/home_settings_responses/sections.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting, idIn } from "../home_settings_routing.tsx";
import { SectionHeading } from "./section_heading.tsx";

/** A row of square pictures that scrolls sideways. */
export function HomeSettingsMenu({ section, source }: { section: Sections; source: string }) {
  if (!section.data?.length) return null;
  const open = (item: Data) => {
    EventsTracker.setLogForSelectMenuAtHome({ id: idIn(item.target_id), medium: source, name: item.name, type: item.target_type });
    void HomeSettingsRouting.onHomeSettingsItemClick(item);
  };
  return (
    <section>
      <SectionHeading title={section.name || "Running Campaign"} />
      <div className="flex h-[120px] gap-3 overflow-x-auto px-4 [scrollbar-width:none]">
        {section.data.map((item, at) => (
          <div key={at} className="shrink-0">
            {ImageViewerUtil.networkImageWithShimmer(8, CacheClearUtils.isValidUrl(item.icon), {
              width: 120,
              height: 120,
              label: item.name ?? "Campaign",
              onTap: () => open(item),
            })}
          </div>
        ))}
      </div>
    </section>
  );
}
