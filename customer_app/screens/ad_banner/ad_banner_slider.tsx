/*
 * Shows several ads as slides and keeps the automatic turning in step with them. The `index` from
 * `useSlideShow` decides which video is mounted, how high the frame is and which dot is dark. A
 * playable video stops the show, and its end starts it again through `goOn`.
 */
import { useEffect } from "react";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import { useSlideShow } from "toolkit/ui/slide_show.ts";
import placeholder from "../../assets/images/service_place_holder.svg";
import { CacheClearUtils } from "../../utils/cache_clear_utils.ts";
import { type AdProps, isVideo, PictureAd, VideoAd } from "./ad_banner_single.tsx";
import type { AdBannerData } from "./model/ad_banner_response.ts";

/**
 * Pixels added for a video's footer. At a container width of 392 and a ratio of 0.56, a picture
 * gets (392 - 32) * 0.56 = 201.6px and a video 293.6px.
 */
const footerHeight = 92;

interface AdBannerSliderProps extends Omit<AdProps, "ad"> {
  ads: readonly AdBannerData[];
}

/** Several ads on one place: pictures move on by themselves, a video is played to its end first. */
export function AdBannerSlider({ ads, ratio, onTap }: AdBannerSliderProps) {
  const { frame, show, index } = useSlideShow();
  const showsVideo = isVideo(ads[index]);
  // A video without a usable address has no end to wait for, so the show keeps running.
  const waitsForVideo = showsVideo && CacheClearUtils.isValidUrl(ads[index]?.content) !== "";
  // `index` must stay in the list: between two videos `waitsForVideo` remains true, and without it
  // the show that `goOn` has started wouldn't be stopped for the second.
  useEffect(() => (waitsForVideo ? show.stop() : show.play()), [show, index, waitsForVideo]);
  const goOn = () => {
    // A video can fail before there is anything to turn: the slides then move on in their time.
    show.play();
    show.next();
  };
  return (
    <div role="region" aria-roledescription="carousel" className="@container">
      <div
        ref={frame}
        className="overflow-hidden transition-[height] duration-200"
        style={{ height: `calc((100cqw - 32px) * ${ratio} + ${showsVideo ? footerHeight : 0}px)` }}
      >
        <div className="flex">
          {ads.map((ad, at) => (
            <div key={ad.id ?? at} className="min-w-0 flex-[0_0_100%] px-4" inert={at !== index}>
              {!isVideo(ad) ? (
                <PictureAd ad={ad} ratio={ratio} onTap={onTap} />
              ) : at === index ? (
                <VideoAd ad={ad} ratio={ratio} onTap={onTap} onFinished={goOn} />
              ) : (
                <Shimmer picture={placeholder} className="rounded-2xl" style={{ aspectRatio: 1 / ratio }} />
              )}
            </div>
          ))}
        </div>
      </div>
      <div className="mt-2.5 flex justify-center gap-1.5" aria-hidden="true">
        {ads.map((ad, at) => (
          <span key={ad.id ?? at} className={`size-1.5 rounded-full ${at === index ? "bg-ink" : "bg-ink/10"}`} />
        ))}
      </div>
    </div>
  );
}
