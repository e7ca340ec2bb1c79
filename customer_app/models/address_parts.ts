import type { Address } from "./address_list_response.ts";

/**
 * What the address form asks for. Each part has one name in the form, one in a chosen place and for the services, and one in an
 * `Address`. A new part is a line here and a field on the form.
 */
const parts = [
  { form: "flat", place: "flat_no", address: "flatNo" },
  { form: "house", place: "house_no", address: "houseNo" },
  { form: "road", place: "road_no", address: "roadNo" },
  { form: "area", place: "area", address: "area" },
  { form: "landmark", place: "landmark", address: "landmark" },
] as const satisfies { form: string; place: string; address: keyof Address }[];

type Naming = keyof (typeof parts)[number];

/** All parts, by their names in a form, a place or an `Address`. */
export type PartsIn<N extends Naming, Value = string> = Record<(typeof parts)[number][N], Value>;

/** The same parts under other names. A missing one has no text. */
export function renameParts<From extends Naming, To extends Naming>(
  known: Partial<PartsIn<From, string | null>>,
  from: From,
  to: To,
): PartsIn<To> {
  const texts: Record<string, string | null | undefined> = known;
  return Object.fromEntries(parts.map((part) => [part[to], texts[part[from]] ?? ""])) as PartsIn<To>;
}
