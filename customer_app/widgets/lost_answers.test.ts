/*
 * Drives `untilKnown` against mocked calls and answers its sheet through the navigator instead of
 * by taps. The tests share that navigator, so a fresh form entry replaces what is there before
 * each one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { refusal } from "../repository/reply.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { untilKnown } from "./lost_answers.tsx";

const navigator = NavigationUtil.navigatorKey;
const makeAnyway = vi.fn(async () => {});
const lost = { ...refusal("No answer"), kind: "unanswered", makeAnyway } as const;
let form: ViewContext;
beforeEach(() => void (form = new ViewContext(navigator, navigator.replaceAll("form").entry)));

test("who doesn't want to wait for an answer can have it made all the same", async () => {
  const made = untilKnown(form, "it was made", vi.fn().mockResolvedValueOnce(lost).mockResolvedValue({ ok: true, data: 1 }));
  await expect.poll(() => navigator.top?.kind).toBe("sheet");
  expect(makeAnyway).not.toHaveBeenCalled();
  // Popping with "again" is what the sheet's lower button does. It runs `makeAnyway` once, then
  // the loop calls the mock a second time and gets the reply that is ok.
  navigator.pop("again");
  expect(await made).toEqual({ ok: true, data: 1 });
  expect(makeAnyway).toHaveBeenCalledOnce();
});

test.each(["refused", "unsent"] as const)("what was %s is no doubt, and nobody goes back before it is known", async (kind) => {
  const made = untilKnown(form, "it was made", async () => {
    await navigator.back();
    return { ...lost, kind };
  });
  expect(await made).toMatchObject({ kind });
  expect(navigator.entries).toEqual([form.entry]);
});
