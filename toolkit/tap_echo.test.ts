/*
 * Plays short series of touches through isEcho and checks its verdict on the last one: the first
 * table holds repetitions, the second touches that are meant. Both spread a few sample controls
 * into their rows and leave the rest to the defaults in isLastEcho. As isEcho remembers the last
 * tap between calls, the order of touches matters, and one clock runs on through all rows.
 */
import { expect, test } from "vitest";
import { isEcho, type Tap } from "./tap_echo.ts";

/** `there` is what lies by then where the tap before was: the same, if nothing else is said. */
type Touch = Partial<Tap> & { at: number; there?: string };

const order = { on: "button", words: "Confirm order" };
const pay = { on: "another button", words: "Pay now", isFinal: true };
const view = { on: "another button", words: "View orders" };
const map = { on: "map", words: "", isFinal: true, isDragged: true };
/**
 * Without words it counts as no control: isEcho gives false for it, yet a touch on it can still
 * prolong the wait for the next one.
 */
const loader = { on: "loader" };
let now = 0;

function isLastEcho(touches: Touch[]): boolean {
  // Were the clock to start again at 0, the tap remembered from the row before would lie in the
  // future, and the negative difference would count as soon.
  now += 10_000;
  const place = { pointerType: "touch", x: 100, y: 700 };
  // Every touch must go through isEcho, since each may change what it remembers. Without `since`,
  // the control counts as there forever: -Infinity loses against the last tap's time.
  return touches
    .map(({ on = "gap", there = on, at, since = -Infinity, ...rest }) => isEcho({ on, ...place, ...rest, at: now + at, since: now + since }, () => there))
    .at(-1)!;
}

// A repetition renews the wait: with taps at 0, 400, 800 and 1200, each comes 400 after the one
// before, under the limit of 500. What is final has 1000, counted from its coming if that is
// later: 8990 - 8000 is 990.
test.each<[name: string, ...Touch[]]>([
  ["what has come up", { ...order, at: 0 }, { ...view, at: 490 }],
  ["what pays, for longer", { ...order, at: 0 }, { ...pay, at: 990 }],
  ["the same with other words", { ...order, at: 0 }, { ...order, words: "Pay now", at: 200 }],
  ["one that goes on", { ...order, at: 0 }, { ...view, at: 400 }, { ...view, at: 800 }, { ...view, at: 1200 }],
  ["one that went on over a loader", { ...order, at: 0 }, { ...loader, at: 700 }, { ...pay, at: 1400 }],
  ["one that missed in between", { ...order, at: 0 }, { at: 700, y: 725, there: pay.on }, { ...pay, at: 1400 }],
  ["what pays and has just come, after a long wait", { ...order, at: 0 }, { ...pay, since: 8000, at: 8990 }],
  ["what has gone on since then", { ...order, at: 0 }, { ...pay, since: 8000, at: 8700 }, { ...pay, since: 8000, at: 9600 }],
  ["one that began on a loader", { ...loader, at: 0 }, { ...pay, at: 700 }],
])("a touch repeats the last tap: %s", (_, ...touches) => expect(isLastEcho(touches)).toBe(true));

// Swipes on the map don't renew the wait: counted from 200, those at 500 and 900 are dropped, but
// 1300 is 1100 later and meant. Near is under 50 pixels, so x: 160 lies too far from 100, while
// the neighbour at 140 is near and passes because the first button is still in its place.
test.each<[name: string, ...Touch[]]>([
  ["after half a second", { ...order, at: 0 }, { ...view, at: 510 }],
  ["after a second, to pay", { ...order, at: 0 }, { ...pay, at: 1010 }],
  ["after a long wait, a second after it has come", { ...order, at: 0 }, { ...pay, since: 8000, at: 9010 }],
  ["on what pays, back after a long wait", { ...pay, at: 0 }, { ...pay, since: 8000, at: 8100 }],
  ["on a map that is swiped again and again", { ...order, at: 0 }, ...[500, 900, 1300].map((at) => ({ ...map, since: 200, at }))],
  ["beside the control that has brought it up", { ...order, at: 0 }, { ...pay, since: 8000, at: 8300, y: 740, there: order.on }],
  ["of a mouse", { ...order, at: 0 }, { ...view, at: 200, pointerType: "mouse" }],
  ["at another place", { ...order, at: 0 }, { ...view, at: 200, x: 160 }],
  ["on the same control", { ...order, at: 0 }, { ...order, at: 100 }],
  ["on the same control, which has moved", { ...order, at: 0 }, { ...order, at: 100, y: 720, there: "gap" }],
  ["on the same control, back after a loader", { ...order, at: 0 }, { ...loader, at: 700 }, { ...order, at: 900 }],
  ["on a neighbour", { ...order, at: 0 }, { ...view, at: 80, x: 140, there: order.on }],
  ["on what the finger has just missed", { at: 0 }, { ...pay, at: 200, y: 710, there: "gap" }],
  ["beside a sheet that has come up", { ...order, at: 0 }, { at: 600 }],
])("a touch is meant: %s", (_, ...touches) => expect(isLastEcho(touches)).toBe(false));
