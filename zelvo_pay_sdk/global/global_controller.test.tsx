/*
 * Drives the wallet's global controller through opening, PIN and sign-out against local services,
 * and checks its state, the page stack and the requests that arrived. The services start once and
 * are reset before each test, which then begins with a wallet signed in. A test puts up its own
 * stack, sets a fault for a path before the call that should meet it, and gives `open` a
 * `ViewContext` made from an entry of that stack. Where work goes on after a call has returned,
 * the test polls for its result.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { type HttpReply, wrapTransport } from "toolkit/http.ts";
import { inTime } from "toolkit/in_time.ts";
import { secureStore } from "toolkit/key_value_store.ts";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator, type RouteName } from "toolkit/navigator.ts";
import { undisturbed } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { find } from "../global_binding/shared.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import { ZelvoBindingRepository } from "../global_repository/zelvo_binding_repository.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { WalletServices } from "../testing/wallet_services.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { PinScreenZelvoPay } from "../screens/login/pin_screen.tsx";
import { TransactionHistoryController } from "../screens/transaction_history/transaction_history_controller.ts";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { goBackToServicePage, markAsOwn, returnToWalletHome, ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import { ZPayGlobalController } from "./global_controller.tsx";

let services: WalletServices;
let wentHome = 0;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  wentHome = 0;
  // Spreading the present host keeps its other members. Only the way home, which is counted here,
  // and the question whether somebody is logged in are replaced.
  ZelvoPay.host = { ...ZelvoPay.host, gotoHome: () => void wentHome++, isLoggedIn: async () => true };
  await services.reset();
  await services.signIn(nusratsWallet);
});

/**
 * Puts a new navigator where the wallet's own navigation looks for it, so it has to run before
 * anything that opens or closes pages. The first name lies at the bottom, and `undefined` gives a
 * page without a name.
 */
function stackOf(...names: (RouteName | undefined)[]): Navigator {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  for (const name of names) navigator.open("page", name ?? "page", { name });
  return navigator;
}
const namesOn = (navigator: Navigator) => navigator.entries.map(({ name }) => name);

test("going back to the wallet's home works again and again, and never empties the stack", () => {
  const navigator = stackOf("landingView", "zelvoPayHome", undefined, undefined);
  for (const _ of [1, 2]) {
    const before = navigator.entries[1];
    returnToWalletHome();
    expect(namesOn(navigator)).toEqual(["landingView", "zelvoPayHome"]);
    // The names alone can't tell a fresh home from one that was left lying, so the entries are
    // compared too. The first round starts from four pages, the second from the two that the first
    // has left.
    expect(navigator.entries[1]).not.toBe(before);
  }
  // Without a home in the stack one is put there: the unnamed page goes, and `landingView` stays
  // beneath.
  const other = stackOf("landingView", undefined);
  returnToWalletHome();
  expect(namesOn(other)).toEqual(["landingView", "zelvoPayHome"]);
});

test("leaving the wallet leads to the order that is being paid, else to the host's home", () => {
  // With an order in the stack the two pages over it go, and the host isn't called, hence the 0.
  // The second stack has no order, so the host's `gotoHome` is called once.
  const paying = stackOf("landingView", "OrderPaymentView", "zelvoPayHome", undefined);
  goBackToServicePage();
  expect([namesOn(paying), wentHome]).toEqual([["landingView", "OrderPaymentView"], 0]);
  stackOf("zelvoPayHome");
  goBackToServicePage();
  expect(wentHome).toBe(1);
});

