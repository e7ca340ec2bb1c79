import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import type { AdBannerData } from "../model/ad_banner_response.ts";

/** Who advertises below a video. A tap on the logo does nothing. */
export function VideoFooterWidget({ ad, onTap }: { ad: AdBannerData; onTap: (ad: AdBannerData) => void }) {
  return (
    <div className="flex items-center gap-3 p-3">
      {ImageViewerUtil.networkImageWithShimmer(8, CacheClearUtils.isValidUrl(ad.clientLogo), { width: 48, height: 48 })}
      <BaseInkWell className="min-w-0 flex-1" onTap={() => onTap(ad)}>
        <span className="flex items-center gap-2">
          <span className="min-w-0 flex-1">
            <span className="block truncate text-sm font-bold">{ad.title}</span>
            <span className="block truncate text-xs text-ink-muted">{ad.description}</span>
          </span>
          <ChevronRightIcon size={20} />
        </span>
      </BaseInkWell>
    </div>
  );
}
