import { expect, test } from "vitest";
import { GuestUserLoginManager } from "./guest_user_login_manager.tsx";
import { NavigationUtil } from "./navigation_util.tsx";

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