test("a service that can't be reached doesn't sign the wallet out; taking it off this phone forgets everything", async () => {
  const navigator = stackOf("zelvoPayHome");
  const login = find(ZPayGlobalController);
  login.isPinVerified = true;
  // One fault gives no reply at all, the other a refusal that says nothing about the wallet. After
  // both the wallet counts as not logged in, but the token has to stay: the next `open` gets in
  // with it, without a new sign-in.
  for (const fault of [{ fail: "drop" }, { status: 400, body: { message: "Try later" } }]) {
    await services.control("faults", { path: "has-wallet", ...fault });
    await login.open(new ViewContext(navigator, navigator.top!));
    expect(login.isWalletLoggedIn).toBe(false);
    expect(await SharedPrefsHelper.getBasicToken()).not.toBe("");
  }

  // Both faults are used up by now, so this `open` gets the true answers. It fills the fields that
  // the sign-out below has to empty again; without it those checks would prove nothing.
  await login.open(new ViewContext(navigator, navigator.top!));
  expect([login.hasWalletAccess, login.userAppConfig.ID_Number]).toEqual([true, nusratsWallet.idNumber]);
  // As after several calls that fail with a 403 at once.
  await Promise.all([login.unbindZelvo(), login.unbindZelvo()]);
  // The two sign-outs overlap and must end in one request between them.
  expect(await services.requests("unbind-platform")).toHaveLength(1);
  expect([login.isWalletLoggedIn, login.userAppConfig.ID_Number, login.isPinVerified]).toEqual([false, undefined, false]);
  expect(await SharedPrefsHelper.getBasicToken()).toBe("");
});

// `slice(2)` drops the first two characters, so the same number comes once with a plus before it
// and once shortened. Both have to count as the same customer, while the number of another wallet
// ends the sign-in.
test.each([
  ["stays signed in", `+${nusratsWallet.msisdn}`, true],
  ["stays signed in, however the number is written", nusratsWallet.msisdn.slice(2), true],
  ["is signed out where the wallet is another's", `+${tanvirsWallet.msisdn}`, false],
])("whoever has a token that the service doesn't repeat %s", async (_, msisdn, isSignedIn) => {
  const navigator = stackOf("zelvoPayHome");
  const login = find(ZPayGlobalController);
  login.isPinVerified = true;
  // The status is `same_device` in each row and the payload carries no token, so the number alone
  // decides how the row ends.
  const payload = { platformInfo: { msisdn }, deviceBindingStatus: "same_device" };
  await services.control("faults", { path: "has-wallet", body: { issuccess: true, payload } });
  await login.open(new ViewContext(navigator, navigator.top!));
  expect(login.isWalletLoggedIn).toBe(isSignedIn);
});

test("who has a wallet on this phone is not sent to register when the services are away, but can try again", async () => {
  const navigator = stackOf("zelvoPayHome");
  const place = new ViewContext(navigator, navigator.top!);
  const login = find(ZPayGlobalController);
  for (const path of ["has-wallet", "user_app_config"]) {
    // Both rounds share one controller. Had it kept the access won in the first round, the failure
    // in the second wouldn't show.
    login.clear();
    login.isPinVerified = true;
    // Two failures are enough for `open` and the first `checkRegistrationSteps`, which end at "Try
    // Again". The second `checkRegistrationSteps` meets no fault and gets access.
    await services.control("faults", { path, fail: "drop", times: 2 });
    await login.open(place);
    await login.checkRegistrationSteps(place);
    expect([path, login.hasWalletAccess, login.toolTapMsgAndButtonText.btnText]).toEqual([path, false, "Try Again"]);
    await login.checkRegistrationSteps(place);
    expect([path, login.hasWalletAccess, namesOn(navigator)]).toEqual([path, true, ["zelvoPayHome"]]);
    // What is known outlives a later silence.
    for (const fault of [{ status: 502 }, { body: { issuccess: false, statusCode: 500 } }]) {
      // The failure is told once by the HTTP status and once in the body, by `issuccess` and
      // `statusCode`. Neither may take back the access that was gained before.
      await services.control("faults", { path, ...fault });
      await login.open(place);
      expect([path, login.hasWalletAccess]).toEqual([path, true]);
    }
  }
  expect(await services.requests("bind-device")).toHaveLength(0);
});

test("a wallet whose state is known only after it was opened still asks for the PIN", async () => {
  const navigator = stackOf("zelvoPayHome");
  const place = new ViewContext(navigator, navigator.top!);
  const login = find(ZPayGlobalController);
  // `open` ends without the customer's configuration, which `getConfigData` then fetches on its
  // own. That way round must not lead past the PIN.
  await services.control("faults", { path: "user_app_config", status: 500 });
  await login.open(place);
  // As the card does that stands in the home's place.
  await login.getConfigData();
  // Nobody enters a PIN here, so the call isn't awaited, and the test polls for the screen on top
  // instead.
  void login.checkRegistrationSteps(place);
  await expect.poll(() => navigator.top?.content).toMatchObject({ type: PinScreenZelvoPay });
});

