/*
 * Runs payments against a local wallet service that loses or distorts answers, and checks what the
 * customer is told and whether the same money can move twice. A test either drives a real payment
 * road and answers its dialogs by closing the navigator's top entry, or begins a move by hand and
 * asks for its fate. That fate comes from comparing the history now with the lines that were there
 * before the move began, so the order of looking, beginning and paying matters. The service, the
 * navigator and the road are module variables; the service is reset and signed in again before
 * each test.
 */
import { isValidElement, type ReactElement } from "react";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { clock, wait } from "toolkit/clock.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { Navigator } from "toolkit/navigator.ts";
import { carryOn, noteYes, waive } from "toolkit/unfinished.ts";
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
import { ZelvoPay } from "../zelvo_pay.ts";
import { look } from "./carry_on.ts";
import type { Fate } from "./fate.ts";
import { type GatewayPage, GatewayPageState, PaymentWebView } from "./gateway_page.tsx";
import { MoneyRoad } from "./money_road.tsx";
import { awaitedNow, begin, claim, linesSoFar, movesOf, note, type OpenMove, type Purpose, wordsOf } from "./open_moves.ts";
import { atGateway, passed, refused } from "./outcome.ts";
import { mayMoveAgain, noAnswer } from "./unanswered.tsx";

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
async function send(beforeSlide?: () => Promise<void>): Promise<void> {
  // Shared controllers go first, so a second `send` in one test behaves like a restarted
  // application: what it still knows of the earlier payment has to come from what was stored.
  clearShared();
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  navigator.open("page", "home", { name: "zelvoPayHome" });
  await find(BalanceController).getBalance();
  const visit = new SendMoneyController(new ViewContext(navigator, navigator.open("page", "amount").entry));
  visit.receiver = { name: "Tanvir", number: tanvirsWallet.msisdn };
  visit.amount = "10";
  // Kept outside the function so that a test can confirm the same road again after a dialog has
  // sent the customer back.
  road = visit.road;
  road.setPin(nusratsWallet.pin);
  await road.goToReview();
  // Runs after the review is ready and before the slide, which is the moment to plan a fault that
  // the preparation must not run into.
  await beforeSlide?.();
  // Not awaited, because the dialogs that may follow are answered by the test itself after `send`
  // has returned.
  void road.confirm();
}

/**
 * Dialogs are recognised by the `title` prop of the element on top. Content that is a plain
 * string, such as "review", or an element without a title gives undefined.
 */
const title = () => (isValidElement<{ title?: string }>(navigator.top?.content) ? navigator.top.content.props.title : undefined);
const shows = (words: string) => vi.waitFor(() => expect(title()).toBe(words));
/**
 * The value stands for the customer's choice: true is the dialog's main button, false its cancel
 * button, and undefined means closing it without choosing. What true means thus depends on the
 * dialog: "Check again" in one, "Not now" in another.
 */
const answer = (value?: boolean) => navigator.close(navigator.top, value);
const path = "send/c2c";
/**
 * The history is read before the move begins. Lines that turn up later can then count as new,
 * while a list taken after the payment would already contain it.
 */
const ask = async (purpose: Purpose) => begin(purpose, await linesSoFar());
const fateOf = (move: OpenMove) => look(move, {});
/** A service has said so, and the customer is on the receipt. */
const hasMoved = (move: OpenMove) => note(move, { heard: "done" });

