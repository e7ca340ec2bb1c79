import { escaped, houseWords, roadWords } from "../location/named_parts.ts";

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
  let rest = text ?? "";
  for (const one of parts) {
    if (typed[one.part].trim() || changed.includes(one)) rest = rest.replace(mentionOf(one, known[one.part].trim()), "");
  }
  const others = rest.split(",").map((piece) => piece.trim());
  return [...parts.map(({ part, label }) => named(label, typed[part].trim())), ...others].filter(Boolean).join(", ");
}
