import { nusrat, tanvir } from "local_services/seed/people.ts";
import { expect, test } from "vitest";
import { createFlavour } from "../flavour.ts";
import { LoginRepository } from "../repository/login_repository.ts";
import { success } from "../repository/reply.ts";
import { LoginPresenter } from "../screens/login/welcome/login_presenter.tsx";
import { GuestUserLoginManager } from "./guest_user_login_manager.tsx";
import { NavigationUtil } from "./navigation_util.tsx";
import { signedIn } from "./signed_in.ts";
import { saveLoginInformation } from "./sign_in.ts";

test("a guest is asked on the screen that is on top, once", () => {
  const navigator = NavigationUtil.navigatorKey;
  const ask = () => void GuestUserLoginManager.instance.showDialog();
  const kinds = () => navigator.entries.map(({ kind }) => kind);
  navigator.open("page", "Cart");
  ask();
  ask();
  expect(kinds()).toEqual(["page", "sheet"]);

  // A link has opened another screen over the sheet.
  navigator.open("page", "Offers");
  ask();
  ask();
  expect(kinds()).toEqual(["page", "page", "sheet"]);
});

test("a social sign-in that ends when somebody else has signed in changes nothing", async () => {
  createFlavour({ VITE_BASE_URL: "http://127.0.0.1:1" });
  const repository = new LoginRepository();
  repository.gmailLogin = async () => {
    await saveLoginInformation({ ...tanvir, token: tanvir.rememberToken });
    return success({ code: 200, message: null, info: { ...nusrat, token: nusrat.rememberToken } }) as never;
  };
  await new LoginPresenter({ onShowLoading() {} }, repository).googleLogin("", "token");
  expect((await signedIn())?.id).toBe(String(tanvir.id));
});
