import { int, list, looseInt, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

export const Campaign = model({
  id: ["id", orNull(looseInt)],
  isCampaign: ["is_campaign", orNull(looseInt)],
  /** Of the category, service, offer … that the campaign leads to. */
  typeId: ["type_id", orNull(looseInt)],
  appBanner: ["app_banner", orNull(text)],
  shortDescription: ["short_description", orNull(text)],
  targetLink: ["target_link", orNull(text)],
  title: ["title", orNull(text)],
  /** "none" leads nowhere. */
  type: ["type", orNull(text)],
});
export type Campaign = Model<typeof Campaign>;

export const CampaignResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  campaigns: ["campaigns", maybe(list(Campaign))],
});
export type CampaignResponse = Model<typeof CampaignResponse>;
