import { clock } from "toolkit/clock.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { send } from "toolkit/http.ts";
import { list } from "toolkit/model.ts";
import { ApiClient } from "../../../utils/networking/api_client.ts";
import { UrlUtils } from "../../../utils/networking/url_utils.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { AdBannerData } from "../model/ad_banner_response.ts";

export type EventType = "click" | "load" | "view";

/** The ads of a place, and what becomes of them. Nothing here fails: without ads a screen is only shorter. */
export class AdBannerRepository {
  async getAdBanners(placement: string): Promise<AdBannerData[]> {
    try {
      const query = { placement, product: FlavourConfig.variables.ad_product_id };
      return list(AdBannerData).read(await ApiClient.get(UrlUtils.getAds, query));
    } catch {
      return [];
    }
  }

  async triggerAdEvent(ad: AdBannerData, eventType: EventType): Promise<unknown> {
    const body = {
      ad: ad.id,
      eventType,
      device: "mobile",
      userID: await SharedPreference.getValue("user_id"),
      userIP: await this.getIpAddress(),
      createdAt: clock.now().toISOString(),
    };
    const known = Object.fromEntries(Object.entries(body).filter(([, value]) => value !== undefined && value !== null));
    return ApiClient.post(UrlUtils.createAdEvent, undefined, known).catch(() => null);
  }

  /** As the internet sees the phone. */
  async getIpAddress(): Promise<string | null> {
    try {
      // Not by `fetch`: on a phone the page may not read what another host answers.
      const limits = { connectTimeoutMs: 5_000, receiveTimeoutMs: 5_000 };
      const { body } = await send({ method: "GET", url: FlavourConfig.text("public_ip_url"), headers: {}, ...limits });
      const address = String(body).trim();
      return /^[\da-f.:]{3,45}$/i.test(address) ? address : null;
    } catch {
      return null;
    }
  }
}
