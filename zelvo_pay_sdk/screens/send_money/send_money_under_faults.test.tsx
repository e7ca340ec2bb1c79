/*
 * Puts the send-money road through roadUnderFaults, against wallet services that are started once
 * and reset before the run. The test signs in and loads the balance first, then supplies a new
 * visit whenever the helper begins one.
 */
import { afterAll, beforeAll, test } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { find } from "../../global_binding/shared.ts";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { SendMoneyController } from "./send_money_controller.tsx";
import { SendMoneySuccess } from "./send_money_success.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

test("money is sent once or not at all, and the customer is told which", { timeout: 60_000 }, async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  await find(BalanceController).getBalance();
  const numbers = [tanvirsWallet.msisdn, "8801819556230"];
  await roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: nusratsWallet.msisdn,
    changes: -15,
    receipt: SendMoneySuccess,
    // The fields are set directly, so the contact picker and its wallet look-up are not part of
    // what is tested.
    begin(context) {
      const visit = new SendMoneyController(context);
      // The same sum for two people, one after the other.
      numbers.reverse();
      // The list is turned round in place, so the receivers alternate from call to call: the first
      // visit takes the second entry, the next one the first.
      visit.receiver = { name: "", number: numbers[0]! };
      visit.amount = "10";
      return visit.road;
    },
  });
});
