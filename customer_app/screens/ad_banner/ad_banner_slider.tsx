import useEmblaCarousel from "embla-carousel-react";
import { useEffect, useRef, useState } from "react";
import { type AdProps, PictureAd, VideoAd } from "./ad_banner_single.tsx";
import type { AdBannerData } from "./model/ad_banner_response.ts";

const pageMs = 4000;
const footerHeight = 92;

interface AdBannerSliderProps extends Omit<AdProps, "ad"> {
  ads: readonly AdBannerData[];
}

/** Several ads on one place: pictures move on by themselves, a video is played to its end first. */
export function AdBannerSlider({ ads, ratio, onTap }: AdBannerSliderProps) {
  const [frame, carousel] = useEmblaCarousel({ loop: true, duration: 35 });
  const [index, setIndex] = useState(0);
  const timer = useRef<ReturnType<typeof setInterval>>(undefined);

  /** A video elsewhere in the row doesn't hold up the picture that is shown. */
  const stopFor = (page: number) => page === carousel?.selectedScrollSnap() && clearInterval(timer.current);
  useEffect(() => {
    if (!carousel) return;
    const play = () => {
      clearInterval(timer.current);
      timer.current = setInterval(() => carousel.scrollNext(), pageMs);
    };
    const onSelect = () => {
      const page = carousel.selectedScrollSnap();
      setIndex(page);
      if (ads[page]?.contentFileType === "video") clearInterval(timer.current);
      else play();
    };
    play();
    carousel.on("select", onSelect);
    return () => {
      clearInterval(timer.current);
      carousel.off("select", onSelect);
    };
  }, [carousel, ads]);

  const isVideo = ads[index]?.contentFileType === "video";
  return (
    <div role="region" aria-roledescription="carousel">
      <div
        ref={frame}
        className="overflow-hidden transition-[height] duration-200"
        style={{ height: `calc((100vw - 32px) * ${ratio} + ${isVideo ? footerHeight : 0}px)` }}
      >
        <div className="flex">
          {ads.map((ad, at) => (
            <div key={ad.id ?? at} className="min-w-0 flex-[0_0_100%] px-4" inert={at !== index}>
              {ad.contentFileType === "video" ? (
                <VideoAd ad={ad} ratio={ratio} onTap={onTap} onDelayElapsed={() => stopFor(at)} onFinished={() => carousel?.scrollNext()} />
              ) : (
                <PictureAd ad={ad} ratio={ratio} onTap={onTap} />
              )}
            </div>
          ))}
        </div>
      </div>
      <div className="mt-2.5 flex justify-center gap-1.5" aria-hidden="true">
        {ads.map((ad, at) => (
          <span key={ad.id ?? at} className={`size-1.5 rounded-full ${at === index ? "bg-[#0F1117]" : "bg-[#0F1117]/10"}`} />
        ))}
      </div>
    </div>
  );
}
