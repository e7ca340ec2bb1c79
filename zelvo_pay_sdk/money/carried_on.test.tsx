/*
 * Plays payments from the PIN to the result against local services, then closes and reopens the
 * app to check what the customer is told about the ones left open. The services are told
 * beforehand how a move ends or which call gets lost; `pay` or `payAtGateway` makes the payment,
 * and `reopenAfter` moves the clock and carries on. What the app tells lands in `told`, and
 * balances and counted requests show whether money moved once. The order matters: a status or
 * fault has to be set before the payment that it is meant for.
 */
import { isValidElement } from "react";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { greenGrocery, nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { clock } from "toolkit/clock.ts";
import { type HttpReply, TransportFailure, wrapTransport } from "toolkit/http.ts";
import { Navigator } from "toolkit/navigator.ts";
import type { News } from "toolkit/news.tsx";
import { endSession } from "toolkit/session.ts";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../core/feature_manager/feature_manager_provider.ts";
import { find } from "../global_binding/shared.ts";
import { walletDeeds } from "../index.ts";
import { AddMoneyBaseController } from "../screens/add_money/add_money_controller.tsx";
import { CreditCardBill } from "../screens/bill_payment_screen/credit_card_bill.tsx";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { MerchantPaymentController } from "../screens/merchant_payment/merchant_payment_controller.tsx";
import { TopUpController } from "../screens/mobile_recharge/top_up_controller.tsx";
import { RequestHistoryProvider } from "../screens/request_money/request_history_provider.tsx";
import { SendMoneyController } from "../screens/send_money/send_money_controller.tsx";
import { SendMoneyRepository } from "../screens/send_money/send_money_repository.ts";
import { TransferMoneyControllerV3 } from "../screens/transfer_money/transfer_money_controller.tsx";
import { WalletServices } from "../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { type GatewayPage, PaymentWebView } from "./gateway_page.tsx";
import type { MoneyRoad } from "./money_road.tsx";
import { begin, movesOf } from "./open_moves.ts";

const { pin, msisdn } = nusratsWallet;
const day = 86_400_000;
let services: WalletServices;
let navigator: Navigator;
/**
 * Gathers the news over all the reopenings of one test, so an empty list means that nothing has
 * been told since the test began.
 */
let told: News[];
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
// The services are shared by the whole file, so their state is reset before signing in. `tell`
// looks up `told` when it is called and so fills the new list.
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  told = [];
  keepUnfinished({ deeds: walletDeeds, tell: async (news) => void told.push(...news) });
  await find(BalanceController).getBalance();
});

/**
 * Each visit gets a new stack with the home page at the bottom, where some tests expect to end up.
 * The same navigator is set as the app's own, so pages opened through either land on one stack.
 */
function open(): ViewContext {
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  navigator.open("page", "home", { name: "zelvoPayHome" });
  return new ViewContext(navigator, navigator.open("page", "the payment").entry);
}

/** As far as the slide, and what comes of it is read. */
async function pay(road: MoneyRoad<any>): Promise<void> {
  // `confirm` isn't awaited, because at a gateway it can only go on after the test has closed the
  // page. Instead this waits until the top is neither the review nor a loader, which may be a
  // result, a question or the gateway's page.
  road.setPin(pin);
  await road.goToReview();
  const review = navigator.top;
  void road.confirm();
  await vi.waitFor(() => expect(navigator.top !== review && navigator.top?.kind !== "loader").toBe(true));
}

/**
 * Gives an empty object when the top isn't a React element, so a check fails on the missing value
 * and not on reading it.
 */
const props = () => (isValidElement<Record<string, any>>(navigator.top?.content) ? navigator.top.content.props : {});
/**
 * Asked of the services and not of the app, whose own figure may be behind.
 */
const balance = async () => (await services.balances())[msisdn]!;
const words = () => told.map(({ message }) => message).join(" ");

/** The app is closed, and opened again later. */
async function reopenAfter(ms = 0): Promise<void> {
  // The session ends before the clock moves, so the time passes while the app is closed. Steps add
  // up: a day and then seven make eight.
  endSession();
  clock.set(new Date(clock.nowMs() + ms));
  await carryOn();
}

