/*
 * Drives merchant payments through PIN, review and confirmation against local services, then
 * checks the money moved and what the customer sees. Pages aren't rendered: the tests call the
 * controller and read the element on top of the navigator. Payments of orders are also stored as
 * moves, which paymentsOf finds and standOf judges later, as after a restart. The services, clock,
 * navigator key and host are shared by the tests, so the services are reset and the wallet signed
 * in before each one.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { isValidElement, type ReactElement } from "react";
import { nusrat } from "local_services/seed/people.ts";
import { greenGrocery, nusratsWallet } from "local_services/wallet/wallets.ts";
import { clock } from "toolkit/clock.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { preferences, secureStore } from "toolkit/key_value_store.ts";
import { realText } from "toolkit/model.ts";
import { Navigator } from "toolkit/navigator.ts";
import type { News } from "toolkit/news.tsx";
import { endSession } from "toolkit/session.ts";
import { paymentsOf, type Stand, standOf } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { Figure } from "../../money/figures.tsx";
import { begin } from "../../money/open_moves.ts";
import { payOrderFromWallet } from "../../pay_order.tsx";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZelvoPay } from "../../zelvo_pay.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { readBanglaQr } from "./bangla_qr.ts";
import { MerchantPaymentController, type ToPay } from "./merchant_payment_controller.tsx";
import { formatUtcToDRT, MerchantMoneyPassThroughSuccess, MerchantMoneySuccess, shown } from "./payment_receipts.tsx";
import { readRedirect } from "./pass_through.ts";
import type { PayingAccount } from "./payment_sources.ts";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  // An unknown balance yields no amount fault, so checks such as "Insufficient balance" mean
  // something only once it is loaded.
  await find(BalanceController).getBalance();
});

/**
 * Leaves out the first two digits, much as readBanglaQr drops a leading 88; the services' balances
 * are kept under the full msisdn.
 */
const shop = { name: "Green Grocery", number: greenGrocery.msisdn.slice(2) };

/**
 * Lays a named home entry below the amount page, so that a flow which ends by going home has
 * somewhere to land. The navigator is also set on ZPayNavigationUtil, for code that navigates
 * without a context.
 */
function open(toPay: ToPay): { visit: MerchantPaymentController; navigator: Navigator } {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "home", { name: "zelvoPayHome" });
  const visit = new MerchantPaymentController(new ViewContext(navigator, navigator.open("page", "amount").entry), toPay);
  return { visit, navigator };
}

/**
 * Falls back to an empty object when the top entry holds no element, so a polling expectation
 * fails and tries again.
 */
const props = ({ top }: Navigator) => (isValidElement<Record<string, string>>(top?.content) ? top.content.props : {});

async function pay(visit: MerchantPaymentController): Promise<void> {
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  // Not awaited: callers watch the requests and pages that appear while the confirmation is still
  // running.
  void visit.road.confirm();
}

test("a shop is paid once or not at all, and the customer is told which", { timeout: 60_000 }, async () => {
  await roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: nusratsWallet.msisdn,
    changes: -10,
    receipt: MerchantMoneySuccess,
    // Builds a new controller for whichever context it is given. The preset amount of 10 has to
    // agree with the change of -10 expected in the wallet.
    begin: (context) => new MerchantPaymentController(context, { receiver: shop, presetAmount: "10" }).road,
  });
});

test("a shop that was paid isn't called unpaid by a service that reports a failure of its own", async () => {
  const { visit, navigator } = open({ receiver: shop, presetAmount: "10" });
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  // With afterwards, the payment is carried out first and only its answer is replaced. The
  // wallet's money has gone although the answer says failure, so the page must still say
  // "Successful".
  await services.control("faults", { path: "wallet-transactions/payment", body: { issuccess: false, statusCode: 500 }, afterwards: true });
  void visit.road.confirm();
  await vi.waitFor(() => expect(props(navigator).title).toBe("Successful"));
});

/**
 * Choosing a way to pay only starts the loading of its linked accounts. The second wait is needed
 * because selected stays undefined until they arrive.
 */
