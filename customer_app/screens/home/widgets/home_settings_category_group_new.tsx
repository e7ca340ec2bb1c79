import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import type { Data } from "../../../models/home_settings_responses/data.ts";
import type { Sections } from "../../../models/home_settings_responses/sections.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting, idIn } from "../home_settings_routing.tsx";
import { HeadingLink, SectionHeading } from "./section_heading.tsx";

/** The first two or four members of a group as large pictures; the rest is behind "See All". */
export function HomeSettingsCategoryGroupNew({ section }: { section: Sections }) {
  const items = section.data ?? [];
  if (!items.length) return null;
  const id = idIn(section.item_id);

  const open = (item: Data) => {
    EventsTracker.setLogForSelectSecondaryCategoryAtHome({
      category_group_id: id,
      category_group_name: section.name,
      master_category_id: id,
      master_category_name: section.name,
      secondary_category_id: idIn(item.target_id),
      secondary_category_name: item.name,
    });
    void HomeSettingsRouting.onHomeSettingsItemClick(item);
  };
  const seeAll = () => {
    EventsTracker.setLogForSelectCategoryGroupViewAllAtHome({ id, type: section.item_type });
    if (section.item_type === "category_group") HomeSettingsRouting.goToCategoryGroup(true, id);
    else if (section.item_type === "master_categories") HomeSettingsRouting.goToCategoryGroup(false, id);
    else if (section.item_type === "service_group") HomeSettingsRouting.goToServiceGroup(id);
  };

  return (
    <section>
      <SectionHeading title={section.name ?? ""}>
        <HeadingLink text="See All" onTap={seeAll} />
      </SectionHeading>
      <div className="mx-4 grid grid-cols-2 gap-2.5">
        {items.slice(0, items.length > 3 ? 4 : 2).map((item, at) => (
          <BaseInkWell key={at} radius={16} className="aspect-square" onTap={() => open(item)}>
            {ImageViewerUtil.networkImageWithShimmer(0, CacheClearUtils.isValidUrl(item.app_thumb))}
            <span className="absolute inset-0 bg-black/26" />
            <span className="absolute top-3 left-3 line-clamp-3 w-[100px] text-sm/[1.3] font-semibold text-white [filter:drop-shadow(0_0_1px_rgb(0_0_0/0.4))_drop-shadow(0_1px_5px_rgb(0_0_0/0.6))]">{item.name}</span>
          </BaseInkWell>
        ))}
      </div>
    </section>
  );
}
