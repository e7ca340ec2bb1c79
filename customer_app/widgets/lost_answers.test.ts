import { beforeEach, expect, test, vi } from "vitest";
import { refusal } from "../repository/reply.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { untilKnown } from "./lost_answers.tsx";

const navigator = NavigationUtil.navigatorKey;
const makeAnyway = vi.fn(async () => {});
const lost = { ...refusal("No answer"), kind: "failed", makeAnyway } as const;
beforeEach(() => void navigator.replaceAll("form"));

test("who doesn't want to wait for an answer can have it made all the same", async () => {
  const made = untilKnown("it was made", vi.fn().mockResolvedValueOnce(lost).mockResolvedValue({ ok: true, data: 1 }));
  await expect.poll(() => navigator.top?.kind).toBe("sheet");
  expect(makeAnyway).not.toHaveBeenCalled();
  navigator.pop("again");
  expect(await made).toEqual({ ok: true, data: 1 });
  expect(makeAnyway).toHaveBeenCalledOnce();
});

test("nobody is asked about it on another screen", async () => {
  const made = untilKnown("it was made", async () => {
    void navigator.push("elsewhere");
    return lost;
  });
  expect(await made).toBeUndefined();
  expect(navigator.top?.content).toBe("elsewhere");
});