test("an answer that got lost is found in the history, however much has happened since", async () => {
  // With `afterwards` the service carries out the payment and then drops the answer, so the money
  // has gone though the application hears nothing.
  await services.control("faults", { path, fail: "drop", afterwards: true });
  await send(async () => {
    const history = "usertransectionreport";
    // Going to the review already asks for the history once. Waiting for that request makes sure
    // that the fault hits the next look, the one after the lost answer, and so "No answer so far"
    // appears.
    await vi.waitFor(async () => expect(await services.requests(history)).toHaveLength(1));
    await services.control("faults", { path: history, fail: "drop" });
  });
  await shows("No answer so far");
  const { pin, msisdn } = nusratsWallet;
  // Thirty further payments to the same receiver bury the line that is sought, so looking at the
  // newest few lines wouldn't be enough. They are for ৳1, so none of them has the sum of the lost
  // one.
  for (let count = 0; count < 30; count++) {
    await SendMoneyRepository.sendMoneyToCustomer({ pin, amount: "1", destinationWallet: tanvirsWallet.msisdn, eventTag: null });
  }
  answer(true);
  await shows("Successful");
  expect(awaitedNow(msisdn)).toEqual([]);
  // The charge is ৳5 a payment: the lost ৳10 costs 15 and the thirty of ৳1 cost 6 each, which
  // leaves 6495 - 15 - 180 = 6300. A second ৳10 would show here as another 15 missing.
  expect((await services.balances())[msisdn]).toBe(6495 - 15 - 30 * 6);
});

test("what may have gone goes again only by the customer's word, after a restart, too", async () => {
  // Without `afterwards`, unlike in the test before, so the history has no line to find and the
  // payment stays open.
  await services.control("faults", { path, fail: "drop" });
  await send();
  await shows("No answer so far");
  // Cancel is "Close" here, since no gateway was involved. It leaves the move open, which is why
  // the next `send` is asked about it.
  answer(false);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));

  await send();
  await shows("Pay once more?");
  // Closing the question without a choice counts as not paying: the customer is back on the page,
  // and the one request so far is still that of the first `send`.
  answer();
  await vi.waitFor(() => expect(navigator.top?.kind).toBe("page"));
  expect(await services.requests(path)).toHaveLength(1);
  void road.confirm();
  await shows("Pay once more?");
  // Here false is "Pay once more". It waives the earlier move and lets the new one go, which ends
  // at the receipt.
  answer(false);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: SendMoneySuccess }));
});

test("whoever asks about an earlier payment that has failed meanwhile hears so before the same is sent", async () => {
  // An open payment equal to the one that `send` makes, begun when the history held just "old".
  // `sent` and `line` are declared further down, which works because this callback runs after the
  // whole module has been evaluated.
  await begin(sent, ["old"]);
  await send();
  await shows("Pay once more?");
  // "failed" wasn't in the history when the earlier payment began, so it is taken for that
  // payment, and its status 8 ends it.
  await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload: [line("failed", { Status: 8 }), line("old")] } });
  // "Check again" looks a second time. Because the customer has been asked already, the failure is
  // told and the new payment is held back, instead of going through silently as it would had the
  // first look found it.
  answer(true);
  await shows("Error");
  expect((navigator.top!.content as ReactElement<{ message: string }>).props.message).toContain("didn't go through");
  answer(true);
  expect(await services.requests(path)).toEqual([]);
});

test("a phone whose clock is wrong finds its payment", async () => {
  // Five hours ahead (5 × 3,600,000 ms). The payment has to be found all the same, so the phone's
  // time can't be what decides whether a line of the history is new.
  clock.set(new Date(Date.now() + 5 * 3_600_000));
  const { msisdn: account } = tanvirsWallet;
  const move = await ask({ kind: "send", amount: 750, account, isReceiver: true });
  // Nothing has been sent yet, so no line fits. This also shows that the "gone" below comes from
  // the payment and not from something older.
  expect(await fateOf(move)).toEqual({ is: "unclear", lines: [] });
  await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "750", destinationWallet: account, eventTag: null });
  expect(await fateOf(move)).toMatchObject({ is: "gone" });
});

// Each body arrives with status 200 after the money has moved, and none of them is a clear yes or
// no. Even `issuccess: false` isn't a refusal when it carries a 504, so the payment is looked up
// and ends as "Successful".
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
  // Both recharges begin before either is paid, so the one line that follows is new to both, and
  // the phone number alone tells whose it is.
  const lost = await ask(recharge("8801811111111"));
  const made = await ask(recharge("8801822222222"));
  await pay("8801822222222");
  expect([await fateOf(lost), await fateOf(made)]).toMatchObject([{ is: "unclear", lines: [] }, { is: "gone" }]);
  // Settling the other recharge must not change the verdict on the lost one, neither by freeing
  // its line nor by ruling the lost one out.
  await hasMoved(made);
  expect(await fateOf(lost)).toEqual({ is: "unclear", lines: [] });
  await pay("8801811111111");
  expect(await fateOf(lost)).toMatchObject({ is: "gone" });
});

