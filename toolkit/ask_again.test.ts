/*
 * Checks what one question leaves for the next about the same deed: a late yes is handed on, a
 * failure isn't.
 */
import { expect, test, vi } from "vitest";
import { soonWhether } from "./ask_again.ts";

test("whoever asks once more doesn't wait for the question that hangs, and hears a late yes", async () => {
  vi.useFakeTimers();
  let answerLate: (answer: string) => void = () => {};
  const hanging = new Promise<string>((resolve) => (answerLate = resolve));
  const whether = (asked: Promise<string>) => soonWhether("booked", () => asked, (answer) => answer === "yes");
  const first = whether(hanging);
  // Past the 5000 ms that `soon` waits, so the first asker gets nothing.
  await vi.advanceTimersByTimeAsync(6000);
  expect(await first).toBeUndefined();
  // The new question wins the race against the hanging one, and its answer clears what was kept
  // under "booked".
  expect(await whether(Promise.resolve("no"))).toBe("no");
  const second = whether(hanging);
  await vi.advanceTimersByTimeAsync(6000);
  expect(await second).toBeUndefined();
  answerLate("yes");
  // This question never settles, so the yes can only come from the second one, kept when it was
  // late.
  expect(await whether(new Promise(() => {}))).toBe("yes");
  vi.useRealTimers();
});

test("a question that has failed is asked anew the next time", async () => {
  const ask = vi.fn().mockRejectedValueOnce(new Error("The phone's storage can't be read")).mockResolvedValue("yes");
  const whether = () => soonWhether("paid", ask, (answer) => answer === "yes");
  await expect(whether()).rejects.toThrow("storage");
  expect(await whether()).toBe("yes");
});
