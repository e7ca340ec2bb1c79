/*
 * Runs whole transfers through the real controller against local wallet services, then looks at
 * the requests that arrived, the balances and the pages on the navigator. Every test starts from a
 * reset service with the same wallet signed in and its balance loaded. The controller is mostly
 * driven as the pages would drive it: choose a gateway, name a destination, give amount and PIN,
 * then review and confirm. Faults are set in the services before the step that should meet them.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { find } from "../../global_binding/shared.ts";
import type { GatewayChoice } from "../../money/gateway_home.tsx";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { LinkedDestinations } from "./transfer_destination.tsx";
import { type Destination, TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";
import { accountToLink, TransferMoneySuccessScreen } from "./transfer_money_success_screen.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
// The order matters: the reset comes before signing in, and the balance is loaded last, for the
// wallet now signed in. The amount limit reads that shared balance, and the sums below count on it
// being 6495.
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  await find(BalanceController).getBalance();
});

const { pin, msisdn } = nusratsWallet;
const bank = { holder: "Rahim Uddin", number: "1234-1234567890", routing: "123456789" };
const toBank: Destination = { title: bank.holder, number: bank.number, bank };
/**
 * A choice carries two ids. The way's id, here 412, goes to the charge check, while the feature
 * gateway's id, here 2, selects the linked accounts and goes out with the transfer.
 */
const mdb: GatewayChoice = { kind: "BANK", source: {}, way: { id: "412", featureGateway: { id: 2, keyword: "MDB" } } };
const mtb: GatewayChoice = { kind: "BANK", source: {}, way: { id: "411", featureGateway: { id: 1, keyword: "MTB" } } };
const bkash: GatewayChoice = { kind: "MFS", source: {}, way: { id: "4222", featureGateway: { id: 22, keyword: "BKASH" } } };
/**
 * BKASH is sent over the older gateway and ROCKET over the newer one, so the two mobile wallets
 * exercise different requests.
 */
const rocket: GatewayChoice = { kind: "MFS", source: {}, way: { id: "4223", featureGateway: { id: 23, keyword: "ROCKET" } } };

// The two rows take different ways through the controller's transfer: MDB the newer service, BKASH
// the older one. The wallet changes by -65, which is the 60 typed plus a charge of 5.
test.each([
  ["a bank", mdb, toBank],
  ["a mobile wallet", bkash, { title: "Mother", number: "01811000222" }],
])("money goes to %s once or not at all, and the customer is told which", { timeout: 60_000 }, async (_, choice, to) => {
  await roadUnderFaults({
    services,
    pin,
    wallet: msisdn,
    changes: -65,
    receipt: TransferMoneySuccessScreen,
    visits: 12,
    begin(context) {
      // Choice and destination are assigned directly, which skips loading linked accounts and
      // pushing pages. The run thus starts right at the amount.
      const visit = new TransferMoneyControllerV3(context);
      Object.assign(visit, { choice, to });
      visit.amount.type("60");
      return visit.road;
    },
  });
});

/**
 * Each visit gets its own navigator, which is also made the global one, so pages opened through
 * either end up on the same stack.
 */
function open(): TransferMoneyControllerV3 {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  return new TransferMoneyControllerV3(new ViewContext(navigator, navigator.open("page", "transfer").entry));
}

test.each([
  [
    "another bank than the linked one that was looked at before",
    mdb,
    toBank,
    { transactionDestinationType: "bank", bankAccountNumber: bank.number, bankName: "", transferChannel: "regular", reference: "ab c" },
  ],
  ["Rocket", rocket, { title: "Father", number: "018110002223" }, { transactionDestinationType: "mfs", mfsAccountNumber: "018110002223" }],
])("a transfer to %s says all that the service needs", async (_, choice, to, body) => {
  // A linked MTB account is picked first so that there is something to leave behind. Nothing of it
  // may show up in the transfer to the second destination.
  const visit = open();
  await visit.choose(mtb);
  visit.sendTo({ title: "Nusrat", number: "1301000456712", linked: visit.linked.accounts[0] });
  await visit.choose(choice);
  visit.sendTo(to);
  // This has to follow sendTo, which sets the channel of a bank transfer itself from the gateway's
  // flags and would overwrite an earlier value.
  if (choice === mdb) visit.setChannel("regular");
  // The hyphen and the digits are dropped and the space stays, which gives the "ab c" expected
  // above.
  visit.setReference("ab-12 c");
  visit.amount.type("1000");
  visit.road.setPin(pin);
  await visit.road.goToReview();
  // 1000 plus the charge of 5, in the form that realText gives to a whole number.
  expect(visit.totalAmount).toBe("1005.0");
  const [checked] = await services.requests("config/aml");
  expect(checked!.body.phoneOs).toBe("android");
  await visit.road.confirm();
  const [sent] = await services.requests("tnsmapi/v1/transfer");
  expect(sent!.body).toMatchObject({ amount: 1000, userPin: pin, ...body });
  // linkedAccountNo must be absent from both requests, not merely empty. For ROCKET the channel
  // was never set, and JSON leaves out a property that is undefined.
  expect("linkedAccountNo" in sent!.body || (choice === rocket && "transferChannel" in sent!.body)).toBe(false);
});

// Checks both sides with one linked wallet: its own number gives nothing to link, while another
// number does. The empty bank number in the answer must not be taken for a match.
test("a mobile wallet that is linked isn't offered for linking, though the service gives it an empty bank account", async () => {
  const visit = open();
  const number = "01811000222";
  // The prepared answer has to be in place before choose, which is when the linked accounts are
  // loaded.
  await services.control("faults", { path: "linked-account", body: { issuccess: true, data: [{ id: 1, bankAccountNumber: "", mfsAccountNumber: number }] } });
  await visit.choose(bkash);
  visit.sendTo({ title: "Mother", number });
  expect(accountToLink(visit)).toBeUndefined();
  visit.sendTo({ title: "Father", number: "01811000333" });
  expect(accountToLink(visit)).toBeDefined();
});

