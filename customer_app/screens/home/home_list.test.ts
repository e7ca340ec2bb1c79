/*
 * Writes the entries of homeList as one line of text and compares it with the expected order. Each
 * row gives section types, ad positions and that line. An ad's id is its index among the
 * positions, so "ads 0+1" is one entry holding the first two ads.
 */
import { expect, test } from "vitest";
import { Sections } from "../../models/home_settings_responses/sections.ts";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { homeList } from "./home_list.ts";

/** Sections by their type and ads by their position, as the home lists them. */
function listed(types: string[], positions: string[] = []): string {
  const sections = types.map((item_type) => Sections.fromJson({ item_type }));
  const ads = AdBannerData.filterByPosition(positions.map((position, id) => AdBannerData.fromJson({ id, position })));
  return homeList(sections, ads)
    .map((entry) => (entry.kind === "ads" ? `ads ${entry.ads.map(({ id }) => id).join("+")}` : entry.kind))
    .join(", ");
}

// In the row with index-1 and index-3 the first ad goes to the top, and the second becomes the
// third entry of the list that already holds the first, so it lands between menu and grid.
test.each([
  ["unknown types are left out", ["menu", "carpet", "grid"], [], "menu, grid, paymentDue, ongoingOrders, help"],
  ["a single section leaves no room for the cards", ["banner"], [], "banner, help"],
  ["nothing but help", [], ["index-1"], "ads 0, help"],
  [
    "the cards follow the second section",
    ["slider", "banner_group", "service_group"],
    [],
    "slider, slider, paymentDue, ongoingOrders, categoryGroup, help",
  ],
  [
    "each ad counts those before it",
    ["menu", "grid"],
    ["index-1", "index-3"],
    "ads 0, menu, ads 1, grid, paymentDue, ongoingOrders, help",
  ],
  ["ads of one place stay together", ["menu"], ["index-2", "index-2"], "menu, ads 0+1, help"],
  ["no ad lands after the help", ["menu"], ["index-40"], "menu, ads 0, help"],
  ["ads without a usable place are left out", ["menu"], ["index-0", "index-first", "top", "my-index-1"], "menu, help"],
])("%s", (_, types, positions, list) => {
  expect(listed(types, positions)).toBe(list);
});
