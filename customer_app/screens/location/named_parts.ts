import type { GeoAddress } from "../../models/geo_address_response.ts";

/** What stands before its number in an address. */
export const houseWords = "house|holding|plot|h";
export const roadWords = "road|rd|street|st|lane|avenue|ave|r";

export const escaped = (text: string) => text.replaceAll(/[.*+?^${}()|[\]\\]/g, String.raw`\$&`);

/** A bare number may also be a quarter's, a floor's or a postcode: it counts only after one of the words. */
function names(place: string, before: string, value: string | null | undefined): boolean {
  const wanted = value?.trim();
  if (!wanted) return false;
  const start = /^\d/.test(wanted) ? String.raw`(${before})[\s.:#-]*(no[\s.:#-]*)?` : String.raw`(^|\W)`;
  return new RegExp(String.raw`${start}${escaped(wanted)}(?![\w/])`, "i").test(place.trim());
}

/**
 * What lies at a place, without the house and the road that the place doesn't name: in the middle of a neighbourhood
 * they are a stranger's.
 */
export function namedParts(place: string | null, found: GeoAddress | undefined): Omit<GeoAddress, "address"> {
  const { houseNo = null, roadNo = null, area = null } = found ?? {};
  const text = place ?? "";
  return {
    houseNo: names(text, String.raw`^|\b(${houseWords})`, houseNo) ? houseNo : null,
    roadNo: names(text, String.raw`\b(${roadWords})`, roadNo) ? roadNo : null,
    area,
  };
}
