import { FlavourConfig } from "toolkit/flavour.ts";
import { secureStore } from "toolkit/key_value_store.ts";
import type { Navigator } from "toolkit/navigator.ts";

/** The wallet as its host sees it. */
export class ZelvoPay {
  static onGoHome: () => void = () => {};
  static isHostLoggedIn = false;

  /** Adds the wallet's own settings to the host's. */
  static async init(flavour: string): Promise<void> {
    if (!FlavourConfig.name) FlavourConfig.create(flavour, {});
  }

  /** What the wallet must know of its host before one of its screens opens. */
  static async setData(onGoHome: () => void, isHostLoggedIn: boolean, phone: string): Promise<void> {
    ZelvoPay.onGoHome = onGoHome;
    ZelvoPay.isHostLoggedIn = isHostLoggedIn;
    await secureStore.set("phone", phone);
  }

  /** Ends the wallet's session on this phone. Without an opened wallet there is none. */
  static async unbindZelvoPay(): Promise<void> {}

  /** Drops what the wallet keeps in memory. */
  static deleteControllers(): void {}
}

export class ZPayAppColors {
  static primaryColor = "#D50F64";
}

export class ZPayNavigationUtil {
  /** The host's own navigator: both packages draw on one stack. */
  static navigatorKey: Navigator | undefined;
}
