import { expect, test } from "vitest";
import { isEcho } from "./tap_echo.ts";

const place = { clientX: 100, clientY: 700 };
const touch = { pointerType: "touch", ...place };
let now = 0;

test.each([
  ["half a second after", { ...touch, timeStamp: 510 }, "home", false],
  ["at another place", { ...touch, clientX: 160, timeStamp: 200 }, "home", false],
  ["on the same page", { ...touch, timeStamp: 200 }, "receipt", false],
  ["of a mouse", { ...touch, pointerType: "mouse", timeStamp: 200 }, "home", false],
  ["right after, on what has come up there", { ...touch, timeStamp: 340 }, "home", true],
])("after a tap, one %s", (_, tap, on, expected) => {
  isEcho("receipt", { ...touch, timeStamp: (now += 10_000) });
  expect(isEcho(on, { ...tap, timeStamp: now + tap.timeStamp })).toBe(expected);
});

test("who goes on tapping still means the first page", () => {
  isEcho("receipt", { ...touch, timeStamp: (now += 10_000) });
  for (const later of [300, 600, 900]) expect(isEcho("home", { ...touch, timeStamp: now + later })).toBe(true);
});
