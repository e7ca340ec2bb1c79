import { isValidElement } from "react";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { clearShared, find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { SendMoneyController } from "../screens/send_money/send_money_controller.tsx";
import { SendMoneyRepository } from "../screens/send_money/send_money_repository.ts";
import { SendMoneySuccess } from "../screens/send_money/send_money_success.tsx";
import { WalletServices } from "../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { looseMoves } from "./open_moves.ts";

let services: WalletServices;
let navigator: Navigator;
let road: SendMoneyController["road"];
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
});

/** Sends ৳10, as far as the slide: what comes of it is shown on top. */
async function send(): Promise<void> {
  clearShared();
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  navigator.open("page", "home", { name: "zelvoPayHome" });
  await find(BalanceController).getBalance();
  const visit = new SendMoneyController(new ViewContext(navigator, navigator.open("page", "amount").entry));
  visit.receiver = { name: "Tanvir", number: tanvirsWallet.msisdn };
  visit.amount = "10";
  road = visit.road;
  road.setPin(nusratsWallet.pin);
  await road.goToReview();
  void road.confirm();
}

const title = () => (isValidElement<{ title?: string }>(navigator.top?.content) ? navigator.top.content.props.title : undefined);
const shows = (words: string) => vi.waitFor(() => expect(title()).toBe(words));
const answer = (value?: boolean) => navigator.close(navigator.top, value);
const path = "send/c2c";

test("an answer that got lost is found in the history, however much has happened since", async () => {
  await services.control("faults", { path, fail: "drop", afterwards: true });
  await services.control("faults", { path: "usertransectionreport", fail: "drop" });
  await send();
  await shows("No answer so far");
  const { pin, msisdn } = nusratsWallet;
  for (let count = 0; count < 30; count++) {
    await SendMoneyRepository.sendMoneyToCustomer({ pin, amount: "1", destinationWallet: tanvirsWallet.msisdn, eventTag: null });
  }
  answer(true);
  await shows("Successful");
  expect(await looseMoves()).toEqual([]);
  expect((await services.balances())[msisdn]).toBe(6495 - 15 - 30 * 6);
});

test("what may have gone goes again only by the customer's word, after a restart, too", async () => {
  await services.control("faults", { path, fail: "drop" });
  await send();
  await shows("No answer so far");
  answer(false);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));

  await send();
  await shows("Pay once more?");
  answer();
  await vi.waitFor(() => expect(navigator.top?.kind).toBe("page"));
  expect(await services.requests(path)).toHaveLength(1);
  void road.confirm();
  await shows("Pay once more?");
  answer(false);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: SendMoneySuccess }));
});
