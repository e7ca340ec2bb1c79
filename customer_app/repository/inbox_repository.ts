import { realText } from "toolkit/model.ts";
import { type Campaign, CampaignResponse } from "../models/campaign_response.ts";
import { NotiResponse } from "../models/notification_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { generalError, handOver } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => void;

export class InboxRepository {
  /** No campaigns at all count as an error. */
  async getCampaigns(
    onError: OnError,
    onSuccess: (campaigns: Campaign[]) => void,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    const call = ApiClient.get(UrlUtils.campaigns, { lat: realText(latitude), lng: realText(longitude) });
    await handOver(CampaignResponse, call, onError, ({ campaigns, message }) =>
      campaigns?.length ? onSuccess(campaigns) : onError(message ?? generalError),
    );
  }

  async getNotifications(customerId: string, onError: OnError, onSuccess: (reply: NotiResponse) => void): Promise<void> {
    const query = { remember_token: await SharedPreference.getValue("remember") };
    await handOver(NotiResponse, ApiClient.get(UrlUtils.notifications(customerId), query), onError, onSuccess);
  }
}
