import type { ReactElement } from "react";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { wait } from "toolkit/clock.ts";
import { wrapTransport } from "toolkit/http.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { Navigator } from "toolkit/navigator.ts";
import { endSession } from "toolkit/session.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { SignUpController } from "../sign_up/sign_up_controller.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { markAsOwn, ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { resetPin } from "./forgot_pin.tsx";
import { checkLogin, checkPin, unbindZelvoAnotherDevice } from "./log_in.tsx";
import { OTPScreenZelvoPay } from "./otp_screen.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(() => services.reset());

test("a PIN that nobody has checked is not called wrong, and can be checked again", async () => {
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = new ViewContext(navigator, navigator.open("page", "PIN").entry);
  await services.control("faults", { path: "pin-check", fail: "drop" });
  const isRight = checkPin(place, nusratsWallet.msisdn, nusratsWallet.pin, { verifyPinOnly: true });
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { message: "Your PIN couldn't be checked. Please try again." } }));
  navigator.close(navigator.top, true);
  expect(await isRight).toBe(true);
});

test("a right PIN has done its work, though the customer turns back while the wallet loads", async () => {
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = new ViewContext(navigator, navigator.open("page", "wallet").entry);
  await services.control("faults", { path: "has-wallet", fail: "hang" });
  const isRight = checkPin(place, nusratsWallet.msisdn, nusratsWallet.pin);
  await vi.waitFor(async () => expect(await services.requests("has-wallet")).toHaveLength(1));
  await navigator.back();
  expect(await isRight).toBe(true);
  expect([navigator.top, find(ZPayGlobalController).isPageLoading]).toEqual([place.entry, true]);
});

test("a wallet whose opening got no answer is found by the next try, and opens with the PIN of the first", async () => {
  const msisdn = "8801811223344";
  const bound = await GlobalRepository.bindDeviceForCustomer(msisdn);
  await SharedPrefsHelper.storeMsisdnPassword(msisdn, (bound.ok && bound.data.payload?.appRegisterInfo?.Password) || "");
  await GlobalRepository.customerLoginValidateOtp(msisdn, await services.lastCode());
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "wallet");
  const place = new ViewContext(navigator, navigator.open("page", "form").entry);
  const form = Object.assign(new SignUpController(place, msisdn), { firstName: "Nusrat ", lastName: "Jahan", isAgreed: true, dateOfBirth: new Date(1990, 0, 31) });
  const open = async (pin: string, words: string) => {
    Object.assign(form, { newPin: pin, confirmPin: pin });
    void form.checkSignUp();
    await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { message: expect.stringContaining(words) } }));
    navigator.close(navigator.top, true);
  };
  await services.control("faults", { path: "open-account", fail: "drop", afterwards: true });
  await services.control("faults", { path: "user_app_config", fail: "drop" });
  await open("928374", "We couldn't find out whether your wallet is open.");
  await open("111222", "the PIN that you chose first");
  const [opened, ...more] = await services.requests("open-account");
  expect([opened!.body.firstName, more]).toEqual(["Nusrat", []]);
  // Back at the wallet, which asks for it.
  await vi.waitFor(() => expect(navigator.top?.content).toBe("wallet"));
  expect(find(ZPayGlobalController).isPinVerified).toBe(false);
});

test("whoever has waited in vain for their other phone to be logged out hears so before they wait again", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = new ViewContext(navigator, navigator.open("page", "wallet").entry);
  void unbindZelvoAnotherDevice(place, nusratsWallet.msisdn);
  const shown = () => navigator.top!.content as ReactElement<{ button: string; submit: (pin: string) => Promise<boolean> }>;
  navigator.close(navigator.top, true);
  await vi.waitFor(() => expect(shown().props.submit).toBeDefined());
  await services.control("faults", { path: "unbind-device", fail: "drop" });
  expect(await shown().props.submit(nusratsWallet.pin)).toBe(true);
  navigator.close(navigator.top, nusratsWallet.pin);
  await vi.waitFor(() => expect(shown().props.button).toBe("Login"));
  expect(await services.requests("customer/bind-device")).toHaveLength(0);
});

test("whoever has forgotten the PIN on the way to pay an order is asked for the new one there", async () => {
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  navigator.open("page", "home");
  navigator.open("page", "order", { name: "OrderPaymentView" });
  find(ZPayGlobalController).callingPage = "service_payment";
  const place = new ViewContext(navigator, navigator.open("page", "PIN").entry);
  void resetPin(place);
  await vi.waitFor(() => expect(navigator.top).not.toBe(place.entry));
  navigator.close(navigator.top, nusratsWallet.msisdn);
  const shown = () => (navigator.top!.content as ReactElement<Record<string, any>>).props;
  await vi.waitFor(() => expect(shown()?.check).toBeDefined());
  expect(await shown().check(await services.lastCode())).toBeUndefined();
  const steps = await shown().next();
  void steps.props.submit({ newPIN: "928374" });
  await vi.waitFor(() => expect(shown()?.title).toBe("PIN code updated!"));
  navigator.close(navigator.top, true);
  await vi.waitFor(() => expect(navigator.top).toBe(place.entry));
});

