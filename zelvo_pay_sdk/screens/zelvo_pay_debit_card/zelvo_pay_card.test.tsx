/*
 * Checks the card application from the fee to the bank's code against local wallet services, with
 * the emphasis on answers that fail, get lost or never come. Most tests sign a wallet in, plant
 * faults for certain requests, run pay and then look at the requests, the navigator or the card.
 * Calling pay twice stands for a customer who tries again, and a fee must not be taken twice
 * unless it was paid back. The last tests check the translation of statuses and birthdays without
 * any services.
 */
import type { ReactElement } from "react";
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { Navigator } from "toolkit/navigator.ts";
import type { News } from "toolkit/news.tsx";
import { endSession } from "toolkit/session.ts";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { walletDeeds } from "../../index.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { birthDate, getResubmitBody } from "./card_application.ts";
import { paidFee } from "./card_fee.tsx";
import { applicationStatusOf, cardStatusOf } from "./card_status.ts";
import { ZelvoPayCardOtpVerificationScreen } from "./otp_verification_screen.tsx";
import { filledApplication } from "./testing/filled_application.ts";
import { ZelvoPayCardPaymentProvider } from "./zelvo_pay_card_payment_provider.tsx";
import { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

const { msisdn, pin } = nusratsWallet;
let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
// A fixed moment for each test; the dates of the subscription in the first test follow from it.
beforeEach(() => services.reset("2027-03-05T10:00:00"));

const screens: ViewContext[] = [];
// An open one would go on reading.
afterEach(() => screens.splice(0).forEach((screen) => screen.leave()));

function openScreen(): ViewContext {
  // The navigator is also set as the global one, so code that navigates without a context moves
  // the same pages.
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  // Home lies below the card's page, so that a test can see a return to it by its name.
  navigator.open("page", "home", { name: "zelvoPayHome" });
  const screen = new ViewContext(navigator, navigator.open("page", "the card").entry);
  screens.push(screen);
  return screen;
}

/** What the customer was told. */
let told = "";

/** As far as the money goes. */
async function pay(): Promise<ZelvoPayCardProvider> {
  // Each call is a new visit with its own navigator, while the services and the stored preferences
  // keep what the visit before has left.
  const context = openScreen();
  const card = await filledApplication(context, msisdn);
  const payment = new ZelvoPayCardPaymentProvider(context, card);
  await payment.initState();
  const { road } = payment;
  road.setPin(pin);
  await road.goToReview();
  // Not awaited yet: a dialog may hold the payment up until it is closed, which the interval below
  // does.
  const paying = road.confirm();
  // Whatever the outcome says is read and closed.
  told = "";
  // Looks every 5 ms for a dialog on top, notes its message and closes it. Messages add up in
  // told, so one payment can report several things.
  const reading = setInterval(() => {
    const { top } = context.navigator;
    if (top?.kind !== "dialog") return;
    told += (top.content as ReactElement<{ message: string }>).props.message;
    context.navigator.pop();
  }, 5);
  await paying;
  clearInterval(reading);
  return card;
}

test("a fee whose application has failed serves the next attempt", async () => {
  await services.signIn(nusratsWallet);
  const refusal = { issuccess: false, message: "Busy" };
  // A fault without a number of times is used up by one request, so the second attempt finds the
  // service working.
  await services.control("faults", { method: "POST", path: "zelvo-card-onboarding", status: 400, body: refusal });
  await pay();
  // Nothing is left to pay with.
  await services.control("faults", { method: "POST", path: "config/aml", status: 400, body: refusal });
  // The charge can't be checked any more, so this attempt gets through only if it doesn't pay.
  await pay();
  const [paid, ...more] = await services.requests("subscription-transaction");
  expect(more).toHaveLength(0);
  // The amount is the yearly 500 and a charge of 5. The end lies 365 days after the start, on 4
  // March, as 29 February 2028 falls in between.
  expect(paid!.body).toMatchObject({
    source: msisdn,
    amount: 505,
    startDate: "2027-03-05 12:00:00",
    endDate: "2028-03-04 12:00:00",
    paymentMethod: "zPayWallet",
  });
  const [first, second] = (await services.requests("POST /wallet/middleware/zelvocardapi")).map(({ body }) => body.userInfo);
  // The same payment history ID in both applications shows that the second one used the fee of the
  // first.
  expect(second).toMatchObject({ subscriptionPaymentHistoryId: first.subscriptionPaymentHistoryId, cardColorCode: "magenta" });
  // Only the permanent address was typed. The present one is the same because of the tick, and is
  // sent as JSON text.
  expect(JSON.parse(second.presentAddress)).toEqual({ AddressLine1: "House 4, Road 2, Bogura", PostCode: "5800" });
});

test("without the bank's code the customer hears what is done, and is on the page that sends it again", async () => {
  await services.signIn(nusratsWallet);
  await services.control("faults", { path: "generate-otp", status: 502 });
  const card = await pay();
  expect(told).toContain("Your yearly fee is paid, and the bank has your application.");
  // The card's own page is on top, not the page for the code, since no code was sent.
  expect(card.context.onTop).toBe(true);
  await expect.poll(() => card.applicationStatus).toBe("otpGenerated");
});

test("the receipt knows the card though the app was closed between fee and code", async () => {
  await services.signIn(nusratsWallet);
  await pay();
  // A new provider knows nothing of the design chosen before. It has to find the card from the
  // application, and the poll allows for that taking a while.
  const card = new ZelvoPayCardProvider(openScreen());
  await card.setApplicationStatus();
  await card.generateOtpAndGotoOtpVerificationScreen();
  await expect.poll(() => card.selectedCard).toMatchObject({ annualCharge: 500, cardColor: [{ value: "magenta" }] });
});

// The flag says whether the service still does the work before it hangs: with false the
// application never arrives, with true it arrives but the answer doesn't.
test.each([
  ["before the bank has the application", "zelvo-card-onboarding", false, "Your card isn’t ordered yet"],
  ["when the bank has the application", "zelvo-card-onboarding", true, "Your application is with the bank"],
  ["while the bank's code is asked for", "generate-otp", false, "Your application is with the bank"],
])("who pays the fee and closes the app %s hears what is left to do", async (_, path, afterwards, title) => {
  await services.signIn(nusratsWallet);
  await services.control("faults", { method: "POST", path, fail: "hang", afterwards });
  // Not awaited, because a request that hangs never lets it finish.
  void pay();
  // The session may end only after the request has arrived, or another moment would be tested.
  await vi.waitFor(async () => expect(await services.requests(path, "POST")).toHaveLength(1));
  endSession();
  const news: News[] = [];
  keepUnfinished({ deeds: walletDeeds, tell: async (all) => void news.push(...all) });
  await carryOn();
  // The second run must add nothing: the list below has exactly one title.
  await carryOn();
  expect(news.map(({ toDo }) => toDo?.title)).toEqual([title]);
  // The fee stays noted only as long as the card isn't ordered. Once the bank has the application,
  // the note has to be gone.
  expect((await paidFee()) !== undefined).toBe(title.includes("ordered"));
});

test.each([
  ["answer got lost", { fail: "drop" }],
  ["service reports a failure of its own", { body: { issuccess: false, statusCode: 500 } }],
])("a fee whose %s goes with the application once the history has it", async (_, fault) => {
  await services.signIn(nusratsWallet);
  const path = "subscription-transaction";
  // With afterwards the fee is booked although the phone doesn't learn of it, so only the history
  // can tell.
  await services.control("faults", { path, ...fault, afterwards: true });
  const refusal = { issuccess: false, message: "Busy" };
  await services.control("faults", { method: "POST", path: "zelvo-card-onboarding", status: 400, body: refusal });
  await pay();
  // The refusal was used up by the first attempt, so this one gets as far as the page for the
  // code, with the one fee.
  const card = await pay();
  expect(card.context.navigator.top?.content).toMatchObject({ type: ZelvoPayCardOtpVerificationScreen });
  expect(await services.requests(path)).toHaveLength(1);
});

test("a fee that the phone can't note as paid is neither taken again nor asked about without end", async () => {
  await services.signIn(nusratsWallet);
  const path = "subscription-transaction";
  await services.control("faults", { path, fail: "drop", afterwards: true });
  // Kept from before the spy, because the mock passes other values on and would otherwise call
  // itself.
  const { set } = preferences;
  // Only notes that contain "isFound" fail to be written; the rest of the storage works as usual.
  const write = vi.spyOn(preferences, "set").mockImplementation(async (key, value) => {
    if (value.includes("isFound")) throw new Error("The storage is full");
    await set(key, value);
  });
  await pay();
  await pay();
  write.mockRestore();
  expect(await services.requests(path)).toHaveLength(1);
});

const fee = { Transaction_ID: "paid", Keyword: "SUBPT", Source_Wallet_ID: msisdn, Dest_Wallet_ID: "8801900000200", Amount: 505, Transaction_Fee: 5, Status: 0 };
/**
 * A refund is the fee with the two wallets swapped and an ID of its own.
 */
const refund = { ...fee, Transaction_ID: "back", Source_Wallet_ID: fee.Dest_Wallet_ID, Dest_Wallet_ID: msisdn };
const refused = { method: "POST", path: "zelvo-card-onboarding", status: 400, body: { issuccess: false, message: "Busy" } };

// "since" puts the payload into the history between the two attempts, "before" ahead of both. The
// last column counts the payments: 2 means the fee was taken again, 1 that the first one still
// serves. In the last row an older fee and its refund are already there, and must not be taken for
// the new fee.
test.each([
  ["whose answer got lost is taken again when it was paid back", { path: "subscription-transaction", fail: "drop" }, [refund, fee], "since", 2],
  ["whose application was refused is taken again when it was paid back", refused, [refund, fee], "since", 2],
  ["whose application was refused is taken again when it was paid back without its charge", refused, [{ ...refund, Amount: 500 }, fee], "since", 2],
  ["whose application was refused is taken again when its payment was undone", refused, [{ ...fee, Status: 8 }], "since", 2],
  ["whose application was refused isn't taken again as long as it is paid", refused, [fee], "since", 1],
  ["that the history doesn't have yet isn't the one before it, which was paid back", refused, [refund, fee], "before", 1],
])("a fee %s", async (_, fault, payload, paidBack, times) => {
  await services.signIn(nusratsWallet);
  // The history may be read several times in one test, so a single answer wouldn't do.
  const showRefund = () => services.control("faults", { path: "usertransectionreport", body: { issuccess: true, payload }, times: 9 });
  if (paidBack === "before") await showRefund();
  await services.control("faults", fault);
  await pay();
  if (paidBack === "since") await showRefund();
  await pay();
  expect(await services.requests("subscription-transaction")).toHaveLength(times);
});

// The number says how many payment requests are expected, and also selects the case: 0 fails at
// the check of the charge, 1 only at the payment.
test.each([
  ["check of the charge", 0],
  ["payment of the fee", 1],
])("a PIN that the %s calls wrong is typed anew", async (_, sent) => {
  await services.signIn(nusratsWallet);
  // This answer lets the wrong PIN through the check, so that the payment itself has to refuse it.
  if (sent) await services.control("faults", { path: "config/aml", body: { issuccess: true } });
  const context = openScreen();
  const { road } = new ZelvoPayCardPaymentProvider(context, await filledApplication(context, msisdn));
  const { navigator } = context;
  road.setPin("111111");
  const checking = road.goToReview();
  // confirm is started but not awaited, as the dialog expected next is still open.
  if (sent) await checking.then(() => void road.confirm());
  await expect.poll(() => navigator.top?.content).toMatchObject({ props: { message: "Your PIN is wrong." } });
  navigator.close(navigator.top, true);
  // The customer is back on the page with the PIN box, and the box is empty.
  await expect.poll(() => [context.onTop, road.pin]).toEqual([true, ""]);
  expect(await services.requests("subscription-transaction")).toHaveLength(sent);
});

test.each([
  ["Husband", "3", "goes back as it came"],
  ["Spouse", "7", "goes back as it came"],
  ["Husband", "0", "is asked for"],
])("a nominee's relation that the bank keeps as %s (%s) %s", async (relationship, relationshipCode, what) => {
  await services.signIn(nusratsWallet);
  const card = await filledApplication(openScreen(), msisdn);
  const application = { nomineeInfo: { relationship, relationshipCode } };
  // The filled application already has "Spouse", so the empty relation in the last case shows that
  // refill clears what it can't use.
  card.nominee.refill(application, card.selectedCard!);
  const isAsked = what === "is asked for";
  expect(card.nominee.form.values.relation).toBe(isAsked ? "" : relationship);
  // Name and code must both return unchanged, even where the code isn't one from the catalogue.
  if (!isAsked) expect(getResubmitBody(card.gathered(msisdn), application)).toMatchObject(application);
});

test("a catalogue that comes twice doesn't change the chosen card", async () => {
  await services.signIn(nusratsWallet);
  const card = new ZelvoPayCardProvider(openScreen());
  // Started first and awaited only after the choice, so its answer may arrive before or after it.
  const second = card.getAllCardInfo();
  await card.getAllCardInfo();
  card.selectCard(card.designCards![1]);
  await second;
  await card.getAllCardInfo();
  // toBe compares identity: a reload that replaced the designs with equal copies and left the
  // choice on an old one would fail here.
  expect(card.selectedCard).toBe(card.designCards![1]);
});

test("once an application is sent, no other is offered, whether or not its status can be read", async () => {
  await services.signIn(nusratsWallet);
  const card = await pay();
  await services.control("faults", { method: "GET", path: "zelvo-card-onboarding", status: 500 });
  await card.setApplicationStatus();
  // Undefined data means that nobody knows, unlike the empty object for a wallet without an
  // application.
  expect(card).toMatchObject({ hasFailed: true, applicationData: undefined });
  await card.setApplicationStatus();
  expect(card.applicationStatus).toBe("otpGenerated");
});

test("a first application that arrived without an answer leads on to the bank's code", async () => {
  await services.signIn(nusratsWallet);
  // The application is stored, but the connection drops before the answer. The status has to show
  // that it arrived.
  await services.control("faults", { method: "POST", path: "zelvo-card-onboarding", fail: "drop", afterwards: true });
  const card = await pay();
  expect(card.context.navigator.top?.content).toMatchObject({ type: ZelvoPayCardOtpVerificationScreen });
});

test("nobody waits long to hear that the end of an application isn't known", async () => {
  await services.signIn(nusratsWallet);
  // The status is stubbed only inside this call, because filledApplication reads it earlier and
  // would otherwise wait for ever.
  vi.spyOn(ZelvoPayCardRepository, "applyForCard").mockImplementationOnce(async () => {
    vi.spyOn(ZelvoPayCardRepository, "getUserApplicationStatus").mockReturnValueOnce(new Promise(() => {}));
    return { ok: false, kind: "unanswered", statusCode: 999, message: "" };
  });
  // Only setTimeout is faked. The interval that closes dialogs in pay and the one below keep
  // running on real time.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  // Every 5 real milliseconds count as 50, so a time limit passes ten times faster.
  const clockRuns = setInterval(() => vi.advanceTimersByTime(50), 5);
  const card = await pay();
  clearInterval(clockRuns);
  vi.useRealTimers();
  expect(card.context.navigator.top?.name).toBe("zelvoPayHome");
  // The outcome is unknown, so the fee has to stay noted for a later attempt.
  expect(await paidFee()).toBeDefined();
});

test("a mended application that arrived without an answer leads on, and is not sent again", async () => {
  await services.signIn(nusratsWallet);
  await pay();
  // Turns the sent application into a refused one, which can be mended and sent again.
  await services.control("card", { refuse: "Your signature is unclear." });
  const card = new ZelvoPayCardProvider(openScreen());
  await card.setApplicationStatus();
  // Fills the forms of the new provider from the refused application, so that submitRequest has
  // something to send.
  await card.refillupAllData();
  await services.control("faults", { method: "POST", path: "zelvo-card-onboarding", fail: "drop", afterwards: true });
  await card.submitRequest();
  expect(card.applicationStatus).toBe("otpGenerated");
  expect(card.context.onTop).toBe(true);
});

test("who can't be told whether there is an application is not asked to apply", async () => {
  await services.signIn(tanvirsWallet);
  const card = new ZelvoPayCardProvider(openScreen());
  const status = { method: "GET", path: `zelvo-card-onboarding/${tanvirsWallet.msisdn}` };
  // A failure can come as an HTTP status or inside a body, and both must leave the application
  // unknown.
  for (const fault of [{ status: 500 }, { body: { issuccess: false, statusCode: 500 } }]) {
    await services.control("faults", { ...status, ...fault });
    await card.setApplicationStatus();
    expect(card).toMatchObject({ hasFailed: true, applicationData: undefined });
  }

  await card.setApplicationStatus();
  expect(card).toMatchObject({ hasFailed: false, cardStatus: "activated" });
  // User info that isn't an object is no failure, and the card's status is still found.
  await services.control("faults", { ...status, body: { issuccess: true, data: { userInfo: 5 } } });
  await card.setApplicationStatus();
  expect(card).toMatchObject({ hasFailed: false, cardStatus: "activated" });
  // A 404 is a clear answer: there is no application. The data is then an empty object and not
  // undefined.
  await services.control("faults", { ...status, status: 404, body: { issuccess: false } });
  await card.setApplicationStatus();
  expect(card).toMatchObject({ applicationStatus: undefined, applicationData: {} });
});

// The service's words are mapped to the program's own; without a word there is no status either.
test.each([
  [undefined, undefined],
  ["submitted", "otpGenerated"],
  ["submission_successful", "bankReceivedDocuments"],
  ["bank_approved", "bankApproved"],
  ["pending", "bankSubmissionFailed"],
])("an application that is %s to the service is %s", (applicationStatus, status) => {
  expect(applicationStatusOf({ userInfo: { applicationStatus } })).toBe(status);
});

test("only the first card counts, and only in words that are known", () => {
  // The second card is active, but the first one decides.
  expect(cardStatusOf({ cardDetails: [{ cardStatus: "embossing" }, { cardStatus: "active" }] })).toBe("inPrinting");
  // The capital letter is enough to make the word unknown, as the comparison heeds case.
  expect(cardStatusOf({ cardDetails: [{ cardStatus: "Active" }] })).toBeUndefined();
});

// Month names count in any case and short or in full. 18:00 UTC on the 13th is midnight of the
// 14th in Bangladesh, six hours ahead, so cutting the text off at the T would give the wrong day.
// Text that is no date becomes "".
test.each([
  ["12 Oct 1990", "1990-10-12"],
  ["24 DECEMBER 1994", "1994-12-24"],
  ["1993-08-13T18:00:00.000Z", "1993-08-14"],
  ["soon", ""],
])("the birthday %s is sent as %s", (source, sent) => expect(birthDate(source)).toBe(sent));
