/*
 * Checks on a clock set by hand how `OpenList` lets records grow old, and that a late update can't
 * revive one.
 */
import { expect, test } from "vitest";
import { clock } from "./clock.ts";
import { OpenList } from "./open_list.ts";

const hour = 3_600_000;

test("a record ends by age, whatever the phone's clock has been through", async () => {
  const list = new OpenList<{ id: string; begunMs: number }>("begun", hour);
  clock.set("2024-05-01T12:00:00");
  await list.begin({ id: "a" });
  // The clock was two hours fast, and is put right.
  clock.set("2024-05-01T10:00:00");
  // This read also moves the beginning from 12:00 to 10:00. Hence the record is 59 minutes old at
  // 10:59 and stays, and 61 at 11:01 and goes.
  expect(await list.all()).toHaveLength(1);
  clock.set("2024-05-01T10:59:00");
  expect(await list.all()).toHaveLength(1);
  clock.set("2024-05-01T11:01:00");
  expect(await list.all()).toEqual([]);
  clock.reset();
});

test("what has ended doesn't come back with a late change", async () => {
  const list = new OpenList<{ id: string; begunMs: number }>("ended", hour);
  const record = await list.begin({ id: "a" });
  await list.end("a");
  await list.update(record);
  expect(await list.all()).toEqual([]);
});
