import { afterAll, beforeEach, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { TransportFailure, wrapTransport } from "toolkit/http.ts";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { endSession } from "toolkit/session.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { removeAccount } from "../../money/account_removal.ts";
import { link, LinkedAccounts } from "../../money/linked_accounts.tsx";
import { BillPaymentController } from "../../screens/bill_payment_screen/bill_payment_controller.tsx";
import { LinkAccountRepository } from "../../screens/linked_accounts/link_account_repository.ts";
import { RequestHistoryProvider } from "../../screens/request_money/request_history_provider.tsx";
import { RequestMoneyGroupProvider } from "../../screens/request_money/request_money_group_provider.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../navigation_util.tsx";

const services = await WalletServices.start();
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  snackBar.dismiss();
});

test("a call that fails says nothing by itself: whoever made it knows what that means", async () => {
  for (const status of [500, 502]) {
    await services.control("faults", { path: "account/balance", status });
    expect(await GlobalRepository.getBalance()).toMatchObject({ ok: false, statusCode: status });
    expect(snackBar.current).toBeUndefined();
  }
});

test("a call that is still being prepared as the host's customer signs out never leaves", async () => {
  const sent: string[] = [];
  const undo = wrapTransport((transport) => (request) => (sent.push(request.url), transport(request)));
  void GlobalRepository.getZelvoCustomerInfo(nusratsWallet.msisdn);
  endSession();
  await GlobalRepository.getZelvoCustomerInfo(nusratsWallet.msisdn);
  undo();
  expect(sent).toHaveLength(1);
});

const group = { id: "1", name: "Picnic", groupMembers: [] };
const bill = { billNumber: "1", lastPaidDate: "", hasReminder: false, info: {} };

test.each<[what: string, change: (context: ViewContext) => Promise<unknown>]>([
  ["a new group", () => new RequestMoneyGroupProvider().createGroup("Picnic", [])],
  ["a group's name", () => new RequestMoneyGroupProvider().updateGroupNameToDb(group, "Lunch")],
  ["a rejected request", () => find(RequestHistoryProvider).rejectMoneyRequest("1")],
  ["a saved bill", (context) => new BillPaymentController(context).deleteSavedBill(bill)],
  ["a linked account", () => link({ mfsAccountNumber: "1", mfsAccountName: "", gateway: undefined }, "Yes", "No")],
  ["an account that goes", (context) => new LinkedAccounts(context).remove({ id: "1", ids: ["1"], gatewayId: "1" })],
])("%s that never left the phone leaves no doubt", async (_, change) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const undo = wrapTransport(() => async (request) => {
    throw new TransportFailure("offline", request);
  });
  await change(new ViewContext(navigator, navigator.open("page", "first").entry));
  undo();
  expect(snackBar.current?.text).toBe("Check your internet connection");
});

test.each<[what: string, path: string, change: (context: ViewContext) => Promise<unknown>]>([
  ["a new group", "reqmapi/v1/group", () => new RequestMoneyGroupProvider().createGroup("Picnic", [{ name: "Tanvir", msisdn: "8801911223344" }])],
  [
    "a card that goes",
    "delete-card",
    async () => {
      await LinkAccountRepository.createCard({ number: "4111111111111111", holder: "Nusrat", expiry: "12/29", cvv: "123" });
      const [card] = (await LinkAccountRepository.getCardList())!;
      await removeAccount(undefined, { kind: "card", id: card!.id! });
    },
  ],
])("%s leaves no alarm when its answer got lost and it is found to be done", async (_, path, change) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  await services.control("faults", { path, method: "POST", status: 502, afterwards: true });
  await change(new ViewContext(navigator, navigator.open("page", "first").entry));
  expect([snackBar.current, navigator.top?.kind]).toEqual([undefined, "page"]);
});
