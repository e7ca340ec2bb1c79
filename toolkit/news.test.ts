import { autorun } from "mobx";
import { expect, test } from "vitest";
import { Navigator } from "./navigator.ts";
import { tellNews } from "./news.tsx";
import { endSession } from "./session.ts";

test("what is left to do is told after a question, again when it goes with its page, and to nobody else who signs in", async () => {
  const navigator = new Navigator();
  const { entry: first } = navigator.open("page", null);
  navigator.open("page", null);
  const shownAfter = async (change: () => void) => {
    change();
    await new Promise((resolve) => setTimeout(resolve));
    return navigator.top?.kind;
  };
  const { entry: question } = navigator.open("dialog", null);
  void tellNews(navigator, [{ message: "", toDo: { title: "", button: "", go() {} } }]);
  expect(await shownAfter(() => navigator.close(question))).toBe("sheet");
  expect(await shownAfter(() => navigator.popUntil((entry) => entry === first))).toBe("sheet");
  expect(await shownAfter(() => navigator.replaceAll(null))).toBe("sheet");
  endSession();
  expect(await shownAfter(() => navigator.replaceAll(null))).toBe("page");
});

test("the same words are told once for each order", async () => {
  const navigator = new Navigator();
  navigator.open("page", null);
  const unpaid = (jobIds: number[]) => ({ message: "৳500 are due.", jobIds, toDo: { title: "", button: "", go() {} } });
  let told = 0;
  const end = tellNews(navigator, [unpaid([1]), unpaid([2]), unpaid([1, 3])]);
  const undo = autorun(() => {
    if (navigator.top?.kind !== "sheet") return;
    told++;
    queueMicrotask(() => navigator.pop());
  });
  await end;
  undo();
  expect(told).toBe(2);
});
