import { realText, toNonNullDouble } from "toolkit/model.ts";

/** What is typed into the field for a part of a bill: "৳", digits, and two after the point at most. */
export function typedAmount(typed: string, before: string, due: number): { text: string; amount: number } {
  const plain = typed.replaceAll(",", "");
  // Without its sign the whole text goes, unless something new was typed in its place.
  const isCleared = !plain.startsWith("৳") && plain === before.slice(1);
  const [digits = ""] = isCleared ? [] : (/^\d+\.?\d{0,2}/.exec(plain.replace("৳", "")) ?? []);
  const amount = toNonNullDouble(digits);
  return amount > due ? { text: `৳${realText(due)}`, amount: due } : { text: `৳${digits}`, amount };
}
