import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import type { Sections } from "../../../models/home_settings_responses/sections.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting, idIn } from "../home_settings_routing.tsx";

/** One wide picture: the section's first item. */
export function HomeSettingsBanner({ section, source }: { section: Sections; source: string }) {
  const item = section.data?.[0];
  if (!item || item.target_type === "info_call") return null;
  const open = () => {
    EventsTracker.setLogForTapBannerAtHome({
      banner_index: 0,
      banner_name: item.name,
      medium: source,
      target_id: idIn(item.target_id),
      target_type: item.target_type,
    });
    void HomeSettingsRouting.onHomeSettingsItemClick(item);
  };
  return (
    <div className="mx-4" style={{ aspectRatio: 1 / (section.ratio || 0.5) }}>
      <BaseInkWell radius={8} className="size-full" label={item.name ?? "Banner"} onTap={open}>
        {ImageViewerUtil.networkImageWithShimmer(8, CacheClearUtils.isValidUrl(item.app_banner))}
      </BaseInkWell>
    </div>
  );
}
