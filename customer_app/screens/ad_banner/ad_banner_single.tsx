/*
 * Draws one ad as a picture or a video and reports when it has been viewed. `AdBannerSingle`
 * chooses between the two, and the slider uses the same parts for its slides. A picture counts as
 * viewed once it is fully visible, a video when the player calls `onFiveSeconds`. Taps go up
 * through `onTap`, from the picture itself or from the footer below a video.
 */
import { useRef } from "react";
import { CacheClearUtils } from "../../utils/cache_clear_utils.ts";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { VideoPlayerWidget } from "../../widgets/video_player_widget.tsx";
import { AdAnalytics } from "./ad_anlytics.ts";
import type { AdBannerData } from "./model/ad_banner_response.ts";
import { useFullyVisible } from "./use_fully_visible.ts";
import { VideoFooterWidget } from "./widgets/video_footer_widget.tsx";

export interface AdProps {
  ad: AdBannerData;
  /** Height by width. */
  ratio: number;
  onTap: (ad: AdBannerData) => void;
}

export const isVideo = (ad: AdBannerData | undefined) => ad?.contentFileType === "video";

export function AdBannerSingle({ ad, ratio, onTap }: AdProps) {
  return (
    <div className="mx-4">
      {isVideo(ad) ? <VideoAd ad={ad} ratio={ratio} onTap={onTap} replay /> : <PictureAd ad={ad} ratio={ratio} onTap={onTap} />}
    </div>
  );
}

/**
 * CSS wants width by height, hence the inverse: a ratio of 0.25 becomes an aspect ratio of 4.
 */
export function PictureAd({ ad, ratio, onTap }: AdProps) {
  const picture = useRef<HTMLDivElement>(null);
  // The hook also tells when the visibility ends, which is ignored here. An ad that comes back
  // into view is reported again.
  useFullyVisible(picture, (isVisible) => isVisible && void AdAnalytics.triggerAdEvent(ad, "view"));
  return (
    <div ref={picture} style={{ aspectRatio: 1 / ratio }} className="[&>*]:size-full">
      {ImageViewerUtil.networkImageWithShimmer(16, CacheClearUtils.isValidUrl(ad.content), {
        width: "100%",
        height: "100%",
        label: ad.title ?? "Advertisement",
        onTap: () => onTap(ad),
      })}
    </div>
  );
}

interface VideoAdProps extends AdProps {
  replay?: boolean;
  onFinished?: () => void;
}

/**
 * `player` holds just `replay` and `onFinished`: a single ad sets the first, the slider the
 * second.
 */
export function VideoAd({ ad, ratio, onTap, ...player }: VideoAdProps) {
  return (
    <div className="overflow-hidden rounded-2xl bg-white shadow-[0_2px_10px_rgb(20_26_51/0.12)]">
      <div style={{ aspectRatio: 1 / ratio }}>
        <VideoPlayerWidget
          videoUrl={CacheClearUtils.isValidUrl(ad.content)}
          width="100%"
          height="100%"
          onFiveSeconds={() => void AdAnalytics.triggerAdEvent(ad, "view")}
          {...player}
        />
      </div>
      <VideoFooterWidget ad={ad} onTap={onTap} />
    </div>
  );
}
