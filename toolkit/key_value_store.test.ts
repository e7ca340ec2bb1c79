/*
 * Checks how the two wrappers around a key-value store behave over a store of mocks. The tests
 * build a store on a map, wrap it, and look at the wrapper's answers, at the calls that reached
 * the store, or at what it holds. Failures are queued with `mockRejectedValueOnce`, so one call
 * fails and the next goes through to the map again.
 */
import { expect, test, vi } from "vitest";
import { inMemory, type KeyValueStore, overSpoilt } from "./key_value_store.ts";

function aStore(values: Record<string, string>) {
  const stored = new Map(Object.entries(values));
  return {
    get: vi.fn<KeyValueStore["get"]>(async (key) => stored.get(key) ?? null),
    set: vi.fn<KeyValueStore["set"]>(async (key, value) => void stored.set(key, value)),
    remove: vi.fn<KeyValueStore["remove"]>(async (key) => void stored.delete(key)),
    clear: vi.fn<KeyValueStore["clear"]>(async () => stored.clear()),
  };
}

test("a value is read once, and changes are seen at once and written through", async () => {
  const store = aStore({ phone: "1" });
  const quick = inMemory(store);
  const early = quick.get("phone");
  // Nothing has been awaited yet: the early reading must keep its "1" although the change is asked
  // for before it is answered.
  void quick.set("phone", "2");
  expect(await Promise.all([early, quick.get("phone"), quick.get("phone")])).toEqual(["1", "2", "2"]);
  expect(store.get).toHaveBeenCalledOnce();
  expect(await store.get("phone")).toBe("2");
});

test("nothing outlives the wipe at sign-out", async () => {
  const quick = inMemory(aStore({ jwt: "token" }));
  await quick.get("jwt");
  await quick.set("user_id", "7");
  // Not awaited, as the old values must be gone from the moment the wipe is asked for.
  void quick.clear();
  expect([await quick.get("jwt"), await quick.get("user_id")]).toEqual([null, null]);
});

test("a change that failed didn't happen", async () => {
  const store = aStore({ phone: "1" });
  const quick = inMemory(store);
  store.set.mockRejectedValueOnce(new Error("The key store is locked"));
  await expect(quick.set("phone", "2")).rejects.toThrow("locked");
  expect(await quick.get("phone")).toBe("1");
});

test("what a system update has spoilt is written anew", async () => {
  const store = aStore({ jwt: "unreadable" });
  const useless = new Error("The key can't be used");
  store.set.mockRejectedValueOnce(useless);
  // Writing and reading back both fail, which is what marks the value as spoilt.
  store.get.mockRejectedValueOnce(useless);
  await overSpoilt(store).set("jwt", "token");
  expect(store.remove).toHaveBeenCalledWith("jwt");
  expect(await store.get("jwt")).toBe("token");

  // What can be read isn't spoilt, and stays.
  store.set.mockRejectedValueOnce(new Error("The key store is busy"));
  await expect(overSpoilt(store).set("jwt", "another")).rejects.toThrow("busy");
  expect(await store.get("jwt")).toBe("token");
});
