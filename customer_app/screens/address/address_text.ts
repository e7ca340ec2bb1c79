import type { Address } from "../../models/address_list_response.ts";
import { renameParts } from "../../models/address_parts.ts";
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

const unnumbered: Numbers = { flat: "", house: "", road: "" };

const isNumbered = (text: string): boolean => parts.some((one) => mentionOf(one, "").test(text));

/** "Station Road, Savar" in "House 5, 12/A Station Road, Savar 1340". */
const namesIn = (address: string) => without(parts, address, unnumbered).replaceAll(/(^|,)\s*\d[\w/-]*|\b\d{4}\b/g, "$1");

const isStreet = (name: string) => new RegExp(String.raw`\b(${roadWords})\s*$`, "i").test(name);

/**
 * The pieces of a text that name nothing but what an address does, in whatever order: "House 5, Uttara Sector 7, Dhaka" says
 * "Sector-7 Uttara", too, but names no other sector.
 */
function namedBy(address: string, written: string): { said: string[]; isAll: boolean } {
  const known = namesIn(address);
  const areas = outline(known.split(",").filter((name) => !isStreet(name)).join()).replaceAll("|", " ");
  const words = (name: string) => outline(name).match(/[\p{L}\p{M}]+( \p{N}+)*/gu) ?? [];
  const pieces = namesIn(written).split(",");
  const said = pieces.filter((name) => liesIn(known, name) || words(name).every((word) => areas.includes(` ${word} `)));
  return { said, isAll: said.length === pieces.length };
}

/**
 * Whether what is written of a place is nothing new there: it names what the map does, or the place's own area, whatever else is
 * said beside that.
 */
export function isKnownAt({ address, area }: Pick<LocationMap, "address" | "area">, written: string): boolean {
  const { said, isAll } = namedBy([address, area, "Bangladesh"].join(), written);
  return isAll || (!!area && (liesIn(namesIn(written), area) || namedBy(said.join(), area).isAll));
}

/**
 * What the expert reads: the text of the place, with all that the customer has typed. `known` are the parts that came with the text.
 * The area of a saved address is the customer's own word: it goes when they give another one.
 */
export function addressText(text: string | null, known: Named, typed: Named, { isSaved = false } = {}): string | null {
  const whole = [text, known.area].join();
  // Somebody may write a road beside the area.
  const isSaid = isNumbered(typed.area) ? liesIn(whole, typed.area) : namedBy(whole, typed.area).isAll;
  const isRenamed = !isSaid || (isSaved && !namedBy(typed.area, known.area).isAll && !namedBy(known.area, typed.area).isAll);
  const changed = parts.filter(({ part }) => known[part].trim() !== typed[part].trim());
  // Most texts say nothing of a flat.
  if (!isRenamed && !changed.some((one) => one.part !== "flat" || mentionOf(one, known.flat.trim()).test(text ?? ""))) {
    return changed.length ? withNumbers({ ...unnumbered, flat: typed.flat }, text ?? "") : text;
  }
  const replaced = parts.filter((one) => typed[one.part].trim() || changed.includes(one));
  const rest = without(replaced, text, known);
  return withNumbers(typed, isRenamed ? withArea(rest, known.area.trim(), typed.area, isSaved) : rest);
}

/** The text of a place. What the map knows there joins the customer's own words, unless they say it. */
export function completed(place: LocationMap): string | null {
  const { address = null, pinAddress = address, house_no: houseNo = null, road_no: roadNo = null } = place;
  if (pinAddress === address) return address;
  const said = namedParts(address, { address, houseNo, roadNo, area: null });
  return addressText(address, renameParts(said, "address", "form"), renameParts(place, "place", "form"));
}

/** "Mirpur 10" takes the place of "Mirpur". Another name joins the map's area, and takes the place of a saved one. */
function withArea(text: string, known: string, area: string, isSaved: boolean): string {
  const pieces = text.split(",").filter((piece) => piece.trim());
  // "Banani DOHS" is another place than Banani.
  const isKnown = (piece: string) => outline(known).includes(outline(piece));
  const others = pieces.filter((piece) => !isKnown(piece));
  const fresh = area.split(",").filter((name) => !liesIn(others.join(), name)).join();
  const whole = isSaved || namedBy([...others, fresh].join(), known).isAll ? fresh : `${known}, ${fresh}`;
  const places = [pieces.findIndex(isKnown), others.findIndex((piece) => namesIn(piece).trim() && !isStreet(piece)), others.length];
  return others.toSpliced(places.find((at) => at >= 0)!, 0, whole).join();
}

const without = (replaced: readonly (typeof parts)[number][], text: string | null, known: Numbers) =>
  replaced.reduce((rest, one) => rest.replace(mentionOf(one, known[one.part].trim()), ""), text ?? "");

function withNumbers(numbers: Numbers, rest: string): string {
  const others = rest.split(",").map((piece) => piece.trim());
  return [...parts.map(({ part, label }) => named(label, numbers[part].trim())), ...others].filter(Boolean).join(", ");
}

/** What is known of a place before anybody asks what lies there. */
export type KnownPlace = Partial<Pick<Address, "address" | "houseNo" | "roadNo">> & Pick<LocationMap, "isRough">;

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
