import { beforeEach, describe, expect, test, vi } from "vitest";
import { Navigator } from "./navigator.ts";

let navigator: Navigator;
const names = () => navigator.entries.map((entry) => entry.name ?? entry.kind).join(" ");
const settled = async () => void (await new Promise((resolve) => setTimeout(resolve)));

beforeEach(() => {
  navigator = new Navigator();
  for (const name of ["home", "list", "detail"]) navigator.open("page", name, { name });
});

test.each<[what: string, act: () => unknown, left: string]>([
  ["pop takes the top", () => navigator.pop(), "home list"],
  ["popUntil stops at the name", () => navigator.popUntil("list"), "home list"],
  ["popUntil an unknown name stops at the first", () => navigator.popUntil("nowhere"), "home"],
  ["replace takes the place", () => navigator.replace(navigator.top, "x", { name: "other" }), "home list other"],
  ["replace reaches a covered entry", () => navigator.replace(navigator.entries[1], "x", { name: "other" }), "home other detail"],
  ["replaceAll leaves one", () => navigator.replaceAll("x", { name: "other" }), "other"],
  ["an entry closes itself under another", () => navigator.close(navigator.entries[1]), "home detail"],
  ["the last entry stays", () => [1, 2, 3, 4].forEach(() => navigator.pop()), "home"],
])("%s", (_, act, left) => {
  act();
  expect(names()).toBe(left);
});

test.each<[what: string, close: () => unknown, outcome: unknown]>([
  ["popped: with the value", () => navigator.pop("chosen"), "chosen"],
  ["popped by popUntil: without", () => navigator.popUntil("home"), undefined],
  ["replaced: at once, without a value", () => navigator.replace(navigator.top, "x"), undefined],
  ["removed: never", () => navigator.replaceAll("x"), "still waiting"],
  [
    "replaced and handed on: with the successor's value",
    () => {
      navigator.replace(navigator.top, "x", { handOn: true });
      navigator.pop("from the second try");
    },
    "from the second try",
  ],
])("an opener whose page is %s", async (_, close, outcome) => {
  let result: unknown = "still waiting";
  void navigator.push("form").then((value) => (result = value));
  close();
  expect(result).toBe("still waiting");
  await settled();
  expect(result).toBe(outcome);
});

test("a closed loader closes nothing else, however often it is closed", () => {
  const loader = navigator.open("loader", "wait").entry;
  navigator.open("page", "x", { name: "from a link" });
  navigator.close(loader);
  navigator.close(loader);
  expect(names()).toBe("home list detail from a link");
});

describe("back", () => {
  test("loader swallows it, then the sheet closes, then the guard is asked, then the page pops", async () => {
    const guard = vi.fn(() => true);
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

  test("on the last page leaves the app", async () => {
    navigator.onExit = vi.fn();
    navigator.popUntil("home");
    await navigator.back();
    expect(navigator.onExit).toHaveBeenCalledOnce();
  });
});

test("a page hears when it is covered and uncovered by pages, not by sheets", () => {
  const heard: boolean[] = [];
  navigator.watchTop(navigator.top!, (onTop) => heard.push(onTop));
  navigator.open("sheet", "x");
  navigator.pop();
  navigator.open("page", "x");
  navigator.pop();
  expect(heard).toEqual([false, true]);
});
