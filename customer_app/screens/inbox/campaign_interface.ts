/*
 * Declares the outcomes a listener can be told of when campaigns are loaded.
 */
import type { Campaign } from "../../models/campaign_response.ts";

export interface CampaignInterface {
  noInternet(): void;
  onCampaignError(): void;
  onCampaignSuccess(campaigns: Campaign[]): void;
}