const [me, tanvir, farhana] = [nusratsWallet.msisdn, tanvirsWallet.msisdn, "8801819556230"];
/**
 * The payment that `send` makes, as a purpose. Tests compare against it, so its kind, sum and
 * receiver have to stay the same as there.
 */
const sent: Purpose = { kind: "send", amount: 10, account: tanvir, isReceiver: true };
const transfer = (account: string): Purpose => ({ kind: "transfer", amount: 10, account });
const deposit = (account: string): Purpose => ({ kind: "add", amount: 10, account });
/** A line of the history as the service sends it. */
const line = (id: string, more = {}) => {
  // `more` is spread last and overrides these. The status is 0 for money that went, and the cases
  // below use 2 for what is on its way and 8 for what has failed.
  const common = { Keyword: "SEND", Source_Wallet_ID: me, Dest_Wallet_ID: tanvir, Amount: 10, Status: 0, Reference_ID: "" };
  return { Transaction_ID: id, Created_Date: "2025-03-18 10:00:00", ...common, ...more };
};
const moved = line("new");
/**
 * A transfer out of the wallet goes to a collecting wallet, not to the account the customer typed.
 * With an empty reference, the line fits a transfer of ৳10 to whichever account.
 */
const toBank = { ...moved, Keyword: "TNSM", Dest_Wallet_ID: "8801900000700" };
const toBank2 = { ...toBank, Transaction_ID: "newer" };
const [dula, emon] = ["01811000114", "01811000115"];
/**
 * Here the history does name the account, behind a prefix in the receiver's field. The account
 * also serves as the line's id, so that two such lines stay distinct.
 */
const toMfs = (account: string) => ({ ...toBank, Transaction_ID: account, Dest_Wallet_ID: `BKASH ${account}` });
/**
 * Spread into a purpose: the service has answered "pending" and given its own id for the payment,
 * which may or may not be the id in the history.
 */
const pendingAs = (line: string) => ({ heard: "pending", line });
/**
 * Makes a `meanwhile` step: an earlier transfer to the other account that is done, and for which
 * the service named this line. If the history has that line, it is spoken for.
 */
const namedAs = (line: string) => async () => note(await ask(transfer(emon)), { heard: "done", line });
/**
 * Money coming in, so the customer's wallet is the receiver. Only the reference hints at the bank,
 * which is how a deposit from "CITY" is told from one from "MTB".
 */
const fromBank = { ...moved, Keyword: "ADDM", Source_Wallet_ID: "8801900000700", Dest_Wallet_ID: me, Reference_ID: "City Bank Add Money" };

