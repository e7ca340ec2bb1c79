import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { SlideAction } from "./slide_to_act.ts";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test("confirms past 80 % only, and once, however often it is drawn meanwhile", async () => {
  let finish = () => {};
  const action = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const slide = new SlideAction(action);
  const draw = async (part: number) => {
    slide.drag(part);
    void slide.release();
    await vi.advanceTimersByTimeAsync(2000);
  };
  await draw(0.8);
  expect(action).not.toHaveBeenCalled();
  await draw(0.81);
  await draw(1);
  expect(action).toHaveBeenCalledOnce();
  finish();
  while (slide.isSubmitting) await vi.advanceTimersByTimeAsync(50);
  expect(slide.progress).toBe(0);
  // Whoever draws the knob at once isn't interrupted by its way back.
  slide.drag(1);
  await vi.advanceTimersByTimeAsync(2000);
  await draw(0);
  expect(action).toHaveBeenCalledTimes(2);
});
