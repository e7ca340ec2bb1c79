import { realText } from "toolkit/model.ts";
import { type Campaign, CampaignResponse } from "../models/campaign_response.ts";
import { NotiResponse } from "../models/notification_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type OnError = (message: string) => void;

const failureText = "An Error Has Occurred!";
const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

export class InboxRepository {
  /** No campaigns at all count as an error. */
  async getCampaigns(
    onError: OnError,
    onSuccess: (campaigns: Campaign[]) => void,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    let reply: CampaignResponse;
    try {
      const query = { lat: realText(latitude), lng: realText(longitude) };
      reply = CampaignResponse.fromJson(await ApiClient.get(UrlUtils.campaigns, query));
    } catch (error) {
      return onError(textOf(error));
    }
    if (reply.code === 200 && reply.campaigns?.length) onSuccess(reply.campaigns);
    else onError(reply.message ?? failureText);
  }

  async getNotifications(customerId: string, onError: OnError, onSuccess: (reply: NotiResponse) => void): Promise<void> {
    let reply: NotiResponse;
    try {
      const query = { remember_token: await SharedPreference.getValue("remember") };
      reply = NotiResponse.fromJson(await ApiClient.get(UrlUtils.notifications(customerId), query));
    } catch (error) {
      return onError(textOf(error));
    }
    if (reply.code === 200) onSuccess(reply);
    else onError(reply.message ?? failureText);
  }
}