test("the wallet opens while its balance is still on the way", async () => {
  const navigator = stackOf("zelvoPayHome");
  const login = find(ZPayGlobalController);
  login.isPinVerified = true;
  // The balance gets no answer while the test runs. If `open` waited for it, the test would end in
  // a timeout instead of at the check below.
  await services.control("faults", { path: "account/balance", fail: "hang" });
  await login.open(new ViewContext(navigator, navigator.top!));
  expect([login.hasWalletAccess, login.isPageLoading]).toEqual([true, false]);
});

test("a wallet that the services refuse leaves this phone, also after a guest who looked at the wallet has signed in", async () => {
  const navigator = stackOf("zelvoPayHome");
  // `find` is asked again at each call, because `deleteControllers` comes between the two. The
  // flag for the PIN is set anew for the same reason.
  const open = () => find(ZPayGlobalController).open(new ViewContext(navigator, navigator.top!));
  find(ZPayGlobalController).isPinVerified = true;
  await open();
  ZelvoPay.deleteControllers();
  await services.signIn(nusratsWallet);
  find(ZPayGlobalController).isPinVerified = true;
  await open();
  await services.control("faults", { path: "account/balance", status: 403, body: {} });
  await find(BalanceController).getBalance();
  await expect.poll(() => services.requests("unbind-platform")).toHaveLength(1);
  // This check doesn't poll: once the request to unbind has been seen, the token has to be gone
  // already.
  expect(await SharedPrefsHelper.getBasicToken()).toBe("");
});

