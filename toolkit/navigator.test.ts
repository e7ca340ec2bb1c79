/*
 * Checks the stack's rules without drawing it: which entries stay, which openers go on and with
 * what, and who deals with a way back. Each test starts on a new navigator with the pages home,
 * list and detail, and reads the stack from bottom to top as one line of text. Openers go on
 * through promises, so tests about them let those run before they look.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { Navigator, type RouteName } from "./navigator.ts";
import { ViewContext } from "./view_state.ts";

/**
 * `RouteName` is made of the keys of `Routes`, which is empty until an app adds its own, so a
 * plain string needs the cast.
 */
const named = (name: string) => name as RouteName;

let navigator: Navigator;
/**
 * An entry without a name shows up as its kind, such as "sheet" or "loader".
 */
const names = () => navigator.entries.map((entry) => entry.name ?? entry.kind).join(" ");
/**
 * A timer fires after the promise callbacks already under way, so whoever could go on has done so
 * by then.
 */
const settled = async () => void (await new Promise((resolve) => setTimeout(resolve)));

beforeEach(() => {
  navigator = new Navigator();
  for (const name of ["home", "list", "detail"]) navigator.open("page", name, { name: named(name) });
});

// The acts are functions because the table is built before `beforeEach` has made a navigator. An
// unknown name is found at -1, which `popUntil` raises to 0, the first entry. In the last row two
// pops leave home, and `close` refuses the other two.
test.each<[what: string, act: () => unknown, left: string]>([
  ["pop takes the top", () => navigator.pop(), "home list"],
  ["popUntil stops at the name", () => navigator.popUntil(named("list")), "home list"],
  ["popUntil an unknown name stops at the first", () => navigator.popUntil(named("nowhere")), "home"],
  ["replace takes the place", () => navigator.replace(navigator.top, "x", { name: named("other") }), "home list other"],
  ["replace reaches a covered entry", () => navigator.replace(navigator.entries[1], "x", { name: named("other") }), "home other detail"],
  ["replaceAll leaves one", () => navigator.replaceAll("x", { name: named("other") }), "other"],
  ["an entry closes itself under another", () => navigator.close(navigator.entries[1]), "home detail"],
  ["the last entry stays", () => [1, 2, 3, 4].forEach(() => navigator.pop()), "home"],
])("%s", (_, act, left) => {
  act();
  expect(names()).toBe(left);
});

test.each<[what: string, close: () => unknown, outcome: unknown]>([
  ["popped: with the value", () => navigator.pop("chosen"), "chosen"],
  ["popped by popUntil: without", () => navigator.popUntil(named("home")), undefined],
  ["replaced: at once, without a value", () => navigator.replace(navigator.top, "x"), undefined],
  ["removed: never", () => navigator.replaceAll("x"), "still waiting"],
  [
    "replaced and handed on: with the successor's value",
    () => {
      // The old page's opener now hangs on the new page's closing, so the pop below gives it its
      // value.
      navigator.replace(navigator.top, "x", { handOn: true });
      navigator.pop("from the second try");
    },
    "from the second try",
  ],
])("an opener whose page is %s", async (_, close, outcome) => {
  // Starts as a text because undefined is itself one of the outcomes.
  let result: unknown = "still waiting";
  void navigator.push("form").then((value) => (result = value));
  close();
  // Closing settles a promise, so the opener never goes on in the middle of the call that closes.
  expect(result).toBe("still waiting");
  await settled();
  expect(result).toBe(outcome);
});

test("a closed loader closes nothing else, however often it is closed", () => {
  const loader = navigator.open("loader", "wait").entry;
  // This page lies above the loader, so popping the top instead of closing by identity would take
  // the wrong entry.
  navigator.open("page", "x", { name: named("from a link") });
  navigator.close(loader);
  navigator.close(loader);
  expect(names()).toBe("home list detail from a link");
});

