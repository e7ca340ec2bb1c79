/*
 * Checks the order that `inTurn` keeps within one session, and what a sign-out does to it. Changes
 * that never end stand for a service that doesn't answer.
 */
import { expect, test, vi } from "vitest";
import { wait } from "./clock.ts";
import { inTurn } from "./in_turn.ts";
import { endSession } from "./session.ts";

const never = () => new Promise<never>(() => {});

test("a change waits for the one before, failed or not, but not for another thing's or another session's", async () => {
  const failed = inTurn("name", async () => Promise.reject(new Error("lost")));
  const next = inTurn("name", async () => "next");
  await expect(failed).rejects.toThrow("lost");
  expect(await next).toBe("next");

  // Blocks "name" for the rest of this session, so the last line passes only because `endSession`
  // brings fresh turns.
  void inTurn("name", never);
  expect(await inTurn("address", async () => "other")).toBe("other");
  endSession();
  expect(await inTurn("name", async () => "new")).toBe("new");
});

test("what still waits for its turn at the sign-out is never done", async () => {
  const change = vi.fn(never);
  void inTurn("name", () => wait(10));
  void inTurn("name", change);
  await wait(0);
  endSession();
  // Outlasts the first change's 10 ms, after which the second would have had its turn.
  await wait(20);
  expect(change).not.toHaveBeenCalled();
});