describe("of a wallet that the services have signed out", () => {
  const because = "Your account is blocked.";

  /** Opens these over one another, and has a call refused. What stands in brackets is the wallet's own. */
  async function refuseOver(names: readonly string[], isAwaited = false) {
    const navigator = stackOf();
    for (const text of names) {
      const name = text.replace(/[()]/g, "");
      // The name loses its brackets but the content keeps them, so what `shown` gives can be
      // compared with the list that was passed in. "(amount)" becomes a page named `amount` that
      // is marked as the wallet's own.
      const { entry } = navigator.open(["news", "services"].includes(name) ? "sheet" : "page", text, { name: name as RouteName });
      if (name !== text) markAsOwn(entry);
    }
    const login = find(ZPayGlobalController);
    login.isPinVerified = true;
    // The lowest entry with one of these two names is the place. A list therefore has to contain
    // one of them.
    const place = new ViewContext(navigator, navigator.entries.find(({ name }) => name === "zelvoPayHome" || name === "OrderPaymentView")!);
    // No view is drawn for this context, so no effect calls `leave` for it. Done here, it runs the
    // undo steps that have been collected in it.
    onTestFinished(() => place.leave());
    // As the page of an order does while it is paid from the wallet.
    void undisturbed(() => new Promise(() => {}), place);
    let stopWaiting = () => {};
    // Unlike the work above, this isn't tied to `place`, and it holds back the closing of pages
    // until `stopWaiting` is called. The object returned below takes the function as it is at that
    // moment, so the work must have begun by then.
    if (isAwaited) void undisturbed(() => new Promise<void>((resolve) => (stopWaiting = resolve)));
    await login.open(place);
    // `open` sends this call without waiting for it. It has to have arrived before the fault is
    // set, or it would meet the refusal meant for the call below.
    await expect.poll(() => services.requests("has-cust-wallet")).toHaveLength(1);
    await services.control("faults", { path: "has-cust-wallet", status: 403, body: { message: because } });
    expect(await GlobalRepository.getZelvoCustomerInfo(tanvirsWallet.msisdn)).toMatchObject({ ok: false });
    return { login, place, navigator, stopWaiting, shown: () => navigator.entries.map(({ content }) => content) };
  }

  // `left` counts the entries that remain, from the bottom. With 2, `home` and `zelvoPayHome` stay
  // of four. With 4, the amount page under the receipt stays as well, because nothing beneath a
  // receipt is closed.
  test.each<[what: string, open: string[], left: number]>([
    ["its own pages go", ["home", "zelvoPayHome", "(amount)", "(requestMoneyGroups)"], 2],
    ["its own pages go, and leave the order that is being paid", ["home", "OrderPaymentView", "(amount)", "(PIN)"], 2],
    ["what lies over its home goes", ["home", "zelvoPayHome", "(services)"], 2],
    ["a receipt stays", ["home", "zelvoPayHome", "(amount)", "(walletReceipt)"], 4],
    ["what lies over a receipt goes", ["home", "zelvoPayHome", "(walletReceipt)", "(terms)"], 3],
    ["a page of the host stays, whatever its name", ["zelvoPayHome", "(amount)", "credit"], 3],
    ["news stays until it is read", ["home", "zelvoPayHome", "(amount)", "news"], 4],
  ])("%s", async (_, open, left) => {
    const { navigator, shown } = await refuseOver(open);
    expect(shown()).toEqual(open.slice(0, left));
    // Only the row with the news goes on: as long as that sheet lies on top nothing closes, and
    // once it is popped the amount page under it goes at once.
    if (open.at(-1) !== "news") return;
    navigator.pop();
    expect(shown()).toEqual(open.slice(0, 2));
  });

  test("nothing goes before whoever waits for money has heard of it", async () => {
    const open = ["home", "zelvoPayHome", "(amount)"];
    const { shown, stopWaiting } = await refuseOver(open, true);
    // The refusal has arrived by now, yet the pages still lie there because of the work that
    // `isAwaited` started.
    expect(shown()).toEqual(open);
    stopWaiting();
    await expect.poll(shown).toEqual(open.slice(0, 2));
  });

  test("one reads why where one signs in, and there nothing else, until one does", async () => {
    const { login, place, navigator } = await refuseOver(["home", "zelvoPayHome", "(PIN)"]);
    // The snack bar is shared, so a message from before could be taken for one that `say` has
    // caused.
    snackBar.dismiss();
    // Tries both ways of telling something, a toast and a dialog, and gives what came of them: the
    // text in the snack bar and the kind of the top entry. Held back, that is `undefined` and
    // "page".
    const say = () => {
      ZPayToastHelper.showError("Please try again");
      void CustomAlertPopUp.errorAlert("Please try again");
      return [snackBar.current?.text, navigator.top?.kind];
    };
    expect([login.signedOutBecause, ...say()]).toEqual([because, undefined, "page"]);
    // Neither a fresh home nor a later refusal changes that.
    await login.open(place);
    // This second refusal has an empty body. The reason that came with the first must not be
    // overwritten by it, and it must not lead to a second request to unbind.
    await services.control("faults", { path: "account/balance", status: 403, body: {} });
    await GlobalRepository.getBalance();
    expect(login.signedOutBecause).toBe(because);
    void login.checkRegistrationSteps(place);
    await expect.poll(() => login.signedOutBecause).toBe(undefined);
    expect(await services.requests("unbind-platform")).toHaveLength(1);
    // Once signing in has begun the reason is cleared, and the same alert comes through again.
    expect(say()[1]).toBe("dialog");
  });
});

test("a wallet that another phone has taken over stays there when this one is signed out", async () => {
  const navigator = stackOf("zelvoPayHome");
  find(ZPayGlobalController).isPinVerified = true;
  await find(ZPayGlobalController).open(new ViewContext(navigator, navigator.top!));
  await services.control("wallet", { msisdn: nusratsWallet.msisdn, deviceId: "another phone" });
  // Any call that the services refuse to this phone would do. The token goes, but no request to
  // unbind is sent, since that would take the wallet from the phone that has it now.
  await find(TransactionHistoryController).getAllTransactionHistory();
  expect(await SharedPrefsHelper.getBasicToken()).toBe("");
  expect(await services.requests("unbind-platform")).toEqual([]);
});

test("the home that a sign-out leads to asks nobody in again, though another phone has the wallet", async () => {
  const navigator = stackOf("zelvoPayHome");
  const login = find(ZPayGlobalController);
  await services.control("wallet", { msisdn: nusratsWallet.msisdn, deviceId: "another phone" });
  await login.unbindZelvo({ routeToHome: true });
  // Made after the sign-out, because the way home may have put another entry on top.
  const place = new ViewContext(navigator, navigator.top!);
  await login.open(place);
  expect(navigator.top?.kind).toBe("page");
  // The quiet lasts for one `open`: the first after the sign-out leaves the page on top, this one
  // asks. It isn't awaited, as nobody answers the dialog.
  void login.open(place);
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
});

