import { toast } from "toolkit/messages.tsx";
import { expect, test, vi } from "vitest";
import { createFlavour } from "../flavour.ts";
import { remember } from "../repository/open_deeds.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { success } from "../repository/reply.ts";
import { endSession } from "./session.ts";
import { saveLoginInformation } from "./sign_in.ts";
import { tellSettled } from "./tell_settled.ts";

createFlavour({ VITE_BASE_URL: "http://127.0.0.1:1" });

test.each([
  ["the customer", () => {}, "Your voucher is paid, and its credit is yours."],
  ["nobody who signs in after them", endSession, undefined],
])("what became of a payment is told to %s", async (_, meanwhile, told) => {
  await saveLoginInformation({ id: 7, name: "Rafi", token: "remember" });
  await remember({ kind: "voucher", giftCardId: 1, transactionId: "T1" });
  toast.dismiss();
  vi.spyOn(PaymentRepository.prototype, "checkTransaction").mockImplementation(async () => {
    meanwhile();
    return success({});
  });
  await tellSettled();
  expect(toast.current?.text).toBe(told);
});