describe("back", () => {
  test("loader swallows it, then the sheet closes, then the guard is asked, then the page pops", async () => {
    const guard = vi.fn(() => true);
    // The guard belongs to the detail page alone; while the sheet or the loader is on top, a press
    // doesn't reach it.
    navigator.guardBack(navigator.top!, guard);
    navigator.open("sheet", "x");
    const loader = navigator.open("loader", "wait").entry;
    await navigator.back();
    expect(names()).toBe("home list detail sheet loader");
    navigator.close(loader);
    await navigator.back();
    expect(names()).toBe("home list detail");
    expect(guard).not.toHaveBeenCalled();
    await navigator.back();
    expect(names()).toBe("home list detail");
    guard.mockReturnValue(false);
    await navigator.back();
    expect(names()).toBe("home list");
  });

  test("while a guard asks, back reaches what it has opened, and the page once it has its answer", async () => {
    // Any answer but true keeps the page, also the undefined of a dialog closed by a way back.
    navigator.guardBack(navigator.top!, async () => (await navigator.show("dialog", "Discard?")) !== true);
    // Not awaited, as it waits for the dialog. The guard runs within this call, so the dialog is
    // already on top for the next press.
    const first = navigator.back();
    await navigator.back();
    await first;
    expect(names()).toBe("home list detail");
    const second = navigator.back();
    // Closes the dialog with true; the guard then answers false and the press still under way
    // closes the page.
    navigator.pop(true);
    await second;
    expect(names()).toBe("home list");
  });

  test("a guard that fails holds nobody back", async () => {
    // `holds` hands the guard's error to `reportError`; the stub lets the test count that.
    vi.stubGlobal("reportError", vi.fn());
    navigator.guardBack(navigator.top!, () => Promise.reject(new Error("no network")));
    await navigator.back();
    expect(names()).toBe("home list");
    expect(reportError).toHaveBeenCalledOnce();
    vi.unstubAllGlobals();
  });

  test("what may not be dismissed closes itself alone", async () => {
    // `dismissible: false` binds only ways back and taps beside; `close` doesn't look at it.
    const { entry } = navigator.open("dialog", "x", { dismissible: false });
    await navigator.back();
    expect(names()).toBe("home list detail dialog");
    navigator.close(entry);
    expect(names()).toBe("home list detail");
  });

  test("on the last page leaves the app", async () => {
    navigator.onExit = vi.fn();
    navigator.popUntil(named("home"));
    await navigator.back();
    expect(navigator.onExit).toHaveBeenCalledOnce();
  });
});

// Listeners are told only when the top page changes. The sheet leaves detail the top page, so the
// two values come from the page opened and popped after it.
test("a page hears when it is covered and uncovered by pages, not by sheets", () => {
  const heard: boolean[] = [];
  navigator.watchTop(navigator.top!, (onTop) => heard.push(onTop));
  navigator.open("sheet", "x");
  navigator.pop();
  navigator.open("page", "x");
  navigator.pop();
  expect(heard).toEqual([false, true]);
});

test("a loader covers the work and goes with it, also when it fails", async () => {
  let fail!: (reason: Error) => void;
  // The work starts within this call, so `fail` is set by the next line.
  const work = navigator.whileLoading("Please wait...", () => new Promise((_, reject) => (fail = reject)));
  expect(names()).toBe("home list detail loader");
  fail(new Error("refused"));
  await expect(work).rejects.toThrow("refused");
  expect(names()).toBe("home list detail");
});

// Going back closes the loader before the answer comes, so `whileReading` finds nothing left to
// close. A link leaves the loader to be closed by the late answer, but the top page is another by
// then. Either way the asker is left on a promise that never settles.
test.each<[how: string, leave: () => unknown, left: string]>([
  ["going back", () => navigator.back(), "home list detail"],
  ["a link to another page", () => navigator.open("page", "x", { name: named("linked") }), "home list detail linked"],
])("%s gives a question up: its answer leads nowhere", async (_, leave, left) => {
  const goOn = vi.fn();
  let answer!: (value: string) => void;
  void navigator.whileReading("Please wait...", () => new Promise<string>((resolve) => (answer = resolve))).then(goOn);
  await leave();
  answer("late");
  await settled();
  expect(names()).toBe(left);
  expect(goOn).not.toHaveBeenCalled();
});

test("what a closed screen was waiting for leads nowhere any more", async () => {
  const screen = new ViewContext(navigator, navigator.top!);
  const goOn = vi.fn();
  // The navigator's own `push` would go on with undefined after a pop. Here the screen's own
  // entry, detail, is popped along with the page it opened, and its opener must stay silent.
  void screen.push("x").then(goOn);
  navigator.popUntil(named("list"));
  await settled();
  expect(goOn).not.toHaveBeenCalled();
});
