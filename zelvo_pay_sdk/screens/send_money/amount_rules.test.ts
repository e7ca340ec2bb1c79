import { afterAll, beforeAll, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { SendMoneyController } from "./send_money_controller.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

function open(): SendMoneyController {
  const navigator = new Navigator();
  return new SendMoneyController(new ViewContext(navigator, navigator.open("page", "amount").entry));
}

test.each([
  ["12.5", "Whole taka only"],
  ["1,00", "Please enter a valid amount"],
  ["0", "Minimum: ৳1"],
  ["1200", undefined],
])("৳%s: %s", (amount, fault) => {
  const visit = open();
  visit.setAmount(amount);
  expect(visit.amountFault).toBe(fault);
});

test("an amount is only too much for a balance that is known", async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const visit = open();
  visit.setAmount("7000");
  expect(visit.amountFault).toBeUndefined();
  await find(BalanceController).getBalance();
  expect(visit.amountFault).toBe("Insufficient balance");
  // Money may have come in since.
  await services.control("faults", { path: "account/balance", fail: "drop" });
  await find(BalanceController).getBalance();
  expect([visit.amountFault, visit.newBalance]).toEqual([undefined, undefined]);
});