async function chooseCard({ sources }: MerchantPaymentController): Promise<void> {
  await vi.waitFor(() => expect(sources.offered.value).toHaveLength(2));
  sources.choose(sources.offered.value![0]);
  await vi.waitFor(() => expect(sources.selected).toBeDefined());
}

const notFound = { status: 404, body: "not found" };
/**
 * Stands in when a refusal brings no usable words, such as a plain 404 or an empty message. A
 * message with text is shown as it is, even with status 500.
 */
const failed = "Payment Failed, please try again.";
test.each([
  ["the wallet", "wallet-transactions/payment", notFound, failed],
  ["a card", "card/initiate", notFound, failed],
  ["a card", "card/initiate", { body: { issuccess: false, message: "" } }, failed],
  ["a card", "card/initiate", { status: 500, body: { message: "Your bank is closed." } }, "Your bank is closed."],
])("a payment from %s that %s refuses with %j says: %s", async (source, path, answer, words) => {
  await find(FeatureManagerProvider).initializeFeatureManager();
  const { visit, navigator } = open({ receiver: shop, presetAmount: "60" });
  if (source === "a card") await chooseCard(visit);
  // Fixes the chosen source before the PIN is entered, so a later change in the list of accounts
  // can't alter who pays.
  visit.goToPin();
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  // Set after the review, whose own "aml" request shares the path of a wallet payment and would
  // otherwise meet the fault first.
  await services.control("faults", { path, ...answer });
  void visit.road.confirm();
  await vi.waitFor(() => expect(props(navigator).message).toBe(words));
});

const job = `/v2/customers/${nusrat.id}/jobs/904876/bills`;
/**
 * Asks the marketplace's service directly, so what a test says about a bill doesn't rest on what
 * the app believes.
 */
const ask = async (path: string) => (await fetch(`${FlavourConfig.text("base_url")}${path}?remember_token=${nusrat.rememberToken}`)).json();

/** The least that a host does: where the marketplace's word leaves a doubt, the bill decides. */
ZelvoPay.host.endOfPayment = async ({ said, paidBefore = 0, missed }) =>
  said === "yes" || (said === "maybe" && (await ask(job)).bill.paid > paidBefore) ? { is: "done" } : { is: "not done", news: missed };

/**
 * Prepares the whole sum now due as an order. The transaction id comes from the marketplace and is
 * what the payment is later reported under, so it has to be fetched before paying.
 */
async function orderToPay() {
  const { due } = (await ask(job)).bill;
  const { payment, zelvo_pay_marchant_number: zelvoMerchantNumber } = await ask(`${job}/clear-with-zelvoPay`);
  const order = { jobIds: [904_876], transactionIdForZelvoPayServicePayment: payment.transaction_id, zelvoMerchantNumber };
  return { order, presetAmount: realText(due) };
}

test("an order is paid once or not at all, and its page knows which", { timeout: 90_000 }, async () => {
  // Read once for all visits, which works because begin resets the services and so brings the same
  // bill back.
  const { due } = (await ask(job)).bill;
  await roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: nusratsWallet.msisdn,
    changes: -due,
    visits: 15,
    // A paid bill leaves nothing to pay on the next visit. Hence the reset here, followed by the
    // same sign-in and loading of the balance as in beforeEach.
    async begin(context) {
      await services.reset();
      await services.signIn(nusratsWallet);
      await find(BalanceController).getBalance();
      return new MerchantPaymentController(context, await orderToPay()).road;
    },
    jobId: 904_876,
  });
});

/**
 * Figures of the bill before the payment. They travel with the order into the stored move and must
 * come back unchanged, since the end of the payment is judged against them.
 */
const owedBefore = { paidBefore: 40, paymentsBefore: 1, duesBefore: [960, 400], extraBefore: 12 };

/** The app is closed while the answer to the payment of the order is awaited. */
async function closeWhilePaying(afterwards: boolean): Promise<void> {
  const { order, presetAmount } = await orderToPay();
  const { visit } = open({ order: { ...order, ...owedBefore }, presetAmount });
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  // The answer hangs in both cases; afterwards decides whether the money moved before that. True
  // leaves a paid bill, false a payment that never reached the wallet's books.
  await services.control("faults", { path: "wallet-transactions/payment", fail: "hang", afterwards });
  void visit.road.confirm();
  // The check during the review is the first request under this path, the payment itself the
  // second. Waiting for two makes sure the app is "closed" after sending, not before.
  await vi.waitFor(async () => expect(await services.requests("wallet-transactions/payment")).toHaveLength(2));
}
/**
 * Works from the stored move alone, without the controller that made it.
 */
