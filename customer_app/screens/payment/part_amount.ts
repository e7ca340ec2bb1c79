import { realText, toNonNullDouble } from "toolkit/model.ts";
import { sumOf } from "toolkit/typed.ts";

/** What is typed into the field for a part of a bill: "৳", digits, and two after the point at most. */
export function typedAmount(typed: string, before: string, due: number): string {
  const plain = sumOf.keeps(typed);
  // Without its sign the whole text goes, unless something new was typed in its place.
  const isCleared = !typed.startsWith("৳") && plain === before.slice(1);
  const [digits = ""] = isCleared ? [] : (/^\d+\.?\d{0,2}/.exec(plain) ?? []);
  return `৳${toNonNullDouble(digits) > due ? realText(due) : digits}`;
}
