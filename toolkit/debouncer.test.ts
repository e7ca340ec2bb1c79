/*
 * Checks the debouncer's delay to the millisecond on a faked clock.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Debouncer } from "./debouncer.ts";

afterEach(() => void vi.useRealTimers());

test("of a burst of actions only the last runs, half a second after it was given", () => {
  vi.useFakeTimers();
  const ran: string[] = [];
  const debouncer = new Debouncer();
  for (const action of ["first", "second", "third"]) {
    debouncer.run(() => ran.push(action));
    vi.advanceTimersByTime(100);
  }
  // The third action came at 200 ms and is due at 700; the loop ended at 300, so this reaches 699.
  vi.advanceTimersByTime(399);
  expect(ran).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(ran).toEqual(["third"]);
});
