/*
 * Runs the two pure decisions of the way into the wallet, `nextStep` and `wayIn`, against tables
 * of what is known about a customer. The first table also looks each step up in `prompts`, so that
 * a step and the words on its button can't drift apart. The second puts the same knowledge through
 * all three occasions, as the answer may differ by what prompted the question. Plain objects stand
 * in for the controller, so no service or screen is needed.
 */
import { expect, test } from "vitest";
import { nextStep, prompts, type WayIn, wayIn } from "./login_steps.ts";

const signedIn = { isHostLoggedIn: true, isUnreachable: false, hasWallet: true, isWalletLoggedIn: true, callingPage: undefined as string | undefined };
const registered = (IsKycVerified: number) => ({ userAppConfig: { IsRegistered: true, IsKycVerified } });
const unregistered = { userAppConfig: { IsRegistered: false, IsKycVerified: 0 } };
const paying = { callingPage: "service_payment" };

// Rows that set two conditions pin the order of the checks: with `isHostLoggedIn` false and
// `isUnreachable` true, the host's login comes first. `registered(1)` finds no entry among the ID
// check's steps, so only `callingPage` decides between "payOrder" and "lookAgain".
test.each([
  ["signInToHost", "Login before proceed", { isHostLoggedIn: false, isUnreachable: true }],
  ["tryAgain", "Try Again", { isUnreachable: true, hasWallet: false }],
  ["openWallet", "Log In/Create Zelvopay Wallet", { hasWallet: false, isWalletLoggedIn: false }],
  ["openWallet", "Log In/Create Zelvopay Wallet", { ...unregistered, ...paying }],
  ["openWallet", "Log In/Create Zelvopay Wallet", {}],
  ["openWalletToPay", "Proceed to Payment", paying],
  ["logIn", "Login to Zelvopay Wallet", { isWalletLoggedIn: false, ...paying }],
  ["submitCard", "Complete eKYC", { ...registered(0), ...paying }],
  ["awaitReview", "Check status", registered(2)],
  ["submitCardAgain", "Please Re-Submit NID", registered(3)],
  ["scanFace", "Submit face verification", registered(4)],
  ["awaitReview", "Check status", registered(5)],
  ["payOrder", "Proceed to Payment", { ...registered(1), ...paying }],
  ["lookAgain", "Log In/Create Zelvopay Wallet", registered(1)],
])("the next step is %s, by the button “%s”, for %j", (step, button, known) => {
  // `known` is spread last so that a row overrides the defaults. Without a `userAppConfig` of its
  // own, `IsRegistered` stays undefined, which is not the same as false.
  const next = nextStep({ ...signedIn, userAppConfig: { IsKycVerified: 0 }, ...known });
  expect([next, prompts("8801712345678")[next].btnText]).toEqual([step, button]);
});

const number = "8801712345678";
const bound = { isWalletLoggedIn: true, bindingStatus: "same_device", sourceWallet: number };
const unbound = (bindingStatus: string | undefined, sourceWallet = "") => ({ isWalletLoggedIn: false, bindingStatus, sourceWallet });

type Known = Parameters<typeof wayIn>;
// Results come in the order opening, button, login. "not_registered" with a number gives "stay",
// "askNumber" and "enter".
test.each<[WayIn, WayIn, WayIn, Known[1], Known[2]?]>([
  ["enter", "enter", "enter", bound],
  ["enter", "enter", "enter", bound, { isAnswered: false }],
  ["stay", "stay", "stay", unbound("other_device", number), { isAnswered: false }],
  ["freeFromOtherPhone", "freeFromOtherPhone", "freeFromOtherPhone", unbound("other_device", number)],
  ["freeFromOtherPhone", "freeFromOtherPhone", "freeFromOtherPhone", unbound("unbind_device")],
  // Bound to this phone, but without the token that opens the wallet.
  ["bindPhone", "bindPhone", "enter", unbound("same_device", number)],
  ["forget", "askNumber", "forget", unbound("same_device")],
  ["forget", "askNumber", "forget", unbound("not_registered")],
  ["stay", "askNumber", "enter", unbound("not_registered", number)],
  ["stay", "askNumber", "stay", unbound(undefined)],
])("the way in is %s on opening, %s by the button, %s after a login, for %j", (opening, button, login, ...known) => {
  const ways = (["opening", "button", "login"] as const).map((occasion) => wayIn(occasion, ...known));
  expect(ways).toEqual([opening, button, login]);
});

test("whoever is signed in without being registered goes on with code and registration", () => {
  expect(wayIn("button", bound, { mustRegister: true })).toBe("bindPhone");
});