const stand = async () => (await standOf((await paymentsOf([904_876]))[0]!)).is;

test.each([
  ["that went through", true, "done", "done"],
  // What isn't there yet may still come.
  ["that never arrived", false, "unknown", "not done"],
])("the app is closed during the payment of an order %s: the next time it finds out", async (_, afterwards, first, inTheEnd) => {
  await closeWhilePaying(afterwards);
  // By this the marketplace's part of the app judges the end.
  expect((await paymentsOf([904_876]))[0]).toMatchObject({ order: owedBefore });
  expect(await stand()).toBe(first);
  // Six minutes on, a payment that the history still lacks counts as not made. Before that it is
  // only "unknown", because it could be under way.
  clock.set(new Date(clock.nowMs() + 6 * 60_000));
  expect(await stand()).toBe(inTheEnd);
  // Compares with the marketplace's own bill: nothing is due exactly when the payment was let
  // through.
  expect((await ask(job)).bill.due === 0).toBe(afterwards);
});

test("the marketplace is told of an order's money once the line is back, though the wallet is signed out, and no other customer hears of it", async () => {
  // The user of the marketplace, apart from the wallet's sign-in. The move belongs to user 1:
  // asked as user 2 it stays "unknown", and asked as user 1 again it can be finished.
  await secureStore.set("user_id", "1");
  await services.control("faults", { path: "payments/zelvo-pay", fail: "drop", times: 3 });
  const { visit } = open(await orderToPay());
  await pay(visit);
  // Signing out before this request would test something else: by now the wallet has paid and only
  // the news to the marketplace is being dropped.
  await vi.waitFor(async () => expect(await services.requests("payments/zelvo-pay")).toHaveLength(1));
  await SharedPrefsHelper.logoutZelvoPay();
  // Money has left the wallet, yet the bill is still open, which is the gap that the later calls
  // of stand have to close.
  expect((await ask(job)).bill.due).toBeGreaterThan(0);
  await services.call("DELETE", "/_control/faults");
  await secureStore.set("user_id", "2");
  expect(await stand()).toBe("unknown");
  await secureStore.set("user_id", "1");
  await vi.waitFor(async () => expect(await stand()).toBe("done"));
  expect((await ask(job)).bill.due).toBe(0);
});

test("what a second payment has put on the bill isn't taken for the first, whose repeat is refused", async () => {
  const tell = "payments/zelvo-pay";
  // Two transaction ids for one and the same bill, both fetched before either is paid.
  const [first, second] = [await orderToPay(), await orderToPay()];
  await services.control("faults", { path: tell, fail: "drop", times: 3 });
  for (const toPay of [first, second]) {
    const { road } = open(toPay).visit;
    road.setPin(nusratsWallet.pin);
    await road.goToReview();
    await road.confirm();
  }
  // From here a repeated report is refused. The bill does show money by now, but it came from the
  // second payment, so the first must end as "not done".
  await services.control("faults", { path: tell, body: { status: "failed" } });
  // The stored payments come in the order in which they were begun, so the first entry belongs to
  // the first order.
  const ends = await Promise.all((await paymentsOf([904_876])).map(async (move) => (await standOf(move)).is));
  expect(ends).toEqual(["not done", "done"]);
});