// A cancelled checkout comes first and must end with a message and no destination. The second
// choice then succeeds on the same visit, and the card's token travels in place of its number.
test("a card that the gateway's checkout gives can get money, at once", async () => {
  const visa: GatewayChoice = { kind: "CARD", source: {}, way: { id: "4311", featureGateway: { id: 11, keyword: "VISA" } } };
  const visit = open();
  phoneTwin.cardCheckout = { status: "cancelled" };
  await visit.choose(visa);
  expect(snackBar.current?.text).toBe("Payment Failed: error");
  phoneTwin.cardCheckout = { status: "success", cardToken: "token-1", maskedCardNumber: "411111******1111" };
  await visit.choose(visa);
  visit.amount.take("500");
  visit.road.setPin(pin);
  await visit.road.goToReview();
  await visit.road.confirm();
  const [sent] = await services.requests("tnsmapi/v1/transfer");
  const card = { cardType: "visa", transferChannel: "instant", encryptedCardNumber: "token-1", maskedCardNumber: "411111******1111" };
  expect(sent!.body).toMatchObject(card);
  // The wallet pays 500 plus the charge of 5, leaving 5990.
  expect((await services.balances())[msisdn]).toBe(6495 - 505);
});

test("a linked account is named by its id, and paid", async () => {
  const visit = open();
  await visit.choose(mtb);
  visit.sendTo({ title: "Nusrat", number: "1301000456712", linked: visit.linked.accounts[0] });
  visit.amount.type("500");
  visit.road.setPin(pin);
  await visit.road.goToReview();
  await visit.road.confirm();
  // The account's id arrives as the number 901, and gatewayId is the feature gateway's "1", not
  // the way's "411".
  expect((await services.requests("tnsmapi/v1/transfer"))[0]!.body).toMatchObject({ linkedAccountNo: 901, gatewayId: "1" });
  expect((await services.balances())[msisdn]).toBe(6495 - 505);
});

// The first load has to succeed so that there is an MTB account to forget. The failed load for MDB
// must then leave an empty list, not the old one.
test("the accounts of one bank are never offered for another, also when nothing can be loaded", async () => {
  const visit = open();
  await visit.choose(mtb);
  expect(visit.linked.accounts).toHaveLength(1);
  await services.control("faults", { path: "linked-account", status: 500 });
  await visit.choose(mdb);
  expect(visit.linked.accounts).toEqual([]);
});

// The home page needs its name here, since the journey's end is recognised by it.
test("a transfer from a wallet that was signed out meanwhile ends at the wallet's home", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "home", { name: "zelvoPayHome" });
  const visit = new TransferMoneyControllerV3(new ViewContext(navigator, navigator.open("page", "transfer").entry));
  Object.assign(visit, { choice: bkash, to: { title: "Mother", number: "01811000222" } });
  visit.amount.type("100");
  visit.road.setPin(pin);
  await visit.road.goToReview();
  await services.control("faults", { path: "transfer-money", status: 403 });
  // Confirm isn't awaited, because the test itself has to answer the dialog that opens along the
  // way.
  void visit.road.confirm();
  await vi.waitFor(() => expect(navigator.top?.kind).toBe("dialog"));
  navigator.close(navigator.top, true);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));
});

// The answer is held back for 50 ms so that the customer has left before it arrives. Choose then
// carries on after its await, and its push must not put a page on top of home.
test("whoever waits for linked accounts can turn back, and is not called in again", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "home");
  const journey = navigator.open("page", "transfer");
  const visit = new TransferMoneyControllerV3(new ViewContext(navigator, journey.entry));
  await services.control("faults", { path: "linked-account", waitMs: 50 });
  void visit.choose(mtb);
  await navigator.back();
  expect(navigator.isOpen(journey.entry)).toBe(false);
  await vi.waitFor(() => expect(visit.linked.isLoading).toBe(false));
  expect(navigator.top?.content).toBe("home");
});

// The limits themselves are allowed: 50 is enough, and 6495 empties the wallet exactly. The last
// step raises the balance without typing again, which shows that the fault is worked out from the
// present balance and not stored.
test("an amount must be whole, at least 50 and in the wallet; a sum that is offered is taken unseen", () => {
  const { amount } = open();
  const faults = ["49", "50", "100.5", "6495", "6496"].map((text) => (amount.type(text), amount.fault));
  const tooMuch = "You do not have sufficient balance in your account.";
  expect(faults).toEqual(["Minimum ৳50", "", "Whole taka only", "", tooMuch]);
  amount.take("500");
  expect(amount.fault).toBe("");
  amount.type("6496");
  find(BalanceController).balance = "7000";
  expect(amount.fault).toBe("");
});

// A failed load must open the linked accounts page, which can tell of it, and not the empty form.
// With the balance cleared there is no upper limit, so even 999999 passes.
test("linked accounts that can't be loaded are told of, and an unknown balance refuses nothing", async () => {
  const visit = open();
  await services.control("faults", { path: "linked-account", status: 503 });
  await visit.choose(mdb);
  expect(ZPayNavigationUtil.navigatorKey.top?.content).toMatchObject({ type: LinkedDestinations });
  find(BalanceController).clear();
  visit.amount.type("999999");
  expect(visit.amount.fault).toBe("");
});
