import { FlavourConfig } from "toolkit/flavour.ts";
import type { Navigator } from "toolkit/navigator.ts";

/** The wallet as its host sees it. */
export class ZelvoPay {
  /** Adds the wallet's own settings to the host's. */
  static async init(flavour: string): Promise<void> {
    if (!FlavourConfig.name) FlavourConfig.create(flavour, {});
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
