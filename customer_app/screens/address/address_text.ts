import type { Address } from "../../models/address_list_response.ts";
import type { GeoAddress } from "../../models/geo_address_response.ts";
import type { LocationMap } from "../location/location_map.ts";
import { escaped, houseWords, namedParts, roadWords } from "../location/named_parts.ts";

type Numbers = Record<"flat" | "house" | "road", string>;
type Named = Numbers & { area: string };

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

/** "House 11, Gulshan-2" is "|house 11|gulshan 2|": its pieces in words alone. */
const outline = (text: string) =>
  `|${text
    .toLowerCase()
    .split(",")
    .flatMap((piece) => piece.match(/[\p{L}\p{M}]+|\p{N}+/gu)?.join(" ") ?? [])
    .join("|")}|`;

/**
 * Whether an address says that it lies in an area: "Gulshan 2" does in "Gulshan-2" and in "gulshan", but a "Mirpur Road"
 * runs far beyond Mirpur. Without a word for the area there is nothing to doubt.
 */
export function liesIn(address: string, area: string): boolean {
  const wanted = outline(area).slice(0, -1);
  return wanted === "|" || new RegExp(String.raw`${escaped(wanted)}( [^|]*\p{N})?\|`, "u").test(outline(address));
}

/** "Station Road, Savar" in "House 5, 12/A Station Road, Savar". */
const namesIn = (address: string) =>
  without(parts, address, { flat: "", house: "", road: "" }).replaceAll(/(^|,)\s*\d[\w/-]*/g, "$1");

const isStreet = (name: string) => new RegExp(String.raw`\b(${roadWords})\s*$`, "i").test(name);

/**
 * Whether an address names all that is written, in whatever order: "House 5, Uttara Sector 7, Dhaka" does "Sector-7 Uttara", but
 * no other sector. Numbers of houses and roads are no names.
 */
function names(address: string, written: string): boolean {
  const known = namesIn(address);
  const areas = outline(known.split(",").filter((name) => !isStreet(name)).join()).replaceAll("|", " ");
  const words = (name: string) => outline(name).match(/[\p{L}\p{M}]+( \p{N}+)*/gu) ?? [];
  const isNamed = (name: string) => liesIn(known, name) || words(name).every((word) => areas.includes(` ${word} `));
  return namesIn(written).split(",").every(isNamed);
}

/**
 * Whether what is written of a place is nothing new there: it names what the map does, or the place's own area, whatever else is
 * said beside that.
 */
export const isKnownAt = ({ address, area }: Pick<LocationMap, "address" | "area">, written: string): boolean =>
  (!!area && liesIn(namesIn(written), area)) || names([address, area].join(), written);

/**
 * What the expert reads: the map's text, with all that the customer has typed. `known` are the parts that came with the text.
 */
export function addressText(text: string | null, known: Named, typed: Named): string | null {
  const isRenamed = !names([text, known.area].join(), typed.area);
  const changed = parts.filter(({ part }) => known[part].trim() !== typed[part].trim());
  if (!isRenamed && !changed.length) return text;
  const replaced = parts.filter((one) => typed[one.part].trim() || changed.includes(one));
  const rest = without(replaced, text, known);
  return withNumbers(typed, isRenamed ? withArea(rest, known.area.trim(), typed.area) : rest);
}

/** "Mirpur 10" takes the place of "Mirpur". Another name joins the area. */
function withArea(text: string, known: string, area: string): string {
  const mention = new RegExp(String.raw`(?<!\w)${escaped(known)}(?![\w/])`, "i");
  if (!known || !mention.test(text)) return `${area}, ${text}`;
  return text.replace(mention, (own) => (mention.test(area) ? area : `${own}, ${area}`));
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
