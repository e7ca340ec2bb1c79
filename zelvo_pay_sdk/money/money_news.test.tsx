/*
 * Checks that `goInWallet` opens its page only once the PIN page above the wallet's home has
 * closed, and drops it when that home is gone.
 */
import { expect, test, vi } from "vitest";
import { Navigator } from "toolkit/navigator.ts";
import { ZPayGlobalController } from "../global/global_controller.tsx";
import { find } from "../global_binding/shared.ts";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { goInWallet } from "./money_news.tsx";

const left = <p>What is left to do</p>;

test.each([
  ["types it, and is led on", true],
  ["turns back, and isn't led on by a later one", false],
])("whoever has yet to type the PIN %s", async (_, types) => {
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const login = find(ZPayGlobalController);
  login.clear();
  // Not awaited: it stays pending until the PIN page closes or home goes.
  void goInWallet(left);
  const home = navigator.top!;
  const pin = navigator.open("page", "PIN").entry;
  if (!types) navigator.close(home);
  Object.assign(login, { isWalletLoggedIn: true, isPinVerified: true, userAppConfig: { IsKycVerified: 1 } });
  // Access alone isn't enough while the PIN page still covers home.
  expect(navigator.top?.content).not.toBe(left);
  navigator.close(pin);
  if (types) await vi.waitFor(() => expect(navigator.top?.content).toBe(left));
  else {
    navigator.open("page", "home", { name: "zelvoPayHome" });
    // Lets pending promise callbacks run first, so a page opened wrongly would be on top by now.
    await new Promise((resolve) => setTimeout(resolve));
    expect(navigator.top?.content).toBe("home");
  }
});