test.each([
  ["at once", [], ["not done", "done"]],
  // Nobody can say whose it was: the marketplace takes it for the first.
  ["without an answer", [{ status: 502, afterwards: true }], ["done", "not done"]],
])("money that has paid one order %s isn't taken for that of another one, which never left", async (_, second, ends) => {
  const jobs = [904_876, 905_187];
  // Both orders are drawn from one bill, so shop and amount are equal and the wallet's history
  // can't tell them apart. Only the job ids and transaction ids differ.
  const toPay = [await orderToPay(), await orderToPay()];
  // Pairs each order with its faults. The first gets a 502 without afterwards, so its money stays
  // in the wallet; the second gets none, or a 502 that hides a payment which did go through.
  for (const [at, faults] of [[{ status: 502 }], second].entries()) {
    const { order, presetAmount } = toPay[at]!;
    const { road } = open({ order: { ...order, jobIds: [jobs[at]!] }, presetAmount }).visit;
    road.setPin(nusratsWallet.pin);
    await road.goToReview();
    for (const fault of faults) await services.control("faults", { path: "wallet-transactions/payment", ...fault });
    await road.confirm();
  }
  // Past the time in which an absent payment might still turn up, so each stand is final.
  clock.set(new Date(clock.nowMs() + 6 * 60_000));
  const stands: Stand[] = [];
  for (const job of jobs) stands.push(await standOf((await paymentsOf([job]))[0]!));
  expect(stands.map(({ is }) => is)).toEqual(ends);
  // One sum left the wallet and it has paid one order, so neither stand may report lost money.
  expect(stands.filter(({ isLost }) => isLost)).toEqual([]);
});

/**
 * What the host can find on a bill when the marketplace hasn't said yes. Only the open bill passes
 * on the news of a missed payment; one that is paid or cancelled ends without news.
 */
const bills = {
  open: (missed?: News): Stand => ({ is: "not done", news: missed }),
  "paid or cancelled": (): Stand => ({ is: "not done" }),
  "paid by this money": (): Stand => ({ is: "done" }),
  unreadable: (): Stand => ({ is: "unknown" }),
};

// One unclaimed sum of 10 fits both moves, and the last column lists the transaction ids reported
// for it. A closed first bill passes the money to T2 if the second is open. If the second can't be
// read, nothing is reported yet; if both are closed, T1 gets it.
test.each<[first: keyof typeof bills, second: keyof typeof bills, told: string[]]>([
  // Nobody can say whose it is.
  ["open", "open", ["T1"]],
  ["paid or cancelled", "open", ["T2"]],
  ["paid by this money", "open", ["T1"]],
  ["unreadable", "open", ["T2"]],
  ["open", "unreadable", ["T1"]],
  ["paid or cancelled", "unreadable", []],
  ["paid or cancelled", "paid or cancelled", ["T1"]],
])("money that may be for either of two orders, the first %s and the second %s, pays %j", async (first, second, told) => {
  const endOfPayment = vi.spyOn(ZelvoPay.host, "endOfPayment");
  // A yes from the marketplace settles the matter without a look at the bill. Otherwise job 1 gets
  // the row's first state and job 2 its second.
  endOfPayment.mockImplementation(async ({ jobIds, said, missed }) => (said === "yes" ? { is: "done" } : bills[jobIds[0] === 1 ? first : second](missed)));
  const { msisdn: account } = greenGrocery;
  for (const job of [1, 2]) {
    // The last argument names what the history already held when the move began. The line "old"
    // matches in amount and account too, and this alone keeps it from being taken for the new
    // payment.
    await begin({ kind: "pay", amount: 10, account, isReceiver: true, order: { jobIds: [job], transactionId: `T${job}` } }, ["old"]);
  }
  const line = { Transaction_ID: "new", Keyword: "PMNT", Source_Wallet_ID: nusratsWallet.msisdn, Dest_Wallet_ID: account, Amount: 10, Status: 0 };
  await services.control("faults", { path: "usertransectionreport", times: 9, body: { issuccess: true, payload: [line, { ...line, Transaction_ID: "old" }] } });
  await services.control("faults", { path: "payments/zelvo-pay", times: 9, body: { status: "success" } });
  // Asked one after the other, so that what the first has claimed is settled before the second
  // looks at the same line.
  for (const job of [1, 2]) await standOf((await paymentsOf([job]))[0]!);
  // Gives the later tests back the host's function that reads the real bill.
  endOfPayment.mockRestore();
  expect((await services.requests("payments/zelvo-pay")).map(({ body }) => body.tran_id)).toEqual(told);
});