// `lines` are what is new in the history, and `meanwhile` sets up an earlier, competing payment. A
// sum fits with or without its charge: 15 with a fee of 5 is a payment of 10. The same line stays
// "unclear" once a payment of 15 has its receipt, since the line may be that one. Where two
// payments fit equally, the answer is certain only if it is the same whichever line belongs to
// whom: two arrived lines give "gone", one arrived and one pending give "unclear".
test.each<[what: string, purpose: Purpose, lines: object[], is: Fate["is"], meanwhile?: () => Promise<unknown>]>([
  ["is new in the history: it went", sent, [moved], "gone"],
  ["is new, and the service took its charge along", sent, [{ ...moved, Amount: 15, Transaction_Fee: 5 }], "gone"],
  ["is still on its way", sent, [{ ...moved, Status: 2 }], "on its way"],
  ["has failed there", sent, [{ ...moved, Status: 8 }], "not gone"],
  ["isn't there: it may be late", sent, [], "unclear"],
  ["isn't there, but the same sum for somebody else is", sent, [{ ...moved, Dest_Wallet_ID: farhana }], "unclear"],
  ["isn't there, but another sum is", sent, [{ ...moved, Amount: 11 }], "unclear"],
  ["isn't there, but one whose charge makes up the difference is", sent, [{ ...moved, Amount: 15, Transaction_Fee: 5 }], "unclear", async () => hasMoved(await ask({ ...sent, amount: 15 }))],
  ["isn't there, but something of a kind without a name is", transfer("111111"), [{ ...toBank, Keyword: "CARD" }], "unclear"],
  ["isn't there, but another kind is", sent, [{ ...moved, Keyword: "PMNT" }], "unclear"],
  ["may be the one that the customer gave up before it", sent, [moved], "unclear", async () => waive(await ask(sent))],
  ["and the one that was given up before it both went", sent, [moved, line("newer")], "gone", async () => waive(await ask(sent))],
  ["was listed as another that the customer was told of", sent, [moved], "unclear", async () => claim(await ask(sent), "new")],
  ["may be one for another account, which the history doesn't name", transfer("111111"), [toBank], "unclear", () => ask(transfer("222222"))],
  ["is named, and another isn't", transfer("111111"), [{ ...toBank, Reference_ID: "for 111111" }], "gone", () => ask(transfer("222222"))],
  ["isn't named, and another is", transfer("111111"), [{ ...toBank, Reference_ID: "for 222222" }], "unclear", () => ask(transfer("222222"))],
  ["is named as the receiver, and another has arrived", transfer(dula), [{ ...toMfs(dula), Status: 2 }, toMfs(emon)], "on its way", () => ask(transfer(emon))],
  ["is one of two, and the history names neither of whom one has the money", transfer(dula), [{ ...toBank, Status: 2 }, toBank2], "unclear", () => ask(transfer(emon))],
  ["is one of two, and the history names neither, but both have it", transfer(dula), [toBank, toBank2], "gone", () => ask(transfer(emon))],
  ["is one of two for the same account, and one has arrived", transfer(dula), [{ ...toBank, Status: 2 }, toBank2], "gone", () => ask(transfer(dula))],
  ["is the older of two, and the service has named the newer one", transfer(dula), [toBank2, { ...toBank, Status: 2 }], "on its way", namedAs("newer")],
  ["is named by the service, the history is late, and one like it is there", { ...transfer(dula), ...pendingAs("late") }, [toBank], "unclear", () => ask(transfer(emon))],
  ["is the later of two that the service has named in another way, and has failed", { ...transfer(dula), ...pendingAs("other") }, [{ ...toBank2, Status: 8 }, toBank], "not gone", namedAs("another")],
  ["has a number with which the receiver's wallet happens to end", transfer("700"), [toBank], "unclear", () => ask(transfer("222222"))],
  ["is named by the service in another way than in the history", { ...transfer(dula), ...pendingAs("other") }, [toBank], "gone"],
  ["is one of two deposits, and the one that arrived", deposit("CITY"), [fromBank], "gone", () => ask(deposit("MTB"))],
  ["is one of two deposits, and the other one arrived", deposit("MTB"), [fromBank], "unclear", () => ask(deposit("CITY"))],
  ["is a deposit from an account with the customer's own number, and another one arrived", deposit(me), [fromBank], "unclear", () => ask(deposit("CITY"))],
])("a payment without an answer %s", async (_, purpose, lines, is, meanwhile) => {
  // Has to come before `begin`, so that the competing payment is the earlier of the two. Several
  // cases depend on that order.
  await meanwhile?.();
  // "old" is the one line known beforehand, so everything in `lines` counts as new, and "old"
  // itself must not be taken for the payment although it has the same sum and receiver.
  const move = await begin(purpose, ["old"]);
  const payload = [...lines, line("old")];
  await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload } });
  expect((await fateOf(move))?.is).toBe(is);
  // Nobody can tell what is new when nobody looked before.
  await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload } });
  // The history is the same as a moment ago and just `before` is gone, so even a payment that came
  // out as "gone" has to turn "unclear".
  expect((await fateOf({ ...move, before: undefined }))?.is).toBe("unclear");
});

