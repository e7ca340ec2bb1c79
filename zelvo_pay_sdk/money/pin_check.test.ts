import { expect, test } from "vitest";
import { PinMisses } from "./pin_check.ts";

const wrong = { isRight: false, accountStatus: 1 };
const locked = "Your account has been temporarily locked. Please contact Customer Care - 17347.";
const two =
  "pin does not match\n you have 2 attempt. \n Entering the wrong PIN multiple times will temporarily lock your account.";

test.each([
  ["the third miss counts as locked", [wrong, wrong, wrong], locked],
  ["a right PIN forgives", [wrong, wrong, { isRight: true }, wrong], two],
  ["the service locks at once", [{ isRight: false, accountStatus: 6 }], locked],
  ["an answer that got lost is no miss", [undefined, undefined, wrong], two],
  ["no word of the account", [{ isRight: false }], "Pin verification error"],
])("%s", async (_, answers, message) => {
  const misses = new PinMisses();
  let last: unknown;
  for (const answer of answers) last = await misses.check({ ask: async () => answer }, "123456");
  expect(last).toMatchObject({ message });
});
