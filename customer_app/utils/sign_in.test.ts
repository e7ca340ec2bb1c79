/*
 * Signs a customer in before each test, then checks what the stores and the phone still hold after
 * `logout`, and what outside services get to hear. The configured addresses are local ports where
 * no server is expected, so outside calls or the transport are replaced where the answer matters.
 * The cases cover services that fail or stay silent, the order of forgetting and telling, and a
 * guest on the way to signing in.
 */
import { wrapTransport } from "toolkit/http.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { preferences, secureStore } from "toolkit/key_value_store.ts";
import { localNotifications } from "toolkit/local_notifications.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { ZelvoPay } from "zelvo_pay_sdk/index.ts";
import { createFlavour } from "../flavour.ts";
import { EventsInitialization } from "./events/events_initialization.ts";
import { GoogleSignInManager } from "./google_login_manager.ts";
import { IDeskClearSession } from "./idesk_session_clear.ts";
import { NavigationUtil } from "./navigation_util.tsx";
import { SharedPreference } from "./shared_preference/shared_preference.ts";
import { logout, saveLoginInformation } from "./sign_in.ts";

const place = '{"latitude":23.7,"longitude":90.4}';

beforeAll(() => createFlavour({ VITE_BASE_URL: "http://127.0.0.1:1", VITE_HELP_DESK_URL: "http://127.0.0.1:1" }));

beforeEach(async () => {
  await saveLoginInformation({ id: 7, name: "Rafi", token: "remember", mobile: "+8801711000001" });
  await SharedPreference.setValue("location_data", place);
  await SharedPreference.setValue("car_rental", "221");
  // Differs from the sign-in number in the last digit, so that a later test can tell the wallet's
  // number from its owner's.
  await preferences.set("msisdn", "+8801711000000");
});

test("a customer is signed in with a name, a number and one of the tokens", async () => {
  expect(await SharedPreference.isLoggedIn()).toBe(true);
  // The set-up stores no `jwt`, so blanking this token leaves none. The `jwt` set next is enough
  // by itself.
  await SharedPreference.setValue("remember", " ");
  expect(await SharedPreference.isLoggedIn()).toBe(false);
  await SharedPreference.setValue("jwt", "jwt");
  expect(await SharedPreference.isLoggedIn()).toBe(true);
  await SharedPreference.setValue("user_name", "");
  expect(await SharedPreference.isLoggedIn()).toBe(false);
});

test("signing out empties both stores, whatever fails or is silent outside", async () => {
  // Throws at once instead of rejecting, so `logout` must make each call inside its own `try`.
  const fail = () => {
    throw new Error("outside");
  };
  await secureStore.set("token", "Basic token");
  vi.spyOn(ZelvoPay, "unbindZelvoPay").mockImplementationOnce(fail);
  vi.spyOn(EventsInitialization, "clearUserData").mockImplementationOnce(fail);
  vi.spyOn(GoogleSignInManager.instance.googleSignIn, "signOut").mockImplementationOnce(fail);
  // This promise never settles: only the time limit around outside calls lets `logout` go on.
  vi.spyOn(IDeskClearSession.prototype, "clearIDeskSession").mockReturnValueOnce(new Promise(() => {}));
  NavigationUtil.navigatorKey.replaceAll(null, { name: "help" });
  await localNotifications.show({ id: 1, channel: "", title: "Your order is on its way", ticker: "", payload: "" });
  // Faked before `logout` starts, so that its time limits run on the fake clock. Other timers stay
  // real.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  // Not awaited yet: it can't end until the clock is moved on below.
  const ended = logout();
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  expect(await ended).toBe(false);
  // Signing out opens no other screen; that is left to the caller.
  expect(NavigationUtil.getCurrentPath()).toBe("help");
  expect(phoneTwin.notifications.shown).toEqual([]);
  for (const key of ["is_logged_in", "remember", "user_id", "location_data"]) expect(await secureStore.get(key)).toBeNull();
  expect(await preferences.get("msisdn")).toBeNull();
});

test("a customer is signed out before anybody else hears of it, and those who do still know whose it is", async () => {
  ZelvoPay.init("production", { VITE_ZELVO_PAY_MIDDLEWARE_URL: "http://127.0.0.1:1/wallet" }, ZelvoPay.host);
  await secureStore.set("token", "Basic token");
  const told: object[] = [];
  // Notes for each request whether the customer still counts as signed in while it is being sent.
  // That shows the order of steps, which the end state couldn't.
  const undo = wrapTransport(() => async ({ url, headers, body }) => {
    const { msisdn: wallet, userMsisdn: owner } = (body ?? {}) as { msisdn?: string; userMsisdn?: string };
    // Each request fills only some of these fields. The others are undefined, which
    // `toContainEqual` ignores.
    told.push({ wallet, owner, customer: headers["user-id"], isSignedIn: await SharedPreference.isLoggedIn() });
    return { status: 200, statusMessage: "", body: '{"issuccess":true}', url };
  });
  // Registered before the expectations, so that the transport is put back even if one of them
  // fails.
  onTestFinished(undo);
  expect(await logout()).toBe(true);
  expect(told).toHaveLength(3);
  expect(told, "asked whether the wallet is still here").toContainEqual({ owner: "8801711000001", isSignedIn: false });
  expect(told).toContainEqual({ wallet: "8801711000000", isSignedIn: false });
  // The id is gone from the store by now. It can be told because `logout` read it before clearing.
  expect(told).toContainEqual({ customer: "7", isSignedIn: false });
});

test("a payment whose end is open is still known after signing out", async () => {
  // Signing out empties the store of the session, but a payment without a known end must outlive
  // it.
  const payments = new KeptList("payments");
  await payments.put({ id: "S1" });
  await logout();
  expect(await payments.all()).toEqual([{ id: "S1" }]);
});

test("a guest who goes on to sign in keeps the chosen place and what the marketplace has said about itself", async () => {
  // The sign-in of the set-up gave a name and thereby removed this mark, so it is set again.
  await SharedPreference.setBool("is_guest_logged_in");
  expect(await logout({ keepsPlace: true })).toBe(true);
  expect(await SharedPreference.getValue("location_data")).toBe(place);
  expect(await SharedPreference.getValue("car_rental")).toBe("221");
  // The id isn't among the keys kept for guests, so it goes although the place stays.
  expect(await SharedPreference.getValue("user_id")).toBeNull();
  // Who doesn't finish it is a guest at the next start, too.
  expect(await SharedPreference.getBool("is_guest_logged_in")).toBe(true);
  // Without a name `saveLoginInformation` leaves the guest mark alone; "Nusrat" then removes it.
  await saveLoginInformation({ id: 7, name: null, token: "r1" });
  expect(await SharedPreference.getBool("is_guest_logged_in")).toBe(true);
  await saveLoginInformation({ id: 7, name: "Nusrat", token: "r1" });
  expect(await SharedPreference.getBool("is_guest_logged_in")).toBe(false);
});
