import type { Navigator } from "toolkit/navigator.ts";

export { ZelvoPay } from "./zelvo_pay.ts";

export class ZPayAppColors {
  static primaryColor = "#D50F64";
}

export class ZPayNavigationUtil {
  /** The host's own navigator: both packages draw on one stack. */
  static navigatorKey: Navigator | undefined;
}
