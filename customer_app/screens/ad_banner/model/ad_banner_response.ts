import { groupBy } from "toolkit/group_by.ts";
import { int, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Client = model({
  id: optional(int),
  name: optional(text),
  logo: optional(text),
  description: optional(text),
  website: optional(text),
});
export type Client = Model<typeof Client>;

export const Product = model({
  id: optional(int),
  name: optional(text),
  description: optional(text),
  link: optional(text),
});
export type Product = Model<typeof Product>;

const record = model({
  product: maybe(Product),
  client: maybe(Client),
  id: optional(int),
  title: optional(text),
  description: optional(text),
  /** The address of the picture or the video. */
  content: optional(text),
  /** "video", or anything else for a picture. */
  contentFileType: optional(text),
  /** "small", "medium" or "jumbo". */
  contentSize: optional(text),
  link: optional(text),
  placement: optional(text),
  /** Where on the screen: "index-1", "index-2" and so on. */
  position: optional(text),
  startsAt: optional(text),
  endsAt: optional(text),
  clientLogo: ["client_logo", optional(text)],
});
export type AdBannerData = Model<typeof record>;
/** The ads of each position. */
export type GroupedAds = ReadonlyMap<string, AdBannerData[]>;

export const AdBannerData = {
  ...record,

  /** Ads for a place that has no "index" are shown nowhere. */
  filterByPosition(ads: readonly AdBannerData[] | undefined): GroupedAds {
    return groupBy(
      (ads ?? []).filter(({ position }) => position?.includes("index")),
      ({ position }) => position!,
    );
  },

  getTopPositionAdd: (ads: GroupedAds | undefined) => ads?.get("index-1") ?? [],
  getMiddlePositionAdd: (ads: GroupedAds | undefined) => ads?.get("index-2") ?? [],
  getBottomPositionAdd: (ads: GroupedAds | undefined) => ads?.get("index-3") ?? [],
};