async function requestToPay(context: ViewContext) {
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  const { id = "", senderName = "", senderMsisdn = "", amountRequested = 0 } = history.pendingRequests[0]!;
  return new SendMoneyController(context, { id, senderName, senderMsisdn, amount: String(amountRequested), note: "" });
}

/** `called`: so that two of a kind can be told apart. */
const visits: [what: string, begin: (context: ViewContext) => Promise<{ road: MoneyRoad<any> }>, called?: string][] = [
  [
    "a transfer to a bank",
    async (context) => {
      // The visit is filled in directly, without the form and its rules. Of "1234-567" the hyphen
      // is dropped, so its last four digits are 4567, as the expected name has it.
      const visit = new TransferMoneyControllerV3(context);
      visit.choice = { kind: "BANK", source: {}, way: { id: "412", featureGateway: { id: 2, keyword: "MDB" } } };
      visit.to = { title: "Rahim", number: "1234-567", bank: { holder: "Rahim", number: "1234-567", routing: "123456789" } };
      visit.amount.type("60");
      return visit;
    },
    "Rahim **** 4567",
  ],
  [
    "a transfer to a mobile wallet",
    async (context) => {
      const visit = new TransferMoneyControllerV3(context);
      visit.choice = { kind: "MFS", source: {}, way: { id: "4222", featureGateway: { id: 22, keyword: "BKASH" } } };
      visit.to = { title: "Mother", number: "01811000222" };
      visit.amount.type("60");
      return visit;
    },
  ],
  [
    "a recharge",
    async (context) => {
      const visit = new TopUpController(context);
      visit.chooseReceiver({ name: "Tanvir", number: "01911223344" });
      visit.chooseOperator({ id: 3, name: "Banglalink", is_prepaid_available: 1 });
      visit.updateSelectedTypeValue("prepaid");
      visit.setAmount("50");
      return visit;
    },
  ],
  [
    "the bill of a credit card",
    async (context) => {
      // The masked number still ends in 1111, which is all that the news needs to name the card.
      const visit = new CreditCardBill(context, { id: "75341", featureGateway: { keyword: "VISA" } });
      visit.card = { cardToken: "token-1111", maskedCardNumber: "411111******1111" };
      visit.setAmount("40");
      return visit;
    },
    "your credit card **** 1111",
  ],
  ["a money request", requestToPay],
  [
    "a shop",
    async (context) => new MerchantPaymentController(context, { receiver: { name: "Green Grocery", number: greenGrocery.msisdn }, presetAmount: "10" }),
  ],
];

// `begin` is the function of the row here and hides the imported one of the same name.
test.each(visits)("%s that is taken and fails after a week: the customer hears it once", async (_, begin, called = "") => {
  const before = await balance();
  // Keeps the move open, so that there is something left to follow after the restart.
  await services.control("moves", { status: "pending" });
  await pay((await begin(open())).road);
  // By that the history lists it.
  expect(await movesOf(msisdn)).toMatchObject([{ line: expect.stringMatching(/^TX/) }]);
  // Closes the result as a customer who has read it, before the app itself is closed.
  navigator.close(navigator.top, true);
  await reopenAfter(day);
  // Still pending after a day, which is no news yet.
  expect(told).toEqual([]);
  await services.control("settle", { status: "failed" });
  // The failure has given the money back before the app hears of it.
  expect(await balance()).toBe(before);
  await reopenAfter(7 * day);
  expect(words()).toMatch(/didn't go through/);
  expect(words()).toContain(called);
  // Reopening once more must not repeat the news, so the count stays at one.
  await reopenAfter();
  expect(told).toHaveLength(1);
});

// The counterpart of the test above: the result page has already told the end, so nothing may be
// left to tell.
test.each(visits)("%s that is settled at once isn't spoken of again", async (_, begin) => {
  await pay((await begin(open())).road);
  navigator.close(navigator.top, true);
  await reopenAfter(day);
  expect(told).toEqual([]);
});

test("a money request whose money is still on its way isn't called paid", async () => {
  await services.control("moves", { status: "pending" });
  await pay((await requestToPay(open())).road);
  expect(props().message).toBe("Transaction Under Progress");
});

test("a payment that arrives after days is told of", async () => {
  await services.control("moves", { status: "pending" });
  // The last of the visits is the shop, and its second item is the function that begins it.
  await pay((await visits.at(-1)![1](open())).road);
  navigator.close(navigator.top, true);
  await reopenAfter(3 * day);
  await services.control("settle");
  await reopenAfter();
  expect(words()).toMatch(/went through/);
});

const gateway = async () => {
  // Waits for the page by its component, since a loader may still be on top when this is asked.
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentWebView }));
  return props() as GatewayPage<unknown>;
};