/** A deposit at a gateway's page, with everything before the slide behind it. */
async function depositAtGateway(): Promise<MoneyRoad<unknown>> {
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  // `readResult` finds no result at any address, so the test closes the page itself with the value
  // that it wants to try.
  const page = { title: "", address: "https://bank.example", readResult: () => undefined };
  const road = new MoneyRoad<unknown>(new ViewContext(navigator, navigator.open("page", "amount").entry), {
    checkCharge: async () => passed(undefined),
    review: "review",
    // The same purpose at each confirm. Should an earlier attempt be left open, the next one would
    // count as a repetition and be questioned.
    purpose: () => deposit("MTB"),
    // A result from the page is settled as refused, which is what leads the "no" below to the
    // "Error" dialog.
    move: async () => atGateway(page, async () => refused("Declined")),
  });
  road.setPin("123456");
  await road.goToReview();
  return road;
}

// `leave` gives the value that the page closes with, and `says` the title of the dialog that must
// follow. A page that never loaded has no `says`: nobody can have paid there, so the customer is
// back at the review without a question.
test.each<[what: string, leave: (page: GatewayPage<string>) => unknown, says?: string]>([
  ["that the customer left without paying", () => undefined, noAnswer],
  ["that never loaded", (page) => page.ifNeverLoaded],
  ["that declined", () => "no", "Error"],
])("a gateway's page %s leaves no doubt behind", async (_, leave, says) => {
  const road = await depositAtGateway();
  const gateway = () => vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: PaymentWebView }));
  void road.confirm();
  await gateway();
  const { props } = navigator.top!.content as ReactElement<GatewayPage<string>>;
  // `ifNeverLoaded` isn't part of what `depositAtGateway` hands over, so it is read from the props
  // of the page as it was opened.
  navigator.close(navigator.top, leave(props));
  if (says) await shows(says);
  // "I haven't paid"
  if (says) answer(false);
  await vi.waitFor(() => expect(navigator.top?.content).toBe("review"));
  // Returning to the review isn't enough. The move must have been finished as well, or it would
  // turn up on the home and before the next payment.
  await vi.waitFor(() => expect(awaitedNow(me)).toEqual([]));
  // A tap is an event of its own.
  await wait(0);
  // Nobody asks about it when the same is wanted once more.
  await vi.waitFor(async () => {
    // The gateway's page has to come up straight away. With the first deposit still open, "Pay
    // once more?" would be on top instead.
    void road.confirm();
    await gateway();
  });
});

test("a gateway's form that was sent before all of its page had come is no page that never loaded", async () => {
  navigator = new Navigator();
  navigator.open("page", "review");
  const { entry, closed } = navigator.open("page", "gateway");
  const page = { title: "", address: "https://bank.example", readResult: () => undefined, ifNeverLoaded: "never loaded" };
  const state = new GatewayPageState(new ViewContext(navigator, entry), page);
  // The page goes on to another address before it has finished loading, as a form does when it is
  // sent. From then on the customer may have paid.
  await state.mayNavigate("https://bank.example/pay", false);
  state.onFailed();
  state.leave();
  // Leaving gives undefined, which means that nobody knows, and not "never loaded", which would
  // end the payment without a question.
  expect(await closed).toMatchObject({ value: undefined });
});

test("a gateway's page that nobody should settle any more closes once it is seen, and takes nothing along that lies over it", async () => {
  navigator = new Navigator();
  navigator.open("page", "review");
  const { entry } = navigator.open("page", "gateway");
  const asked: ((isSo: boolean) => void)[] = [];
  // Each question is kept with its resolver, so the test decides when it is answered and what
  // happens in between.
  const isOutdated = () => new Promise<boolean>((answer) => asked.push(answer));
  new GatewayPageState(new ViewContext(navigator, entry), { title: "", address: "", readResult: () => undefined, isOutdated }).initState();
  somethingChanged();
  await vi.waitFor(() => expect(asked).toHaveLength(1));
  // The notice opens while the first question is still pending. A yes that arrives now must not
  // close the page, or the notice above it would go too.
  const notice = navigator.open("page", "notice").entry;
  asked[0]!(true);
  await wait(0);
  expect(navigator.isOpen(entry)).toBe(true);
  navigator.close(notice);
  // Closing the notice makes the page visible and asks a second time. The earlier yes isn't
  // reused; it takes this new answer to close the page.
  asked[1]!(true);
  await vi.waitFor(() => expect(navigator.top?.content).toBe("review"));
});

