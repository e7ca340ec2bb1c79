/*
 * Reads the campaigns for a place and the notifications of a customer. Campaigns are asked for
 * with the point alone, while notifications run through `asCustomer`, with the id in the URL and
 * the token in the query.
 */
import { CampaignResponse } from "../models/campaign_response.ts";
import { NotiResponse } from "../models/notification_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { asCustomer, ask, type Reply } from "./reply.ts";

export class InboxRepository {
  getCampaigns(place: Place): Promise<Reply<CampaignResponse>> {
    return ask(CampaignResponse, ApiClient.get(UrlUtils.campaigns, placeTexts(place)));
  }

  getNotifications(): Promise<Reply<NotiResponse>> {
    return asCustomer(({ id, token }) =>
      ask(NotiResponse, ApiClient.get(UrlUtils.notifications(id), { remember_token: token })),
    );
  }
}