/** Slides, answers at the gateway, and what comes of it is read. */
async function payAtGateway(road: MoneyRoad<any>, answer: "yes" | "no" | "leave" = "yes"): Promise<void> {
  await pay(road);
  // The gateway's page lies on top of the review by now, so the review is the second from the end.
  const review = navigator.entries.at(-2);
  const page = await gateway();
  // Leaving closes the page with undefined, as going back does; "yes" and "no" close it with what
  // the services answer for that page.
  navigator.close(navigator.top, answer === "leave" ? undefined : await services.answerGateway(page, answer));
  // Allows 15 seconds, since the calls that follow the gateway's answer have to end first.
  await vi.waitFor(() => expect(navigator.top !== review && navigator.top?.kind !== "loader").toBe(true), 15_000);
}

async function cardToShop(presetAmount: string): Promise<MerchantPaymentController> {
  await find(FeatureManagerProvider).initializeFeatureManager();
  const visit = new MerchantPaymentController(open(), { receiver: { name: "Green Grocery", number: greenGrocery.msisdn }, presetAmount });
  // The sources arrive later than the visit. One can only be chosen once they are offered, and the
  // PIN comes after the choice has taken effect.
  await vi.waitFor(() => expect(visit.sources.offered.value).toHaveLength(2));
  visit.sources.choose(visit.sources.offered.value![0]);
  await vi.waitFor(() => expect(visit.sources.selected).toBeDefined());
  visit.goToPin();
  return visit;
}

test("a linked card has paid, and passing the money on fails: it is in the wallet, and nothing is charged again", async () => {
  const visit = await cardToShop("60");
  // Two statuses for two moves, in this order: the charge of the card succeeds, then passing the
  // money on to the shop fails.
  await services.control("moves", { status: "done" });
  await services.control("moves", { status: "failed" });
  const before = await balance();
  await payAtGateway(visit.road);
  // The 60 from the card stay in the wallet as 55, just as 100 become 95 in the deposits below.
  expect(await balance()).toBe(before + 55);
  expect(props().message).toMatch(/Add money success/);
  navigator.close(navigator.top, true);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));
  await vi.waitFor(() => expect(find(BalanceController).taka).toBe(before + 55));
  // Confirms the same road again after its end. The single request to initiate a card shows that
  // this charges nothing.
  await visit.road.confirm();
  expect(await services.requests("card/initiate")).toHaveLength(1);
  await reopenAfter(day);
  expect(told).toEqual([]);
});

/**
 * Fills in a deposit of 100 without going through the pages. For a card, the choice of the bank is
 * replaced before the amount is typed.
 */
function deposit(from: "bank" | "card" = "bank"): AddMoneyBaseController {
  const visit = new AddMoneyBaseController(open());
  visit.choice = { kind: "BANK", source: {}, way: { id: "211", featureGateway: { keyword: "MTB", nameEn: "MTB Bank" } } };
  visit.account = { id: "901", zpayId: "7001" };
  if (from === "card") {
    visit.choice = { kind: "CARD", source: {}, way: { id: "2211", featureGateway: { keyword: "VISA", nameEn: "VISA" } } };
    visit.card = { number: "4111111111111111", expiry: "12/29", cvv: "123", holder: "Nusrat Jahan" };
  }
  visit.amount.type("100");
  return visit;
}

test("a deposit that the bank turns down isn't called successful", async () => {
  // The customer agrees at the gateway, yet the move itself fails, so the agreement alone must not
  // count as success.
  await services.control("moves", { status: "failed" });
  await payAtGateway(deposit().road);
  expect(props()).toMatchObject({ title: "Error", message: "Add money failed, Please try again later" });
});

test("a deposit that was agreed to arrives though the call that fetches it got lost", async () => {
  const visit = deposit();
  const before = await balance();
  // Only the first call is dropped. The one sent after reopening gets through and brings the 95.
  await services.control("faults", { path: "add-money/execute", fail: "drop", times: 1 });
  await payAtGateway(visit.road);
  await reopenAfter();
  expect(await balance()).toBe(before + 95);
  expect(words()).toMatch(/went through/);
});