const { msisdn, pin } = nusratsWallet;

test("a checked PIN leaves the wallet's number without the plus that a service writes", async () => {
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const payload = { pinMatchResult: { Passwordmatch: true, Wallet_Code: 100 }, platformInfo: { msisdn: `+${msisdn}` } };
  await services.control("faults", { path: "pin-check", body: { payload } });
  await checkPin(new ViewContext(navigator, navigator.open("page", "wallet").entry), msisdn, pin, { verifyPinOnly: true });
  expect(await SharedPrefsHelper.getMsisdn()).toBe(msisdn);
});

test("a number that an earlier version has kept with its plus is read without it", async () => {
  await preferences.set("msisdn", `+${msisdn}`);
  expect(await SharedPrefsHelper.getMsisdn()).toBe(msisdn);
});

const kept = [msisdn, "secret"];
test.each([
  ["sends a code to", { ResponseCode: 102, User_Scope: "C" }, kept],
  ["finds on another phone", { ResponseCode: 101 }, kept],
  ["knows as a merchant's", { ResponseCode: 102, User_Scope: "M" }, ["", ""]],
  ["refuses", { ResponseCode: 500 }, ["", ""]],
])("of a number that the service %s, the phone keeps all that a new PIN needs, or nothing", async (_, answer, isKept) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = navigator.open("page", "wallet").entry;
  await services.control("faults", { path: "bind-device", body: { payload: { appRegisterInfo: { Password: "secret", ...answer } } } });
  void checkLogin(new ViewContext(navigator, place), msisdn);
  await vi.waitFor(() => expect(navigator.top !== place && navigator.top?.kind !== "loader").toBe(true));
  expect(await Promise.all([SharedPrefsHelper.getMsisdn(), SharedPrefsHelper.getPassword()])).toEqual(isKept);
});

test("whoever is turned away while they register reads why where they can begin anew", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = new ViewContext(navigator, navigator.open("page", "wallet").entry);
  const login = find(ZPayGlobalController);
  await login.open(place);
  await services.control("faults", { path: "bind-device", body: { payload: { appRegisterInfo: { ResponseCode: 100 } } } });
  const registering = checkLogin(place, "8801811223344");
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: OTPScreenZelvoPay }));
  markAsOwn(navigator.top!);
  await services.control("faults", { path: "otp", status: 403, body: { message: "Your account is blocked." } });
  await GlobalRepository.customerLoginValidateOtp("8801811223344", "1234");
  await registering;
  expect([navigator.top, login.signedOutBecause]).toEqual([place.entry, "Your account is blocked."]);
});

test("a new code can be asked for by a phone that got no password", async () => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const appRegisterInfo = { ResponseCode: 102, User_Scope: "C" };
  await services.control("faults", { path: "bind-device", body: { payload: { appRegisterInfo } } });
  void checkLogin(new ViewContext(navigator, navigator.open("page", "wallet").entry), msisdn);
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: OTPScreenZelvoPay }));
  await GlobalRepository.resendOtp();
  expect((await services.requests("UpdatePassword"))[0]!.body.Username).toBe(msisdn);
});

const calls = {
  "device-binding": (place: ViewContext) => checkLogin(place, msisdn),
  "pin-check": (place: ViewContext) => checkPin(place, msisdn, pin),
};
const ends = {
  "its screen is left": (navigator: Navigator) => navigator.replaceAll("another screen"),
  "the customer turns back": (navigator: Navigator) => navigator.back(),
  "the customer signs out": () => endSession(),
};
test.each([
  ["device-binding", "its screen is left"],
  ["device-binding", "the customer signs out"],
  ["pin-check", "its screen is left"],
  ["pin-check", "the customer turns back"],
  ["pin-check", "the customer signs out"],
] as const)("a slow login (%s) leaves nothing on the phone once %s", async (call, end) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const place = new ViewContext(navigator, navigator.open("page", "wallet").entry);
  let answer = () => {};
  const slow = new Promise<void>((resolve) => (answer = resolve));
  const asked = vi.fn();
  const undo = wrapTransport((inner) => async (request) => {
    const reply = await inner(request);
    asked();
    await slow;
    return reply;
  });
  void calls[call](place);
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  undo();
  await ends[end](navigator);
  // Somebody else opens a wallet before the answer is there.
  await services.signIn(tanvirsWallet);
  const { getMsisdn, getPassword, getBasicToken } = SharedPrefsHelper;
  const stored = () => Promise.all([getMsisdn(), getPassword(), getBasicToken()]);
  const before = await stored();
  answer();
  await wait(20);
  expect(await stored()).toEqual(before);
});