test("an order that is paid while the phone's storage fills up isn't in doubt: its bill tells", async () => {
  const { visit } = open(await orderToPay());
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  // Taken before the spy replaces it, because the mock still has to write until the storage is
  // full.
  const { set } = preferences;
  let isFull = false;
  const write = vi.spyOn(preferences, "set").mockImplementation(async (key, value) => {
    if (isFull) throw new Error("QuotaExceededError");
    await set(key, value);
    // The first value that names the job is still stored; each write after it throws. The move is
    // therefore known, but nothing that happens to it later can be saved.
    isFull = value.includes("904876");
  });
  await visit.road.confirm();
  write.mockRestore();
  // The flag proves that the storage did fill up during the payment; without it the test could
  // pass untouched by the fault.
  expect([isFull, (await ask(job)).bill.due]).toEqual([true, 0]);
  endSession();
  expect(await stand()).toBe("done");
});

test("an order's money that comes back after days is told of, with the way to the bill", async () => {
  await services.control("moves", { status: "pending" });
  const { visit } = open(await orderToPay());
  await pay(visit);
  await vi.waitFor(async () => expect(await services.requests("wallet-transactions/payment")).toHaveLength(2));
  clock.set(new Date(clock.nowMs() + 3 * 86_400_000));
  // Pending money is in the history, so unlike a payment missing from it, it isn't given up as
  // time passes. After three days it is still open.
  expect(await stand()).toBe("unknown");
  await services.control("settle", { status: "failed" });
  const { news } = await standOf((await paymentsOf([904_876]))[0]!);
  expect(news?.message).toMatch(/didn't go through/);
  const goToPayment = vi.spyOn(ZelvoPay.host, "goToPayment");
  // Follows the link in the news, which must lead the host to the jobs of this order.
  news?.toDo?.go();
  expect(goToPayment).toHaveBeenCalledWith([904_876]);
});

test("a payment of an order is known while its wallet is signed out, which alone can tell; after a week nobody is warned any more", async () => {
  await closeWhilePaying(true);
  await SharedPrefsHelper.logoutZelvoPay();
  const [move] = await paymentsOf([904_876]);
  // The money did go through, but only the wallet's history shows it, and that can't be read while
  // signed out. Hence "unknown" and the request to sign in.
  expect(await standOf(move!)).toMatchObject({ is: "unknown", news: { message: expect.stringContaining("Please sign in to it") } });
  // Eight days are past the week in the title: the move no longer counts as open, though its news
  // still suggests checking the payment.
  clock.set(new Date(clock.nowMs() + 8 * 86_400_000));
  expect(await standOf(move!)).toMatchObject({ is: "not done", news: { toDo: { title: "Please check a payment" } } });
});

// Neither payment is in the history; they differ in fill. Without it the wallet would have paid
// directly, so an hour's absence settles it. With a card, the bank's page may still deliver the
// money.
test.each([
  ["from the wallet wasn't made", undefined, { is: "not done" }],
  ["whose bank's page was left may still come", { amount: 10, account: "VISA" }, { is: "unknown", isAbandoned: true }],
])("a payment of an order that the history doesn't have after an hour: one %s", async (_, fill, end) => {
  const order = { jobIds: [904_876], transactionId: "T1" };
  // Stores a move without sending anything, which is how a payment looks when no trace of it
  // reached the wallet.
  await begin({ kind: "pay", amount: 10, account: greenGrocery.msisdn, isReceiver: true, fill, order }, []);
  clock.set(new Date(clock.nowMs() + 3_600_000));
  expect(await standOf((await paymentsOf([904_876]))[0]!)).toMatchObject(end);
});

test("what stands against the payment of an order is asked after the slide, and leads back to the order", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const page = new ViewContext(navigator, navigator.open("page", "order", { name: "OrderPaymentView" }).entry);
  const { order, presetAmount } = await orderToPay();
  // The first call gets a promise that doesn't settle, later calls get the objection. This lets
  // one test cover both a silent service and a refusal.
  const mayGo = vi.fn(async () => "Your bill has changed.").mockReturnValueOnce(new Promise(() => {}));
  const paid = payOrderFromWallet(page, order, presetAmount, { mayGo });
  const entry = navigator.top!;
  // Nothing renders the page that payOrderFromWallet opened, so its controller is built by hand
  // from the props of that page's element.
  const visit = new MerchantPaymentController(new ViewContext(navigator, entry), (entry.content as ReactElement<ToPay>).props);
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  expect(mayGo).not.toHaveBeenCalled();
  // A silent service holds nobody: who turns back may slide again.
  const confirmed = visit.road.confirm();
  await vi.waitFor(() => expect(mayGo).toHaveBeenCalled());
  await navigator.back();
  // Would hang if confirm kept waiting for mayGo after the customer had turned back.
  await confirmed;
  void visit.road.confirm();
  await vi.waitFor(() => expect(props(navigator).message).toBe("Your bill has changed."));
  // Answers the alert. That must end the payment without a result and uncover the order's page.
  navigator.close(navigator.top, true);
  expect(await paid).toBeUndefined();
  expect(navigator.top).toBe(page.entry);
  // Only the check of the review went out; neither slide sent a payment.
  expect((await services.requests("wallet-transactions/payment/")).map(({ path }) => path.split("/").at(-1))).toEqual(["aml"]);
});

