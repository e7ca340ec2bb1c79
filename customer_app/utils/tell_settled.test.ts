/*
 * Runs tellSettled on a remembered voucher payment, with a transport that answers by itself, and
 * checks whether the toast appears.
 */
import { wait } from "toolkit/clock.ts";
import { wrapTransport } from "toolkit/http.ts";
import { toast } from "toolkit/messages.tsx";
import { endSession } from "toolkit/session.ts";
import { expect, test } from "vitest";
import { createFlavour } from "../flavour.ts";
import { remember } from "../repository/open_deeds.ts";
import { saveLoginInformation } from "./sign_in.ts";
import { tellSettled } from "./tell_settled.ts";

createFlavour({ VITE_BASE_URL: "http://127.0.0.1:1" });

test.each([
  ["the customer", () => {}, "Your voucher is paid, and its credit is yours."],
  ["nobody who signs in after them", endSession, undefined],
])("what became of a payment is told to %s", async (_, meanwhile, told) => {
  await saveLoginInformation({ id: 7, name: "Rafi", token: "remember" });
  await remember({ kind: "voucher", giftCardId: 1, transactionId: "T1" });
  // A toast left from before would pass for the outcome.
  toast.dismiss();
  const undo = wrapTransport(() => async () => {
    await wait(0);
    // Runs while the request is under way, so the session can end before the answer arrives.
    meanwhile();
    return { status: 200, statusMessage: "", body: '{"code":200}' };
  });
  // The race lets the test go on even when tellSettled hasn't finished.
  await Promise.race([tellSettled(), wait(told ? 5000 : 300)]);
  undo();
  expect(toast.current?.text).toBe(told);
});
