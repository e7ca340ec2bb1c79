import { afterAll, beforeAll, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { knowsCustomer } from "./account_linking.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

test("no bank is asked to link an account before the wallet knows whose it is", async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  await services.control("faults", { path: "has-cust-wallet", status: 503 });
  const isKnown = knowsCustomer(new ViewContext(navigator, navigator.open("page", "accounts").entry));
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  navigator.close(navigator.top, true);
  expect(await isKnown).toBe(true);
  expect(find(ZPayGlobalController).customerInfo.ID_Number).toBeTruthy();
});
