import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { checkPin } from "./log_in.tsx";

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

test("a wallet whose opening got no answer is found, also by the next try", async () => {
  const msisdn = "8801811223344";
  const bound = await GlobalRepository.bindDeviceForCustomer(msisdn);
  await SharedPrefsHelper.storeMsisdnPassword(msisdn, (bound.ok && bound.data.payload?.appRegisterInfo?.Password) || "");
  await GlobalRepository.customerLoginValidateOtp(msisdn, await services.lastCode());
  const open = async () => {
    const person = { firstName: "Nusrat", lastName: "Jahan", pin: "928374", dob: "1990-01-31", gender: "f", email: "" };
    const reply = await GlobalRepository.openAccount(msisdn, person);
    return reply?.ok && reply.data.payload?.Code;
  };
  await services.control("faults", { path: "open-account", fail: "drop", afterwards: true });
  await services.control("faults", { path: "user_app_config", fail: "drop" });
  expect([await open(), await open()]).toEqual([false, "100"]);
  expect(await services.requests("open-account")).toHaveLength(1);
});
