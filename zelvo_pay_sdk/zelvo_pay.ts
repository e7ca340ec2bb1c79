import type { Settings } from "toolkit/flavour.ts";
import { push } from "toolkit/push.ts";
import { clearShared } from "./global_binding/shared.ts";
import { SharedPrefsHelper, ZPaySharedPreference } from "./global_binding/shared_prefs_helper.ts";
import { fillSettings } from "./wallet_settings.ts";

/** The wallet as its host sees it. Small: the host loads it at start-up, the wallet's screens only with their first use. */
export class ZelvoPay {
  /** The host's way to a fresh home of its own. Set by the host at start-up; the one of the last `setData` wins. */
  static gotoHome: () => void = () => {};
  static isLoggedInToHost = false;
  /** The wallet's login, once a screen has asked for it. */
  static login: { unbindZelvo(): Promise<void> } | undefined;

  /** Adds the wallet's own settings to the host's. */
  static async init(flavour: string, settings: Settings): Promise<void> {
    fillSettings(flavour, settings);
  }

  /** What the wallet must know of its host before one of its screens opens. */
  static async setData(gotoHome: () => void, isLoggedInToHost: boolean, phone: string): Promise<void> {
    ZelvoPay.gotoHome = gotoHome;
    ZelvoPay.isLoggedInToHost = isLoggedInToHost;
    void push.token().then((token) => (token ? SharedPrefsHelper.storeFcmToken(token) : undefined), () => {});
    await ZPaySharedPreference.setValue("phone", phone);
  }

  /** Ends the wallet's session on this phone. */
  static async unbindZelvoPay(): Promise<void> {
    if (ZelvoPay.login) await ZelvoPay.login.unbindZelvo();
    else await SharedPrefsHelper.logoutZelvoPay();
  }

  /** Empties what the wallet keeps in memory. */
  static deleteControllers(): void {
    clearShared();
    ZelvoPay.isLoggedInToHost = false;
  }
}