test.each<[what: string, path: string, begin: () => Promise<{ road: MoneyRoad<any> }>, status?: string]>([
  ["a deposit from a bank", "add-money/execute", async () => deposit()],
  ["a deposit that the bank takes its time for", "add-money/execute", async () => deposit(), "pending"],
  ["a deposit from a card", "check-trx-status", async () => deposit("card")],
  ["a linked card's payment", "trxapi/v1/transactions/", () => cardToShop("60")],
])("what follows the gateway's page of %s is sent once", async (_, path, begin, status = "done") => {
  const { road } = await begin();
  await services.control("moves", { status });
  await payAtGateway(road);
  await reopenAfter();
  await reopenAfter(day);
  // Compares the number of calls and the news together: after two reopenings there must be one
  // call and nothing told, also while the bank still has the deposit pending.
  expect([(await services.requests(path)).length, told]).toEqual([1, []]);
});

test.each([
  ["agreed to", "yes", 95, /went through/],
  ["declined", "no", 0, /didn't go through/],
] as const)("a deposit was %s, the answer is lost and the repeat refused: the history decides", async (_, answer, arrives, end) => {
  const before = await balance();
  // With `afterwards` the services carry the call out and only the answer is lost, so the app
  // can't know whether the money has moved.
  await services.control("faults", { path: "add-money/execute", fail: "drop", afterwards: true });
  const { road } = deposit();
  // The history is late.
  await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload: [] }, times: 99 });
  await payAtGateway(road, answer);
  expect(props().title).toBe("No answer so far");
  await services.call("DELETE", "/_control/faults");
  // With the faults gone, the history can be read again and settles the matter.
  await reopenAfter(6 * 60_000);
  expect(words()).toMatch(end);
  // Two calls in all, the first and its one repeat, and the balance has grown once by 95 or not at
  // all.
  expect([await balance(), (await services.requests("add-money/execute")).length]).toEqual([before + arrives, 2]);
});

test("a deposit that was declined has failed, though the first call after it never left the phone", async () => {
  // Throws before the request is passed on, so the services never see the call. The wrapper comes
  // off before reopening, so that the decline can reach them then.
  const undo = wrapTransport((inner) => async (request) => {
    if (request.url.includes("add-money/execute")) throw new TransportFailure("offline", request);
    return inner(request);
  });
  await payAtGateway(deposit().road, "no");
  undo();
  await reopenAfter();
  expect(words()).toMatch(/didn't go through/);
});

// Both payments are over 100, so the sum can't tell the deposit that was left from the money a
// linked card puts into the wallet.
test.each([
  ["a bank's page", "bank", "done"],
  ["the page of the same card's bank", "card", "done"],
  ["a bank's page, though the shop got nothing,", "bank", "failed"],
] as const)("a deposit that was left at %s isn't what a linked card has put into the wallet for a shop", async (_, from, atShop) => {
  await payAtGateway(deposit(from).road, "leave");
  navigator.close(navigator.top);
  const { road } = await cardToShop("100");
  // The first status is for the charge of the card, the second for passing the money on to the
  // shop.
  for (const status of ["done", atShop]) await services.control("moves", { status });
  await payAtGateway(road);
  await reopenAfter();
  await reopenAfter();
  expect(told).toEqual([]);
});

test("a deposit that was left isn't its repeat, however late the history has that", async () => {
  await payAtGateway(deposit().road, "leave");
  navigator.close(navigator.top);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));
  // Holds the first reply of the history and gives it for each later read, so the second deposit
  // doesn't appear there until the wrapper is removed.
  let history: HttpReply | undefined;
  const undo = wrapTransport((inner) => async (request) =>
    request.url.includes("usertransectionreport") ? (history ??= await inner(request)) : inner(request),
  );
  // `pay` and not `payAtGateway`, because an equal deposit brings up a question before the
  // gateway's page.
  await pay(deposit().road);
  expect(props().title).toBe("Pay once more?");
  // Closing the question with false is what lets the payment go on: the gateway's page follows.
  navigator.close(navigator.top, false);
  const page = await gateway();
  navigator.close(navigator.top, await services.answerGateway(page, "yes"));
  await vi.waitFor(() => expect(navigator.top?.name).toBe("walletReceipt"));
  await reopenAfter();
  undo();
  // Now the true history is read, with the repeat in it. It must not be taken for the deposit that
  // was left.
  await reopenAfter();
  expect(told).toEqual([]);
});