test("the home calls money on its way what it is, and is silent about what the customer has closed", async () => {
  // One payment that the service has called pending and one without news, to get both wordings.
  // `awaitedNow` gives them in the order in which they began.
  await note(await ask(sent), { heard: "pending" });
  await ask(transfer("111111"));
  expect(awaitedNow(me).map(wordsOf)).toEqual([expect.stringContaining("is on its way"), expect.stringContaining("We don't know yet")]);
  for (const move of awaitedNow(me)) await waive(move);
  expect(awaitedNow(me)).toEqual([]);
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  // After `waive` neither counts as awaited, so the same may go at once. Nobody answers a dialog
  // here, so a question would leave this waiting until the test times out.
  expect(await mayMoveAgain(new ViewContext(navigator, navigator.open("page", "home").entry), sent)).toBe(true);
});

test("whoever hasn't heard that a payment went hears it before the same goes again", async () => {
  const move = await ask(sent);
  // Paid past the road, so the money has gone while the move is still open and the customer has
  // been told nothing.
  await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "10", destinationWallet: move.account, eventTag: null });
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  const mayMove = mayMoveAgain(new ViewContext(navigator, navigator.open("page", "home").entry), sent);
  await shows("Pay once more?");
  // Once the outcome is known the button reads "Not now", so true holds the new payment back. The
  // customer has read the news by then, and the earlier move is finished.
  answer(true);
  expect(await mayMove).toBe(false);
  expect(awaitedNow(me)).toEqual([]);
});

/**
 * The present reading plus 3 × 60,000 ms, and fixed there. The reading is taken before the fake
 * value is in place, so it is still a real one.
 */
const inThreeMinutes = () => vi.spyOn(performance, "now").mockReturnValue(performance.now() + 3 * 60_000);
const order = { jobIds: [7], transactionId: "of 7" };
/**
 * Has the host report the order as paid, so that the move is settled with news for an order and
 * not with a wallet receipt.
 */
function payOrder(move: OpenMove) {
  vi.spyOn(ZelvoPay.host, "endOfPayment").mockResolvedValue({ is: "done", news: { message: "Your order is paid." } });
  return noteYes(move);
}

// `more` changes the earlier payment, while the one now wanted stays `sent`. `meanwhile` runs
// while the earlier one is still open, and `since` after it has been found. In the rows with
// false, the customer may pay without a question.
test.each<[what: string, isAsked: boolean, more: Partial<Purpose>, meanwhile?: (move: OpenMove) => unknown, since?: () => unknown]>([
  ["was found", true, {}],
  ["was found, though they had wanted another one beside it", true, {}, waive],
  ["was found some minutes ago", false, {}, undefined, inThreeMinutes],
  ["was found in another wallet", false, {}, undefined, () => services.signIn(tanvirsWallet)],
  ["was found for another sum", false, { amount: 11 }],
  ["was found for a bill, with a message that they had to answer", false, { whenPaid: "Your token: 1234" }],
  ["had shown its receipt", false, {}, hasMoved],
  ["was for an order: another one may cost the same", false, { order }, payOrder],
])("whoever is about to pay the same as a payment that %s: asked %s", async (_, isAsked, more, meanwhile, since) => {
  const move = await begin({ ...sent, ...more }, ["old"]);
  await meanwhile?.(move);
  // The sum follows the earlier payment, so the one of ৳11 is found as well and the difference
  // shows just in the comparison with the new one.
  const payload = [line("new", { Amount: move.amount }), line("old")];
  await services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload } });
  // Settles the open move without a dialog, as happens when the customer is elsewhere. The wait
  // below makes sure that it is over before the next payment is considered.
  await carryOn();
  await vi.waitFor(async () => expect(await movesOf(me)).toEqual([]));
  await since?.();
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  const journey = new ViewContext(navigator, navigator.open("page", "home").entry);
  // Closing the question unanswered forbids the payment and leaves the news unread, so the second
  // round asks again. "Pay once more" then allows it and marks the news as read.
  for (const answers of isAsked ? [undefined, false] : []) {
    const mayMove = mayMoveAgain(journey, sent);
    await shows("Pay once more?");
    expect((navigator.top!.content as ReactElement<{ message: string }>).props.message).toMatch(/^Your payment of ৳10 to .* went through/);
    answer(answers);
    expect(await mayMove).toBe(answers === false);
  }
  // Whoever has said so isn't asked again.
  expect(await mayMoveAgain(journey, sent)).toBe(true);
  // Otherwise the fixed clock and the replaced host would last into the tests that follow.
  vi.restoreAllMocks();
});

