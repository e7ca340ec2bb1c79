import type { Address } from "../../models/address_list_response.ts";
import type { GeoAddress } from "../../models/geo_address_response.ts";
import { escaped, houseWords, namedParts, roadWords } from "../location/named_parts.ts";

type Numbers = Record<"flat" | "house" | "road", string>;

const parts = [
  { part: "flat", label: "Flat", words: "flat|apartment|apt" },
  { part: "house", label: "House", words: houseWords },
  { part: "road", label: "Road", words: roadWords },
] as const;

/** "7/A" is "House 7/A", but "Station Road" says itself what it is. */
const named = (label: string, value: string) => (!value || /\p{L}{3}/u.test(value) ? value : `${label} ${value}`);

/** Any number after one of the words, and `known` as it may stand without one. */
function mentionOf({ label, words }: (typeof parts)[number], known: string): RegExp {
  const numbered = String.raw`\b(${words})(?![a-z])[\s.:#-]*(no[\s.:#-]*)?[\w/-]*\d[\w/-]*`;
  const asNamed = known && String.raw`|(?<!\w)${escaped(named(label, known))}(?![\w/])`;
  const atStart = known && label === "House" ? String.raw`|^\s*${escaped(known)}(?![\w/])` : "";
  return new RegExp(numbered + asNamed + atStart, "i");
}

/**
 * What the expert reads. The map's text stays as it is until the customer corrects its house or road: then it names what
 * was typed. `known` are the numbers that came with the text.
 */
export function addressText(text: string | null, known: Numbers, typed: Numbers): string | null {
  const changed = parts.filter(({ part }) => known[part].trim() !== typed[part].trim());
  // Most texts say nothing of a flat.
  if (!changed.some((one) => one.part !== "flat" || mentionOf(one, known.flat.trim()).test(text ?? ""))) return text;
  const replaced = parts.filter((one) => typed[one.part].trim() || changed.includes(one));
  return withNumbers(typed, without(replaced, text, known));
}

const without = (replaced: readonly (typeof parts)[number][], text: string | null, known: Numbers) =>
  replaced.reduce((rest, one) => rest.replace(mentionOf(one, known[one.part].trim()), ""), text ?? "");

function withNumbers(numbers: Numbers, rest: string): string {
  const others = rest.split(",").map((piece) => piece.trim());
  return [...parts.map(({ part, label }) => named(label, numbers[part].trim())), ...others].filter(Boolean).join(", ");
}

/** What is known of a place before anybody asks what lies there. */
export type KnownPlace = Partial<Pick<Address, "address" | "houseNo" | "roadNo">>;

/**
 * What lies at a place that nobody has pointed at, such as the middle of a neighbourhood. The house and the road there are
 * a stranger's, unless they are known to be the place's own.
 */
export function foundAround(place: KnownPlace, found: GeoAddress): GeoAddress {
  const named = namedParts(place.address ?? null, found);
  const own = { houseNo: place.houseNo || named.houseNo, roadNo: place.roadNo || named.roadNo };
  const numbers = ({ houseNo, roadNo }: typeof own) => ({ flat: "", house: houseNo ?? "", road: roadNo ?? "" });
  const address = withNumbers(numbers(own), without(parts, found.address, numbers(found)));
  return { ...found, ...own, address: address || (place.address ?? null) };
}
