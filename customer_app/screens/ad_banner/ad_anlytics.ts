import type { AdBannerData } from "./model/ad_banner_response.ts";
import { AdBannerRepository, type EventType } from "./repository/ad_banner_repository.ts";

export class AdAnalytics {
  static readonly adBannerRepository = new AdBannerRepository();

  static async triggerAdEvent(ad: AdBannerData, eventType: EventType): Promise<void> {
    await AdAnalytics.adBannerRepository.triggerAdEvent(ad, eventType);
  }

  /** One after the other: a screen full of ads must not crowd out its own calls. */
  static async triggerLoadAdEvent(ads: readonly AdBannerData[]): Promise<void> {
    for (const ad of ads) await AdAnalytics.triggerAdEvent(ad, "load");
  }
}
