import type { Entry } from "toolkit/navigator.ts";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { NavigationUtil } from "../navigation_util.tsx";

export class DialogUtils {
  /** Covers everything until it is closed: no tap and no way back gets through. */
  static showLoader(text: string): Entry {
    const content = (
      <div className="flex flex-col items-center gap-2 rounded-[14px] bg-white px-8 py-[30px] text-sm">
        <Spinner />
        <p>{text}</p>
      </div>
    );
    return NavigationUtil.navigatorKey.open("loader", content).entry;
  }

  /** Harmless when the loader is gone already. */
  static hideLoader(loader: Entry | undefined): void {
    NavigationUtil.navigatorKey.close(loader);
  }
}