test("a shop of another institution gets the scanned amount at the scanned account", async () => {
  const code = readBanglaQr(
    "00020101021226440007test.qr0101102042002031640001234123412345204541153030505406150.505802BD5911Karim Store6005Dhaka62120502R10702T16304F972",
  );
  // The amount comes from the code, so 150.50 is accepted although it isn't whole taka.
  const { visit, navigator } = open({ code });
  const before = visit.currentBalance!;
  await pay(visit);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: MerchantMoneySuccess }));
  const [sent] = await services.requests("payment/bqr");
  // The account of the code becomes dest_pan, and the decoded elements go along with it.
  expect(sent?.body).toMatchObject({ dest_pan: "4000123412341234", amount: "150.50", emvData: { emvqr: {}, error: null } });
  expect((await services.balances())[nusratsWallet.msisdn]).toBe(before - 150.5);
});

test("a linked card pays a shop once or not at all; money that stays in the wallet is told of", { timeout: 90_000 }, async () => {
  await find(FeatureManagerProvider).initializeFeatureManager();
  // Counts gateway pages across all visits. Numbers 1 to 4 are answered "yes" and the fifth
  // "late", because 5 % 5 is 0, and so on.
  let gateways = 0;
  await roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: greenGrocery.msisdn,
    changes: 60,
    receipt: MerchantMoneyPassThroughSuccess,
    visits: 15,
    // The card's money passes through the customer's wallet, so the expected change of 60 is
    // looked for in the shop's. The card must be chosen before goToPin, which settles the source.
    async begin(context) {
      const visit = new MerchantPaymentController(context, { receiver: shop, presetAmount: "60" });
      await chooseCard(visit);
      visit.goToPin();
      return visit.road;
    },
    atGateway: (page) => services.answerGateway(page, ++gateways % 5 ? "yes" : "late"),
  });
});

test("a list of accounts that comes late doesn't change the one that pays", () => {
  const { visit } = open({ receiver: shop, presetAmount: "60" });
  const [one, two] = ["1", "2"].map((id) => ({ account: { id }, way: {} })) as PayingAccount[];
  const { sources } = visit;
  sources.accounts = [one!, two!];
  // Until now the first account in the list is the selected one. From here the choice is held, so
  // turning the list round still gives one.
  visit.goToPin();
  sources.accounts = [two!, one!];
  expect(sources.selected).toBe(one);
  sources.accounts = [two!];
  // If the held account is gone, nothing is selected; the payment doesn't slip over to the other
  // account.
  expect(sources.selected).toBeUndefined();
});

test("money that is still on its way is no receipt, and can't be sent again", async () => {
  await services.control("moves", { status: "pending" });
  const { visit, navigator } = open({ receiver: shop, presetAmount: "20" });
  await pay(visit);
  await vi.waitFor(() => expect(props(navigator).title).toBe("Pending"));
  navigator.close(navigator.top, true);
  await vi.waitFor(() => expect(navigator.top?.name).toBe("zelvoPayHome"));
  // A second confirm on the same visit must do nothing, since the first payment may still succeed.
  await visit.road.confirm();
  const paths = (await services.requests("wallet-transactions/payment/")).map(({ path }) => path.split("/").at(-1));
  // The payment's path ends in a slash, so its last part is empty. One check and one payment prove
  // that the repeat wasn't sent.
  expect(paths).toEqual(["aml", ""]);
});

