import { isValidElement } from "react";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { clock } from "toolkit/clock.ts";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { clearShared, find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { SendMoneyController } from "../screens/send_money/send_money_controller.tsx";
import { SendMoneyRepository } from "../screens/send_money/send_money_repository.ts";
import { SendMoneySuccess } from "../screens/send_money/send_money_success.tsx";
import { TopUpRepository } from "../screens/mobile_recharge/top_up_repository.ts";
import { TransactionHistoryController } from "../screens/transaction_history/transaction_history_controller.ts";
import { WalletServices } from "../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { fateOf, hasMoved, looseMoves, type Purpose, remember } from "./open_moves.ts";
import { refreshAfterPayment } from "./refresh_after_payment.ts";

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

test("a phone whose clock is wrong finds its payment", async () => {
  await find(TransactionHistoryController).getAllTransactionHistory();
  clock.set(new Date(Date.now() + 5 * 3_600_000));
  const { msisdn: account } = tanvirsWallet;
  const move = (await remember({ kind: "send", amount: 750, account, isReceiver: true }))!;
  expect(await fateOf(move)).toEqual({ is: "not there" });
  await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "750", destinationWallet: account, eventTag: null });
  expect(await fateOf(move)).toMatchObject({ is: "gone" });
});

test.each([
  ["nothing at all", {}],
  ["a word that isn't the end", { issuccess: true, data: { status: "pending" } }],
  ["a failure of the service's own", { issuccess: false, statusCode: 504, message: "Gateway Time-out" }],
])("money that has gone isn't called refused by %s", async (_, body) => {
  await services.control("faults", { path, status: 200, body, afterwards: true });
  await send();
  await shows("Successful");
});

test("what moved for one phone doesn't pass for the recharge of another", async () => {
  const recharge = (account: string): Purpose => ({ kind: "recharge", amount: 50, account });
  const pay = (account: string) => {
    const item = { topup_mobile_no: account, amount: 50, vendor_id: "3", connection_type: "prepaid" };
    return TopUpRepository.doTopUp(nusratsWallet.pin, item);
  };
  const lost = (await remember(recharge("8801811111111")))!;
  const made = (await remember(recharge("8801822222222")))!;
  await pay("8801822222222");
  expect([await fateOf(lost), await fateOf(made)]).toMatchObject([{ is: "not there" }, { is: "gone" }]);
  await hasMoved(made);
  const [kept] = await looseMoves();
  expect(await fateOf(kept!)).toEqual({ is: "not there" });
  await pay("8801811111111");
  expect(await fateOf(kept!)).toMatchObject({ is: "gone" });
});

test("a payment that is listed before it counts as made doesn't hide the next one like it", async () => {
  const history = find(TransactionHistoryController);
  await history.getAllTransactionHistory();
  const pay = async () => {
    const move = (await remember({ kind: "send", amount: 10, account: tanvirsWallet.msisdn, isReceiver: true }))!;
    await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "10", destinationWallet: move.account, eventTag: null });
    return move;
  };
  const first = await pay();
  const refreshed = history.getAllTransactionHistory();
  await hasMoved(first);
  await refreshed;
  expect(await fateOf(await pay())).toMatchObject({ is: "gone", lines: [{}] });
});

test("a refresh that fails after a payment takes its own alarm along, and no other message", async () => {
  const [balance, history] = [find(BalanceController), find(TransactionHistoryController)];
  const refresh = async (fault: object) => {
    await services.reset();
    balance.hasFailed = history.hasFailed = false;
    await services.control("faults", { path: "", times: 9, ...fault });
    refreshAfterPayment();
    await vi.waitFor(() => expect([balance.hasFailed, history.hasFailed]).toEqual([true, true]));
    return snackBar.current?.text;
  };
  snackBar.show("Copied");
  expect(await refresh({ fail: "drop" })).toBe("Copied");
  expect(await refresh({ status: 500 })).toBeUndefined();
});
