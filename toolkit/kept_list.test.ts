/*
 * Checks `KeptList` against the real `preferences`, and against a storage whose writes fail. What
 * was kept is read back through `all`, which goes to the storage and not to `latest`.
 */
import { expect, test, vi } from "vitest";
import { KeptList } from "./kept_list.ts";
import { preferences } from "./key_value_store.ts";

test("records outlive the clearing of everything else, and changes at the same moment all count", async () => {
  const list = new KeptList<{ id: string; sum: number }>("sums");
  await preferences.set("name", "Rafi");
  // Nobody waits between these four. Without the queue each could read the same empty list, and
  // the last write would win.
  await Promise.all([list.put({ id: "a", sum: 1 }), list.put({ id: "b", sum: 2 }), list.put({ id: "a", sum: 3 }), list.drop("b")]);
  await list.put({ id: "c", sum: 4 });
  await preferences.clear();
  expect(await preferences.get("name")).toBeNull();
  expect(await new KeptList("sums").all()).toEqual([
    { id: "a", sum: 3 },
    { id: "c", sum: 4 },
  ]);
});

test("what can't be written down isn't begun, and what has ended breaks nothing", async () => {
  const list = new KeptList<{ id: string }>("ends");
  await list.put({ id: "a" });
  // Only writing fails, reading still works. `put` passes the error on, while `drop` just warns
  // and leaves "a" in place.
  const write = vi.spyOn(preferences, "set").mockRejectedValue(new Error("The storage is full"));
  await expect(list.put({ id: "b" })).rejects.toThrow("full");
  await list.drop("a");
  write.mockRestore();
  expect(await list.all()).toEqual([{ id: "a" }]);
});
