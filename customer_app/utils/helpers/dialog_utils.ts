import type { Entry } from "toolkit/navigator.ts";
import { NavigationUtil } from "../navigation_util.tsx";

export class DialogUtils {
  /** Covers everything until it is closed: no tap and no way back gets through. */
  static showLoader(text: string): Entry {
    return NavigationUtil.navigatorKey.open("loader", text).entry;
  }

  /** Harmless when the loader is gone already. */
  static hideLoader(loader: Entry | undefined): void {
    NavigationUtil.navigatorKey.close(loader);
  }
}
