/*
 * Sends taps through a gate on fake timers, so that no real time passes.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { TapGate } from "./tap_gate.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test("a second tap counts only half a second after the last that did", () => {
  const taps: number[] = [];
  const gate = new TapGate();
  let now = 0;
  // The dropped tap at 499 doesn't prolong the wait: 600 passes, 1050 is 450 later and doesn't,
  // 1100 does.
  for (const at of [0, 100, 499, 600, 1050, 1100]) {
    vi.advanceTimersByTime(at - now);
    now = at;
    gate.tap(() => taps.push(at));
  }
  expect(taps).toEqual([0, 600, 1100]);
});