/**
 * The ways to sign out are functions, so that the binding is read when a test calls them, after
 * the sign-in of `beforeEach`, and not while the tests are collected.
 */
const signOuts: [of: string, signOut: () => Promise<unknown>][] = [
  ["the app", async () => ZelvoPay.unbindZelvoPay((await ZelvoPay.getBinding())!)],
  ["the wallet alone", () => find(ZPayGlobalController).unbindZelvo()],
];

describe.each(signOuts)("who signs out of %s", (_of, signOut) => {
  const tied = (deviceBindingStatus: string) => ({ body: { issuccess: true, payload: { deviceBindingStatus } } });

  // `leaves` tells whether a request to unbind is sent. A clear answer that the wallet isn't tied
  // to this phone, or a 401 or 403, holds it back; a failure doesn't. In the row with the good
  // reply the payload says `not_registered`, but `issuccess: false` and 500 make it a failure, so
  // the request goes out.
  test.each<[to: string, answer: object, leaves: boolean]>([
    ["this phone", tied("same_device"), true],
    ["another phone", tied("other_device"), false],
    ["no phone", tied("not_registered"), false],
    ["nobody, to a phone that isn't known any more", { status: 401, body: {} }, false],
    ["nobody, to a phone that is turned away", { status: 403, body: {} }, false],
    ["nobody knows: the service has failed", { status: 500 }, true],
    ["nobody knows: the service fails in a good reply", { body: { ...tied("not_registered").body, issuccess: false, statusCode: 500 } }, true],
    ["nobody knows: the question is refused", { status: 404, body: { message: "Not found" } }, true],
  ])("lets the wallet go only where it is still theirs: tied to %s", async (_to, answer, leaves) => {
    stackOf("zelvoPayHome");
    await services.control("faults", { path: "has-wallet", ...answer });
    await signOut();
    expect(await services.requests("unbind-platform")).toHaveLength(leaves ? 1 : 0);
  });

  test("and comes right back doesn't find a wallet that is only being untied", async () => {
    stackOf("zelvoPayHome");
    await services.control("faults", { path: "unbind-platform", waitMs: 300 });
    const ended = signOut();
    // The reply is held for 300 ms. Asking only after the request has arrived makes sure that the
    // wallet is being untied at that moment.
    await expect.poll(() => services.requests("unbind-platform")).toHaveLength(1);
    const reply = await ZelvoBindingRepository.checkWallet();
    expect(reply.ok && reply.data.payload?.deviceBindingStatus).not.toBe("same_device");
    await ended;
  });

  // Builds a reply as the transport gives it, with the body as text, whereas a fault for the
  // services takes an object. `late(502)` has the body "{}".
  const late = (status: number, { body = {} }: { body?: object } = {}) => ({ status, statusMessage: "", body: JSON.stringify(body) });

  // The columns after the answer tell whether the next customer has signed in before it comes, and
  // how many requests to unbind follow. Only `same_device` with nobody signed in since leads to
  // one.
  test.each([
    ["is theirs still, is untied from it", late(200, tied("same_device")), false, 1],
    ["is theirs still, stays with whoever has opened it again", late(200, tied("same_device")), true, 0],
    ["may be anybody's, stays", late(502), false, 0],
    ["isn't known to it any more, stays, and so does that of the next customer", late(403), true, 0],
  ])("waits little for a silent service; a wallet that %s", async (_wallet, answer, hasNext, untied) => {
    const navigator = stackOf("zelvoPayHome");
    let say: ((reply: HttpReply) => void) | undefined;
    const sent: string[] = [];
    const undo = wrapTransport((transport) => (request) => {
      sent.push(request.url);
      // Holds the first question about the wallet and lets everything else through. As soon as
      // `say` is set, later ones pass too, so the next customer's `open` gets a true answer.
      if (say || !request.url.includes("has-wallet")) return transport(request);
      return new Promise((resolve) => (say = resolve));
    });
    onTestFinished(undo);
    // Only `setTimeout` is faked: `setImmediate`, which is needed further down, goes on as usual.
    vi.useFakeTimers({ toFake: ["setTimeout"] });
    const ended = inTime(signOut()).catch(() => {});
    await vi.waitUntil(() => say);
    // Carries the sign-out past its patience. It has to end although the held question still has
    // no answer.
    await vi.advanceTimersByTimeAsync(3000);
    vi.useRealTimers();
    await ended;

    const login = find(ZPayGlobalController);
    if (hasNext) {
      await services.signIn(tanvirsWallet);
      login.isPinVerified = true;
      await login.open(new ViewContext(navigator, navigator.top!));
    }
    // The answer comes after the sign-out has ended and, in two rows, after somebody else has
    // signed in. It speaks of the earlier customer and must not touch the one who is there now.
    say!(answer);
    // What this leads to leaves the phone at once.
    await new Promise(setImmediate);
    // Counts what has left the phone instead of what has reached the services, so there is no need
    // to wait for the arrival.
    expect(sent.filter((url) => url.includes("unbind-platform"))).toHaveLength(untied);
    expect([login.isWalletLoggedIn, login.signedOutBecause]).toEqual([hasNext, undefined]);
  });
});

