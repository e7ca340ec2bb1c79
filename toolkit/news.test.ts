import { expect, test } from "vitest";
import { Navigator } from "./navigator.ts";
import { tellNews } from "./news.tsx";
import { endSession } from "./session.ts";

test("what is left to do waits for a question to be answered, and isn't told to whoever signs in then", async () => {
  const navigator = new Navigator();
  navigator.open("page", null);
  for (const isSignedOut of [false, true]) {
    const { entry } = navigator.open("dialog", null);
    void tellNews(navigator, [{ message: "", toDo: { title: "", button: "", go() {} } }]);
    if (isSignedOut) endSession();
    navigator.close(entry);
    await new Promise((resolve) => setTimeout(resolve));
    expect(navigator.top?.kind).toBe(isSignedOut ? "page" : "sheet");
    if (!isSignedOut) navigator.close(navigator.top);
  }
});