test.each([
  ["arrives", "done", /went through/],
  ["fails", "failed", /didn't go through/],
])("a transfer that %s behind a page of newer lines is found, and isn't an equal one of long ago", async (_, status, end) => {
  // The same bank, account and sum each time, so the two transfers in this test look equal.
  const transfer = async () => pay((await visits[0]![1](open())).road);
  // Sends 25 small gifts one after the other, which pushes the transfer down the history.
  const turnPage = async () => {
    const gift = { pin, amount: "1", destinationWallet: tanvirsWallet.msisdn, eventTag: null };
    for (let line = 0; line < 25; line++) await SendMoneyRepository.sendMoneyToCustomer(gift);
  };
  await transfer();
  await reopenAfter();
  await turnPage();
  endSession();
  // The first transfer is done and buried by now. Only the second, equal one is left pending, and
  // it gets buried as well.
  await services.control("moves", { status: "pending" });
  await transfer();
  await turnPage();
  await pay((await visits.at(-1)![1](open())).road);
  await reopenAfter();
  await reopenAfter();
  // The old transfer went through, so any news here would mean that it was mistaken for the
  // pending one.
  expect(told).toEqual([]);
  await services.control("settle", { status });
  await reopenAfter();
  expect(words()).toMatch(end);
});

test("a payment that was seen on its way isn't the one like it that has arrived since, though the history names neither", async () => {
  const transfer = (account: string, name: string) => ({ kind: "transfer", amount: 400, account, name }) as const;
  // The lines differ only in id and status: here 0 is a payment that has arrived and 2 one on its
  // way. Neither the account nor the name of the receiver is in them.
  const line = (id: string, Status: number) => {
    const wallets = { Source_Wallet_ID: msisdn, Dest_Wallet_ID: "8801900000700" };
    return { Transaction_ID: id, Keyword: "TNSM", Amount: 400, Status, ...wallets };
  };
  // Puts the given lines, newest first, in the place of the history and reopens the app to have
  // them read.
  const lookAt = async (...payload: object[]) => {
    await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload } });
    await reopenAfter();
  };
  // The second argument lists the ids that the history held when the payment began. "old"
  // therefore can't be this payment, though its sum and wallets are the same.
  await begin(transfer("01811000114", "Dula"), ["old"]);
  await lookAt(line("first", 2), line("old", 0));
  // By now "first" has been seen on its way, so it is known before the second payment begins.
  await begin(transfer("01811000115", "Emon"), ["first", "old"]);
  await lookAt(line("second", 0), line("first", 2), line("old", 0));
  // The pattern allows a single sentence, about the second receiver. The first payment still has
  // status 2 and must not be mentioned.
  expect(words()).toMatch(/^Your payment of ৳400 to Emon went through[^.]*\.$/);
});

async function sendTen(): Promise<void> {
  const visit = new SendMoneyController(open());
  visit.receiver = { name: "Tanvir", number: tanvirsWallet.msisdn };
  visit.amount = "10";
  await pay(visit.road);
}

test("an answer that got lost: the end is told after a restart", async () => {
  await services.control("faults", { path: "send/c2c", fail: "drop", afterwards: true });
  // The history fails too, so the app can't find out the end by itself while the payment is open.
  await services.control("faults", { path: "usertransectionreport", fail: "drop", times: 9 });
  await sendTen();
  await services.call("DELETE", "/_control/faults");
  await reopenAfter(2 * day);
  expect(told).toHaveLength(1);
});

test("money that has left isn't called unsent, though no answer names its transaction", async () => {
  // The money is sent, but the answer is replaced by one that reports success with a code and no
  // transaction id. The app has nothing to name the payment by and must find it in the history
  // after reopening.
  await services.control("faults", { path: "send/c2c", body: { issuccess: true, data: { zpayResponseCode: "100" } }, afterwards: true });
  await sendTen();
  expect(props().message).toBe("TRANSACTION Under Process");
  await reopenAfter();
  expect(words()).toMatch(/went through/);
});