test("an amount is within the balance and whole taka, unless it was asked for", () => {
  const { visit } = open({ receiver: shop, presetAmount: "150.50" });
  expect(visit.amountFault).toBeUndefined();
  // Once typed, an amount loses the exemption that the preset 150.50 had, and a fault also blocks
  // the way to the PIN.
  visit.setAmount("12.50");
  expect([visit.amountFault, visit.isReadyForPin]).toEqual(["Whole taka only", false]);
  visit.setAmount("1234567");
  expect(visit.amountFault).toBe("Maximum ৳9,99,999");
  visit.setAmount("0");
  expect(visit.amountFault).toBe("Minimum: ৳1");
  visit.setAmount(String(visit.currentBalance! + 1));
  expect(visit.amountFault).toBe("Insufficient balance");
  // Assigned directly, as a prefilled sum and not as typed input. Editing rounds it up from 150.50
  // to 151, which is whole taka and still covers the price.
  visit.passThroughAmount = "150.50";
  visit.editPassThroughAmount();
  expect([visit.passThroughAmount, visit.passThroughFault]).toEqual(["151", undefined]);
  visit.setPassThroughAmount("2000.50");
  expect(visit.passThroughFault).toBe("Whole taka only");
  visit.setPassThroughAmount("100000");
  // The limit for money passed through from a card is lower than the 9,99,999 for a payment from
  // the wallet.
  expect(visit.passThroughFault).toBe("Maximum ৳99,999");
});

// A redirect ends the gateway's visit: trxid becomes addMoney and ptrxid becomes payment, which
// may be absent. Any page other than the redirect gives undefined, so the visit goes on.
test.each([
  ["https://x/cardinapi/add-money/card/redirect?trxid=T1&ptrxid=P1", { payment: "P1", addMoney: "T1" }],
  ["https://x/cardinapi/add-money/card/redirect?trxid=T1", { payment: undefined, addMoney: "T1" }],
  ["https://x/3ds", undefined],
])("the gateway's page %s ends with %o", (address, ids) => expect(readRedirect(address)).toEqual(ids));

test("a sum that the check has left out is ৳0 before the payment, and open on its receipt", () => {
  expect(shown(undefined)).toBe("৳0");
  // Called as a plain function to read the figures from the element it returns. The third sum is
  // missing from the answer, so it stays a bare ৳ and doesn't claim to be zero.
  const { figures } = MerchantMoneySuccess({ charge: { Amount: "120", ChargeAmount: "0" }, paid: {} }).props;
  expect(figures.map(({ value }: Figure) => value)).toEqual(["৳120", "৳0", "৳"]);
});

// Dhaka is six hours ahead of UTC, so 10:30 becomes 16:30.
test("receipts show the time in Dhaka", () => expect(formatUtcToDRT("2024-03-05T10:30:00Z")).toBe("5 March 2024, 04:30 PM"));

test("a balance and linked cards that aren't known are not taken for none", async () => {
  const { visit } = open({ receiver: shop, presetAmount: "150" });
  await vi.waitFor(() => expect(visit.sources.offered.value).toHaveLength(2));
  // The three failures are used up by the loading that choose starts, so loadAgain meets a service
  // that answers.
  await services.control("faults", { path: "linked-account", status: 503, times: 3 });
  visit.sources.choose(visit.sources.offered.value![0]);
  await vi.waitFor(() => expect(visit.sources).toMatchObject({ isLoading: false, hasFailed: true }));
  await visit.sources.loadAgain();
  expect(visit.sources).toMatchObject({ hasFailed: false, selected: { way: { featureGatewayId: "11" } } });
  find(BalanceController).clear();
  // With the balance cleared, 150 isn't called insufficient and no remainder is worked out, as
  // would happen if unknown were read as zero.
  expect(visit).toMatchObject({ amountFault: undefined, balanceAfter: undefined });
});
