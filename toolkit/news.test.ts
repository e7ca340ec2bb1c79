/*
 * Checks when `tellNews` puts its sheet on top of a real `Navigator`, when the sheet comes back,
 * and which items are merged into one. The first test leaves the telling running while it clears
 * pages; the second reads and closes sheets as they come.
 */
import { autorun } from "mobx";
import type { ReactElement } from "react";
import { expect, test } from "vitest";
import { Navigator } from "./navigator.ts";
import { type News, tellNews } from "./news.tsx";
import { endSession } from "./session.ts";

test("what is left to do is told after a question, again when it was cleared away, and to nobody else who signs in", async () => {
  const navigator = new Navigator();
  const { entry: first } = navigator.open("page", null);
  const { entry: second } = navigator.open("page", null);
  const shownAfter = async (change: () => void) => {
    change();
    // The telling goes on in promise callbacks; a timer lets them run before the top is read.
    await new Promise((resolve) => setTimeout(resolve));
    return navigator.top?.kind;
  };
  const { entry: question } = navigator.open("dialog", null);
  // Not awaited: nobody here closes the sheet as its reader, so the test would hang.
  void tellNews(navigator, [{ message: "", toDo: { title: "", button: "", go() {} } }]);
  expect(await shownAfter(() => navigator.close(question))).toBe("sheet");
  expect(await shownAfter(() => navigator.popUntil((entry) => entry === second))).toBe("sheet");
  expect(await shownAfter(() => navigator.popUntil((entry) => entry === first))).toBe("sheet");
  expect(await shownAfter(() => navigator.replaceAll(null))).toBe("sheet");
  endSession();
  expect(await shownAfter(() => navigator.replaceAll(null))).toBe("page");
});

/**
 * Shared by the rows, because items of no order are compared by the identity of `go`.
 */
const here = () => {};
// In the first row the third item shares order 1 with the first and is skipped, which leaves two
// sheets.
test.each<[what: string, news: Partial<News>[], told: string[]]>([
  ["once for each order", [{ jobIds: [1] }, { jobIds: [2] }, { jobIds: [1, 3] }], ["৳500.", "৳500."]],
  ["once, with their number, where they are of no order", [{}, {}, {}], ["৳500. This has happened 3 times."]],
  ["for each place that they lead to", [{}, { toDo: { title: "", button: "", go() {} } }], ["৳500.", "৳500."]],
  ["of an order and of none", [{ jobIds: [1] }, {}], ["৳500.", "৳500."]],
])("the same words are told %s", async (_, news, expected) => {
  const navigator = new Navigator();
  navigator.open("page", null);
  const told: string[] = [];
  const undo = autorun(() => {
    if (navigator.top?.kind !== "sheet") return;
    told.push((navigator.top.content as ReactElement<{ message: string }>).props.message);
    // Without this `tellNews` would wait at the first sheet for good.
    queueMicrotask(() => navigator.pop());
  });
  await tellNews(navigator, news.map((one) => ({ message: "৳500.", toDo: { title: "", button: "", go: here }, ...one })));
  undo();
  expect(told).toEqual(expected);
});
