/*
 * Checks the made-up travel times of calls: their ranges, how often they are late, and that they
 * repeat.
 */
import { expect, test } from "vitest";
import { Line, type LineName } from "./line.ts";

/** How long 700 calls take, in whole milliseconds. */
const times = (name: LineName, seed = "") => {
  // A new line counts its calls from zero, which is why a second run gives the same times.
  const line = new Line(name, seed);
  return Array.from({ length: 700 }, () => line.next("GET /carts")).map(({ there, back }) => Math.round(there + back));
};

test("each line takes its time, and the same again for the same seed", () => {
  expect(new Set(times("none"))).toEqual(new Set([0]));
  const phone = times("phone");
  expect([Math.min(...phone) >= 50, Math.max(...phone) <= 200, new Set(phone).size > 100]).toEqual([true, true, true]);
  const late = times("bad").filter((time) => time > 200);
  // One digit allows a difference below 0.05, so roughly 65 to 135 late calls of 700 pass.
  expect(late.length / 700).toBeCloseTo(1 / 7, 1);
  expect([Math.min(...late) >= 500, Math.max(...late) <= 2000]).toEqual([true, true]);
  expect(times("phone")).toEqual(phone);
  expect(times("phone", "another")).not.toEqual(phone);
});

test("what else is under way changes no call's time", () => {
  const [alone, among] = [new Line("bad"), new Line("bad")];
  among.next("GET /settings");
  expect(among.next("GET /carts")).toEqual(alone.next("GET /carts"));
});
