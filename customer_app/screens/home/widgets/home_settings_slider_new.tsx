import { useEffect } from "react";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { useSlideShow } from "toolkit/ui/slide_show.ts";
import type { Data } from "../../../models/home_settings_responses/data.ts";
import type { Sections } from "../../../models/home_settings_responses/sections.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { EventBusUtils, SliderOffManage } from "../../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { Network } from "../../../utils/networking/network.ts";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { VideoPlayerWidget } from "../../../widgets/video_player_widget.tsx";
import { HomeSettingsRouting, idIn } from "../home_settings_routing.tsx";

interface HomeSettingsSliderProps {
  section: Sections;
  /** The screen before the home. */
  source: string;
}

/** Wide pictures and films that take turns. */
export function HomeSettingsSlider({ section, source }: HomeSettingsSliderProps) {
  const items = section.data ?? [];
  const ratio = section.ratio || 0.5;
  const { frame, show, index, isPainted } = useSlideShow();
  useEffect(
    () => EventBusUtils.getInstance().on(SliderOffManage, ({ isTrue }) => (isTrue ? show.play() : show.stop())),
    [show],
  );
  // A film that has begun holds the row; the next page sets it going again.
  useEffect(() => show.play(), [show, index]);

  const open = async (item: Data, at: number) => {
    EventsTracker.setLogForTapBannerAtHome({
      banner_index: at,
      banner_name: item.name,
      medium: source,
      target_id: idIn(item.target_id),
      target_type: item.target_type,
    });
    if (await Network.instance.checkNetworkWithToast()) await HomeSettingsRouting.onHomeSettingsItemClick(item);
  };

  if (!items.length) return null;
  return (
    <section aria-label={section.name ?? "Highlights"} aria-roledescription="carousel" className="relative">
      <div ref={frame} className="overflow-hidden">
        <div className="flex">
          {items.map((item, at) => (
            <div key={at} className="min-w-0 flex-[0_0_100%] px-4" inert={at !== index}>
              <div className="relative overflow-hidden rounded-2xl" style={{ aspectRatio: 1 / ratio }}>
                {item.is_video === 1 && at === index ? (
                  <Film item={item} onInitialized={() => show.stop()} onFinished={() => show.next()} onTap={() => void open(item, at)} />
                ) : (
                  <BaseInkWell className="size-full" label={item.name ?? "Banner"} onTap={() => void open(item, at)}>
                    {(isPainted || at === 0) && ImageViewerUtil.networkImageWithShimmer(0, CacheClearUtils.isValidUrl(item.app_banner))}
                  </BaseInkWell>
                )}
              </div>
            </div>
          ))}
        </div>
      </div>
      <div className="pointer-events-none absolute inset-x-0 bottom-2.5 flex justify-center gap-1" aria-hidden="true">
        {items.map((_, at) => (
          <span
            key={at}
            className={`size-1.5 rounded-full border border-white/60 ${at === index ? "bg-ink" : "bg-ink/10"}`}
          />
        ))}
      </div>
    </section>
  );
}

interface FilmProps {
  item: Data;
  onInitialized: () => void;
  onFinished: () => void;
  onTap: () => void;
}

/** The lower edge belongs to the player's own controls. */
function Film({ item, onTap, ...player }: FilmProps) {
  return (
    <>
      <VideoPlayerWidget
        videoUrl={CacheClearUtils.isValidUrl(item.video?.link)}
        poster={CacheClearUtils.isValidUrl(item.app_banner)}
        width="100%"
        height="100%"
        {...player}
      />
      <button type="button" aria-label={item.name ?? "Video"} className="absolute inset-x-0 top-0 bottom-14" onClick={onTap} />
    </>
  );
}
