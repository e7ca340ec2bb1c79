/*
 * Checks that toasts and snack bars share one slot, and that a message finds the right height on a
 * screen with things in its way.
 */
import { expect, test } from "vitest";
import { freePlace } from "./message_place.ts";
import { snackBar, toast } from "./messages.tsx";

test("there is one message at a time, whoever shows it", () => {
  snackBar.show("No answer");
  toast.show("Saved");
  expect(snackBar.current).toBeUndefined();
  snackBar.dismiss();
  expect(toast.current?.text).toBe("Saved");
  snackBar.show(" ");
  expect(toast.current?.text).toBe("Saved");
  toast.dismiss();
});

// A message 60 high on a screen of 812 starts at 736 and climbs in steps of 8, keeping a gap of 8.
test.each([
  ["a bare page: at its foot", [], 736],
  ["above the main button", [{ top: 740, bottom: 788 }], 672],
  ["between a field and the button, when there is room", [{ top: 600, bottom: 650 }, { top: 740, bottom: 788 }], 672],
  ["above both, when there isn't", [{ top: 650, bottom: 700 }, { top: 740, bottom: 788 }], 576],
  ["where it covers least, when all is full", [{ top: 0, bottom: 380 }, { top: 400, bottom: 800 }], 384],
])("%s", (_, inTheWay, top) => {
  expect(freePlace(60, 812, inTheWay)).toBe(top);
});