test("what the phone can't note isn't begun, and the customer reads why", async () => {
  // The move is written down before the request leaves. If that fails, the payment must stop
  // there, because after a lost answer there would be nothing to look up.
  const write = vi.spyOn(preferences, "set").mockRejectedValue(new Error("QuotaExceededError"));
  await send();
  await shows("Error");
  write.mockRestore();
  expect((navigator.top!.content as ReactElement<{ message: string }>).props.message).toContain("storage is full");
  expect(await services.requests(path)).toEqual([]);
});

test("a payment that is listed before it counts as made doesn't hide the next one like it", async () => {
  const history = find(TransactionHistoryController);
  // Loaded once beforehand, so that the refresh further down meets the payment as a new line.
  await history.getAllTransactionHistory();
  const pay = async () => {
    const move = await ask({ kind: "send", amount: 10, account: tanvirsWallet.msisdn, isReceiver: true });
    await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "10", destinationWallet: move.account, eventTag: null });
    return move;
  };
  const first = await pay();
  // Deliberately not awaited: the payment is noted as made while the refresh is under way, so the
  // list can show its line before the receipt has claimed it.
  const refreshed = history.getAllTransactionHistory();
  await hasMoved(first);
  await refreshed;
  // `[{}]` matches a list of exactly one line, whatever it holds. Two would mean that the first
  // payment's line is still up for grabs, none that the second one's was hidden.
  expect(await fateOf(await pay())).toMatchObject({ is: "gone", lines: [{}] });
});

test("whoever still asks about a payment that was found elsewhere hears that it went", async () => {
  const move = await ask({ kind: "send", amount: 10, account: tanvirsWallet.msisdn, isReceiver: true });
  await SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "10", destinationWallet: move.account, eventTag: null });
  // The line is claimed for the very move that is asked about. A claim takes a line away from
  // other payments, as a case in the table above shows, but not from its own.
  await claim(move, (await fateOf(move))!.lines[0]!.id!);
  expect(await fateOf(move)).toMatchObject({ is: "gone" });
});

test("a payment that is listed late doesn't pass for the next one like it, whose answer got lost", async () => {
  // Used for both payments, which reproduces a late history: to the second one, the first one's
  // line looks new.
  const before = await linesSoFar();
  const purpose = { kind: "send", amount: 10, account: tanvirsWallet.msisdn, isReceiver: true } as const;
  const pay = () =>
    SendMoneyRepository.sendMoneyToCustomer({ pin: nusratsWallet.pin, amount: "10", destinationWallet: purpose.account, eventTag: null });
  const first = await begin(purpose, before);
  await pay();
  await hasMoved(first);
  // The first one isn't listed yet when the second begins.
  const second = await begin(purpose, before);
  // There is one line that fits, but the first payment has its receipt and accounts for it, so
  // nothing is left to prove that the second one went.
  expect(await fateOf(second)).toMatchObject({ is: "unclear" });
  await pay();
  // Two lines fit now and one belongs to the first payment, which leaves exactly one for the
  // second.
  expect(await fateOf(second)).toMatchObject({ is: "gone", lines: [{}] });
});
