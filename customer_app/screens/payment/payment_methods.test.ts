import { expect, test } from "vitest";
import type { Payments } from "../../models/payment_methods_response.ts";
import { generatePaymentMethods } from "./payment_methods.ts";

const row = (asset: string, method_name = asset): Payments => ({ name: asset, asset, method_name });
const gateway = () => row("ssl", "online");
const [emi, card, cards] = ["Pay with EMI (Installment)", "Debit/Credit Card", "Visa/Master"];

test.each([
  ["without the card gateway nothing is added", [row("bkash")], 9000, ["bkash"]],
  ["instalments come first, above the threshold only", [gateway(), row("bkash")], 5001, [emi, card, "bkash", cards]],
  ["at the threshold there are none", [gateway(), row("bkash")], 5000, [card, "bkash", cards]],
  ["what the marketplace lists isn't added again", [gateway(), row("visa"), row("emi")], 9000, [card, "visa", "emi"]],
  ["methods with a place of their own are left out", [row("cod"), gateway(), row("x", "wallet"), row("zelvo_pay")], 0, [card, cards]],
])("%s", (_, rows, amount, names) => {
  const once = generatePaymentMethods(rows, amount, 5000);
  expect(once.map(({ name }) => name)).toEqual(names);
  expect(generatePaymentMethods(once, amount, 5000)).toEqual(once);
});
