import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { afterEach, expect, test, vi } from "vitest";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { checkFront } from "./photographed_card.ts";

vi.mock("toolkit/text_recognition.ts", () => ({ readText: () => new Promise(() => {}) }));
afterEach(() => void vi.useRealTimers());

test("a reader that never answers lets the customer go", async () => {
  vi.useFakeTimers();
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const context = new ViewContext(navigator, navigator.open("page", "photo").entry);
  const reading = checkFront(context, new File([], "card.jpg"));
  expect(navigator.top?.kind).toBe("loader");
  await vi.advanceTimersByTimeAsync(90_000);
  expect(await reading).toBeUndefined();
  expect(navigator.entries.map(({ kind }) => kind)).toEqual(["page", "dialog"]);
});
