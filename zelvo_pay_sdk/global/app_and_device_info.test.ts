/*
 * Checks what `getFcmToken` gives while the push service is silent, and what becomes of the token
 * that comes afterwards.
 */
import { afterEach, expect, test, vi } from "vitest";
import { push } from "toolkit/push.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { getFcmToken } from "./app_and_device_info.ts";

afterEach(() => vi.useRealTimers());

test("nobody waits for a push token that doesn't come, and one that comes late is known the next time", async () => {
  await SharedPrefsHelper.storeFcmToken("old");
  vi.useFakeTimers();
  let come: (token: string) => void = () => {};
  vi.spyOn(push, "token").mockReturnValueOnce(new Promise((resolve) => (come = resolve)));
  const token = getFcmToken();
  await vi.advanceTimersByTimeAsync(6000);
  expect(await token).toBe("old");
  // The read goes on after the stored token has been handed out, so this one still gets stored.
  come("new");
  await vi.waitFor(async () => expect(await SharedPrefsHelper.getFcmToken()).toBe("new"));
});
