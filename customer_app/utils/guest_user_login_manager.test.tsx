/*
 * Tests the guest's sign-in sheet and what LoginPresenter does with the answers to a Google
 * sign-in. The navigator, the toast and the secure store are shared by the tests, so they clear or
 * compare against what earlier ones left.
 */
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { wrapTransport } from "toolkit/http.ts";
import { secureStore } from "toolkit/key_value_store.ts";
import { toast } from "toolkit/messages.tsx";
import { beforeAll, expect, onTestFinished, test } from "vitest";
import { createFlavour } from "../flavour.ts";
import { LoginRepository } from "../repository/login_repository.ts";
import { success } from "../repository/reply.ts";
import { LoginPresenter } from "../screens/login/welcome/login_presenter.tsx";
import { GuestUserLoginManager } from "./guest_user_login_manager.tsx";
import { NavigationUtil } from "./navigation_util.tsx";
import { signedIn } from "./signed_in.ts";
import { saveLoginInformation } from "./sign_in.ts";

beforeAll(() => createFlavour({ VITE_BASE_URL: "http://127.0.0.1:1", VITE_ACCOUNTKIT_URL: "http://127.0.0.1:2" }));

test("a guest is asked on the screen that is on top, once", () => {
  const navigator = NavigationUtil.navigatorKey;
  // The promise is dropped because it ends only when the sheet is closed. The sheet opens before
  // the first wait, so the entries can be checked right away.
  const ask = () => void GuestUserLoginManager.instance.showDialog();
  const kinds = () => navigator.entries.map(({ kind }) => kind);
  navigator.open("page", "Cart");
  ask();
  ask();
  expect(kinds()).toEqual(["page", "sheet"]);

  // A link has opened another screen over the sheet.
  navigator.open("page", "Offers");
  // The first call closes the sheet under the new page and opens one on top; the second finds it
  // there and returns.
  ask();
  ask();
  expect(kinds()).toEqual(["page", "page", "sheet"]);
});

test("a social sign-in that ends when somebody else has signed in changes nothing", async () => {
  const repository = new LoginRepository();
  // Stores another customer while the request is still under way, then answers with the account
  // that was asked for.
  repository.gmailLogin = async () => {
    await saveLoginInformation({ ...tanvir, token: tanvir.rememberToken });
    return success({ code: 200, message: null, info: { ...nusrat, token: nusrat.rememberToken } }) as never;
  };
  await new LoginPresenter({ onShowLoading() {} }, repository).googleLogin("", "token");
  expect((await signedIn())?.id).toBe(String(tanvir.id));
});

test.each([
  ["doesn't know the account makes its owner a newcomer", 200, true],
  ["can't read the account's token only says that it failed", 400, false],
])("a marketplace that %s", async (_, status, isNewcomer) => {
  // The test before leaves a customer signed in, which would change the outcome here.
  await secureStore.clear();
  const body = { code: 400, message: "Unknown" };
  // Both cases get the same body with code 400, so only the HTTP status tells them apart.
  onTestFinished(wrapTransport(() => async () => ({ status, statusMessage: "", body })));
  const { entries } = NavigationUtil.navigatorKey;
  toast.dismiss();
  await new LoginPresenter({ onShowLoading() {} }, new LoginRepository()).googleLogin("", "token");
  // Pages of earlier tests are still open, so only growth counts: a newcomer is taken to a further
  // screen, a failure stays where it was.
  expect(NavigationUtil.navigatorKey.entries.length > entries.length).toBe(isNewcomer);
  expect(toast.current?.text).toBe(isNewcomer ? undefined : "An Error Has Occurred!");
});
