import { expect, test } from "vitest";
import { snackBar, toast } from "./messages.tsx";

test("a toast and a snack bar that are shown together can be told apart, so that both go again", () => {
  snackBar.show("No answer");
  toast.show("Not a shop");
  expect(toast.current?.id).not.toBe(snackBar.current?.id);
});
