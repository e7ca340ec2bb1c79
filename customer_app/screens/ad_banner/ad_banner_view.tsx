/*
 * Chooses how the ads of a place appear: nothing, a single ad or a slider. One ratio is worked out
 * for them all and passed down together with the handler for taps.
 */
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CommonWebView } from "../screens.tsx";
import { AdAnalytics } from "./ad_anlytics.ts";
import { AdBannerSingle, isVideo } from "./ad_banner_single.tsx";
import { AdBannerSlider } from "./ad_banner_slider.tsx";
import type { AdBannerData } from "./model/ad_banner_response.ts";

const heights = new Map([
  ["small", 0.25],
  ["medium", 0.42],
  ["jumbo", 0.67],
]);

/** Height by width, the same for all ads of a place. */
function heightOf(ads: readonly AdBannerData[]): number {
  // The first ad's size decides: "jumbo" before "medium" gives 0.67 for both. One video among
  // them, or an unknown size, makes it 0.56.
  return (!ads.some(isVideo) && heights.get(ads[0]?.contentSize ?? "")) || 0.56;
}

function onClickAction(ad: AdBannerData): void {
  // Not waited for, so the page opens without delay. An ad without a link still reports its click.
  void AdAnalytics.triggerAdEvent(ad, "click");
  if (ad.link) void NavigationUtil.goToNextScreenWithFading(<CommonWebView title="" url={ad.link} />);
}

/** The ads of one place on a screen. Takes no room without any. */
export function AdBannerView({
  ads,
  padding = "0 0 24px",
}: {
  ads: readonly AdBannerData[];
  padding?: string;
}) {
  const [ad] = ads;
  if (!ad) return null;
  const ratio = heightOf(ads);
  return (
    <aside aria-label="Advertisement" style={{ padding }}>
      {ads.length === 1 ? (
        <AdBannerSingle ad={ad} ratio={ratio} onTap={onClickAction} />
      ) : (
        <AdBannerSlider ads={ads} ratio={ratio} onTap={onClickAction} />
      )}
    </aside>
  );
}
