/*
 * Runs errands through the kept list and the session's rounds, with one fake deed that says how
 * they stand and a fake `tell` that receives the news. Most tests begin an errand, carry it on and
 * check what was told and what is still kept. `endSession` plays a restart: the marks in memory
 * are gone, the written record stays.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { clock } from "./clock.ts";
import { keptPrefix, preferences } from "./key_value_store.ts";
import { endSession } from "./session.ts";
import { carryOn, type Deed, finish, keepUnfinished, paymentsOf, type Said, type Stand, standSoon, takeStep, undisturbed, Unfinished, waive } from "./unfinished.ts";

const errands = new Unfinished("sent");
const done: Stand = { is: "done", news: { message: "Done." } };
const deed = { carryOn: vi.fn<Deed<object>["carryOn"]>() };
const tell = vi.fn(async () => {});

beforeEach(async () => {
  endSession();
  await preferences.remove(`${keptPrefix}unfinished`);
  clock.reset();
  deed.carryOn.mockReset().mockResolvedValue(done);
  tell.mockReset().mockResolvedValue();
  keepUnfinished({ deeds: { sent: async () => deed }, tell });
});

test("an end is told once, and forgotten when the customer has heard it", async () => {
  let hear = () => {};
  // While this promise is open `finish` isn't reached, so the record outlives the restart.
  tell.mockReturnValueOnce(new Promise((resolve) => (hear = resolve)));
  await errands.begin({});
  // The second round waits for the first, then skips the errand because it is already marked as
  // told.
  await Promise.all([carryOn(), carryOn()]);
  expect(tell.mock.calls).toEqual([[[done.news]]]);
  // The app is closed before the customer has read it.
  endSession();
  await carryOn();
  expect(tell).toHaveBeenCalledTimes(2);
  // `carryOn` doesn't wait for `tell`, so the record goes a little later.
  await vi.waitFor(async () => expect(await errands.all()).toEqual([]));
  hear();
});

test("an end that is found while the app is in the background waits until somebody can read it", async () => {
  await errands.begin({});
  vi.stubGlobal("document", { visibilityState: "hidden" });
  await carryOn();
  expect(tell).not.toHaveBeenCalled();
  vi.unstubAllGlobals();
  await carryOn();
  expect(tell).toHaveBeenCalledOnce();
});

test("the end of another try is told, too, though it goes by the same id", async () => {
  for (const at of ["2024-05-01T08:00:00", "2024-05-01T09:00:00"]) {
    // What was told is marked by id and `begunMs` together; the other hour makes this a new
    // errand.
    clock.set(at);
    await errands.begin({ id: "another time for 7" });
    await carryOn();
    await vi.waitFor(async () => expect(await errands.all()).toEqual([]));
  }
  expect(tell).toHaveBeenCalledTimes(2);
});

test.each<Stand["is"]>(["not so far", "unknown"])("what is %s stays, however old it gets, and so does what can't be asked", async (is) => {
  await errands.begin({});
  clock.set(new Date(Date.now() + 400 * 86_400_000));
  // The first round gets the stand, the second a rejection, which counts as "unknown". Both leave
  // the errand open.
  deed.carryOn.mockResolvedValueOnce({ is }).mockRejectedValueOnce(new Error("broken"));
  await carryOn();
  await carryOn();
  expect(await errands.all()).toHaveLength(1);
  expect(tell).not.toHaveBeenCalled();
});

test("who is at it hears the end, and nobody else tells it, be it found while they begin", async () => {
  await errands.begin({});
  let answer: (stand: Stand) => void = () => {};
  deed.carryOn.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const round = carryOn();
  await vi.waitFor(() => expect(deed.carryOn).toHaveBeenCalled());
  await undisturbed(async () => {
    // The round asked before `undisturbed` took hold. When its answer comes it finds somebody
    // waiting and gives up without telling, so `standSoon` asks the deed anew.
    answer(done);
    await round;
    const [errand] = await errands.all();
    expect(await standSoon(errand!)).toEqual(done);
    await finish(errand!);
  });
  await carryOn();
  expect(tell).not.toHaveBeenCalled();
});

test("a screen that is left holds nothing up, though its work never ends", async () => {
  await errands.begin({});
  let leave = () => {};
  // This work never settles, so the hold can end only through the callback given to `whenGone`.
  void undisturbed(() => new Promise(() => {}), { whenGone: (undo) => void (leave = undo) });
  await carryOn();
  expect(tell).not.toHaveBeenCalled();
  leave();
  await carryOn();
  expect(tell).toHaveBeenCalledOnce();
});

test("the customer's word lets another one go beside it, and deletes nothing", async () => {
  const errand = await errands.begin({ earlier: ["a"], jobIds: [7, 8] });
  await waive(errand);
  expect(await paymentsOf([8])).toMatchObject([{ earlier: ["a"], isWaived: true }]);
  expect(await paymentsOf([9])).toEqual([]);
  await carryOn();
  expect(tell).toHaveBeenCalledOnce();
});

test("what has ended doesn't come back with a late change, and a clock that was fast is put right", async () => {
  clock.set("2024-05-01T12:00:00");
  const errand = await errands.begin({});
  clock.set("2024-05-01T10:00:00");
  // Begun at 12:00 and read at 10:00, the errand lies in the future, so `all` sets its beginning
  // to now.
  expect((await errands.all())[0]!.begunMs).toBeLessThanOrEqual(clock.nowMs());
  await finish(errand);
  // A change to a dropped record must not write it again.
  await errands.update(errand);
  expect(await errands.all()).toEqual([]);
});

// An undefined answer is one that never came. Only that permits another sending, and a "no" after
// it becomes "maybe".
test.each<[what: string, answers: (Said["is"] | undefined)[], heard: Said["is"]]>([
  ["a yes", ["yes"], "yes"],
  ["a refusal", ["no"], "no"],
  ["a yes to the repeat", [undefined, "yes"], "yes"],
  ["a refusal of the repeat, which may mean that it is done", [undefined, undefined, "no"], "maybe"],
])("a step isn't sent again after %s, be it asked for twice at once or after a restart", async (_, answers, heard) => {
  const errand = await errands.begin({});
  const send = vi.fn(async (): Promise<Said | undefined> => {
    await new Promise((resolve) => setTimeout(resolve));
    const is = answers[send.mock.calls.length - 1];
    return is && { is };
  });
  // Four starts are more than the longest list of answers, so a needless sending would show in the
  // count.
  for (let start = 0; start < 4; start++) {
    endSession();
    await Promise.all([takeStep(errand, send), takeStep(errand, send)]);
  }
  expect([(await takeStep(errand, send))?.is, send.mock.calls.length]).toEqual([heard, answers.length]);
  // Only a yes stands for every way.
  expect((await takeStep(errand, async () => ({ is: "no" }), "another"))?.is).toBe(heard === "yes" ? "yes" : "no");
});
