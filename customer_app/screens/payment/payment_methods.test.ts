/*
 * Checks which online methods are offered for an amount, and in what order, then how a
 * PaymentChoice keeps its selection in step as the amount or the credit changes. The table calls
 * `generatePaymentMethods` directly; the last two tests reach the list and the default through the
 * choice.
 */
import { expect, test } from "vitest";
import type { Payments } from "../../models/payment_methods_response.ts";
import { PaymentChoice } from "./payment_choice.ts";
import { generatePaymentMethods } from "./payment_methods.ts";

const row = (asset: string, method_name = asset): Payments => ({ name: asset, asset, method_name });
/**
 * A new row for each call, because `generatePaymentMethods` writes the name "Debit/Credit Card"
 * into the gateway row it is given.
 */
const gateway = () => row("ssl", "online");
const [emi, card, cards] = ["Pay with EMI (Installment)", "Debit/Credit Card", "Visa/Master"];

test.each([
  ["without the card gateway nothing is added", [row("bkash")], 9000, ["bkash"]],
  ["instalments come first, above the threshold only", [gateway(), row("bkash")], 5001, [emi, card, "bkash", cards]],
  ["at the threshold there are none", [gateway(), row("bkash")], 5000, [card, "bkash", cards]],
  ["what the marketplace lists isn't added again", [gateway(), row("visa"), row("emi")], 9000, [card, "visa", "emi"]],
  ["methods with a place of their own are left out", [row("cod"), gateway(), row("x", "wallet"), row("zelvo_pay")], 0, [card, cards]],
])("%s", (_, rows, amount, names) => {
  // The result is fed in again with the same amount: rows added the first time are found by their
  // assets "emi" and "visa", so none is doubled.
  const once = generatePaymentMethods(rows, amount, 5000);
  expect(once.map(({ name }) => name)).toEqual(names);
  expect(generatePaymentMethods(once, amount, 5000)).toEqual(once);
});

test("instalments go with a part payment that leaves too little for them, also where they were chosen", () => {
  const choice = new PaymentChoice();
  const names = () => choice.onlinePaymentMethods.map(({ name }) => name);
  choice.offer([gateway()], { withCash: false });
  choice.offerFor(9000, 5000);
  expect(names()).toEqual([emi, card, cards]);
  choice.select(choice.onlinePaymentMethods[0]);
  choice.offerFor(3000, 5000);
  expect(names()).toEqual([card, cards]);
  expect(choice.selectedPayment).toBeUndefined();
});

test("credit that is spent makes way for another method", () => {
  const choice = new PaymentChoice();
  choice.offer([row("zelvo_credit", "wallet"), gateway()], { withCash: false });
  // Both rounds use the same choice, so in the second the wallet is already selected and has to
  // give way. In the first, 350 is enough to make credit the default although 1000 is due.
  for (const [credit, method] of [[350, "wallet"], [0, "online"]] as const) {
    choice.credit = credit;
    choice.offerFor(1000, 5000);
    choice.selectDefaultPaymentMethod({ withCash: false, withZelvoPay: false });
    expect(choice.selectedMethodName).toBe(method);
  }
});