test("the service hears whose wallet has left this phone, though nobody has opened it since the app started", async () => {
  stackOf("landingView");
  ZelvoPay.login = undefined;
  // Read before the store is emptied. After that neither `login` nor the secure store can tell
  // whose wallet it was, yet the request has to carry the number.
  const binding = await ZelvoPay.getBinding();
  await secureStore.clear();
  // Whether it was done is asked by the customer's number.
  await services.control("faults", { path: "unbind-platform", fail: "drop", afterwards: true });
  expect(await ZelvoPay.unbindZelvoPay(binding!)).toBeUndefined();
  expect((await services.requests("unbind-platform")).map(({ body }) => body)).toMatchObject([{ msisdn: nusratsWallet.msisdn }]);
});

describe("a reply that comes after the sign-out", () => {
  /** Signs out while the call is on its way, and gives what the next customer finds once it has ended. */
  async function signOutDuring(path: string, call: (login: ZPayGlobalController) => Promise<unknown>) {
    const login = find(ZPayGlobalController);
    await services.control("faults", { path, waitMs: 300 });
    const late = call(login);
    await expect.poll(() => services.requests(path)).toHaveLength(1);
    // The order matters: the call has arrived, the sign-out is complete and the next token is
    // stored before the late reply is awaited. If that reply wrote or cleared a token, "Basic
    // next" would be lost.
    await login.logoutZelvoPay();
    await SharedPrefsHelper.saveBasicTokenAfterLogin("next");
    await late;
    return { login, token: await SharedPrefsHelper.getBasicToken() };
  }

  test("neither signs in again nor tells who it was", async () => {
    const navigator = stackOf("zelvoPayHome");
    const { login, token } = await signOutDuring("has-wallet", (one) => one.open(new ViewContext(navigator, navigator.top!)));
    expect([token, login.isWalletLoggedIn, login.sourceWallet]).toEqual(["Basic next", false, ""]);
  });

  test("doesn't sign out the next customer, when it is about the sign-out itself", async () => {
    stackOf("zelvoPayHome");
    // `unbindZelvo` also clears the token of whoever signs out. Here its reply comes when a new
    // one is stored, which has to survive.
    expect((await signOutDuring("unbind-platform", (one) => one.unbindZelvo())).token).toBe("Basic next");
  });

  test("bothers nobody with a wallet that couldn't be unbound", async () => {
    stackOf("zelvoPayHome");
    snackBar.dismiss();
    await services.control("faults", { path: "unbind-platform", waitMs: 300, body: { issuccess: false, message: "No" } });
    const late = find(ZPayGlobalController).unbindZelvo();
    await expect.poll(() => services.requests("unbind-platform")).toHaveLength(1);
    // The refusal "No" is still held back when the controllers go, so there is nobody left whom
    // its message would concern.
    ZelvoPay.deleteControllers();
    await late;
    expect(snackBar.current).toBeUndefined();
  });
});

test("a late reply about somebody who has signed out is dropped", async () => {
  const login = find(ZPayGlobalController);
  // Set by hand, so that the configuration can be asked for without opening the wallet first.
  login.sourceWallet = nusratsWallet.msisdn;
  const late = login.getConfigData();
  await login.logoutZelvoPay();
  await late;
  expect(login.userAppConfig.ID_Number).toBeUndefined();
});
