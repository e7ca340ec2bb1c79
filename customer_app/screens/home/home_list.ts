import type { Sections } from "../../models/home_settings_responses/sections.ts";
import type { AdBannerData, GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

/** The key stays the same when ads arrive in between. */
export type HomeEntry = { key: string } & (
  | { kind: "slider" | "categoryGroup" | "banner" | "menu" | "grid"; section: Sections }
  | { kind: "ads"; ads: AdBannerData[] }
  | { kind: "paymentDue" | "ongoingOrders" | "help" }
);

const kinds = {
  slider: "slider",
  banner_group: "slider",
  category_group: "categoryGroup",
  service_group: "categoryGroup",
  banner: "banner",
  menu: "menu",
  master_categories: "grid",
  grid: "grid",
} as const;

/** What the home shows, from top to bottom. */
export function homeList(sections: readonly Sections[], ads: GroupedAds): HomeEntry[] {
  const list: HomeEntry[] = sections.flatMap((section, at) => {
    const kind = Object.hasOwn(kinds, section.item_type ?? "") && kinds[section.item_type as keyof typeof kinds];
    return kind ? [{ key: `section-${at}`, kind, section }] : [];
  });
  list.push({ key: "help", kind: "help" });
  if (list.length > 2) list.splice(2, 0, { key: "due", kind: "paymentDue" }, { key: "orders", kind: "ongoingOrders" });

  for (const [position, group] of ads) {
    const place = position.startsWith("index") ? wholeNumber(position.replace("index-", "")) : 0;
    // Never below the help card. Each group counts those that came before it.
    if (place > 0) list.splice(Math.min(place - 1, list.length - 1), 0, { key: position, kind: "ads", ads: group });
  }
  return list;
}

const wholeNumber = (text: string) => (/^\d+$/.test(text) ? Number(text) : 0);
