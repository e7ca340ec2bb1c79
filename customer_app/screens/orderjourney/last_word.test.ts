import { expect, test } from "vitest";
import type { LineKey } from "./cart_comparison.ts";
import { lastWord, say, type Words } from "./last_word.ts";

const [stove, sofa, cleaning]: [LineKey, LineKey, LineKey] = ["22/300/", "7/703/", "7/12/"];
const all = [stove, sofa, cleaning];
const isSame = (one: string, other: string) => one === other;

type Said = [word: string, ...services: LineKey[]];
test.each<[string, Said[], string[]]>([
  ["for the stove", [["Ammu", stove]], ["Ammu", "home", "home"]],
  ["for two", [["Ammu", stove, sofa]], ["Ammu", "Ammu", "home"]],
  ["for two, one after the other", [["Ammu", stove], ["Ammu", sofa]], ["Ammu", "Ammu", "home"]],
  ["for each of two", [["Ammu", stove], ["office", sofa]], ["Ammu", "home", "home"]],
  ["for the cart, after the stove", [["Ammu", stove], ["gym", ...all]], ["gym", "gym", "gym"]],
  ["for the stove, as for the cart", [["Ammu", stove], ["home", stove], ["gym", ...all]], ["gym", "gym", "gym"]],
])("what was last said %s is shown for the stove, with the sofa, and for the whole cart", (_, said, shown) => {
  const first: Words<string> = { ofCart: "home" };
  const words = said.reduce((before, [word, ...services]) => say(before, word, { selected: services, all: services.length === all.length ? all : undefined, isSame }), first);
  expect([[stove], [stove, sofa], all].map((services) => lastWord(words, services, isSame))).toEqual(shown);
});

test("what isn't selected keeps what was said for it, also with the whole cart", () => {
  const words = say({ ofCart: "home", own: { [stove]: "Ammu" }, added: [sofa, cleaning] }, "gym", { selected: [cleaning], all, isSame });
  expect(all.map((service) => lastWord(words, [service], isSame))).toEqual(["Ammu", "home", "gym"]);
  expect(words.added).toEqual([]);
});
