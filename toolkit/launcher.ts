import { FlavourConfig } from "./flavour.ts";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    launcher: {
      /** Addresses handed to other apps, in order. */
      opened: string[];
      /** Schemes that no installed app takes, such as "tel:". */
      refuses: string[];
    };
  }
}
const twin: typeof phoneTwin.launcher = (phoneTwin.launcher = { opened: [], refuses: [] });

const launcherPlugin = () => import("@capacitor/app-launcher");

export async function canLaunch(url: string): Promise<boolean> {
  if (onPhone) return (await (await launcherPlugin()).AppLauncher.canOpenUrl({ url })).value;
  return !twin.refuses.some((scheme) => url.startsWith(scheme));
}

/** Opens an address outside the app. False when no app takes it. */
export async function launch(url: string): Promise<boolean> {
  if (onPhone) return (await (await launcherPlugin()).AppLauncher.openUrl({ url })).completed;
  if (!(await canLaunch(url))) return false;
  twin.opened.push(url);
  if (/^https?:/i.test(url)) globalThis.open?.(url, "_blank", "noopener");
  return true;
}

/** For the pages shown inside the app: videos that are tapped open in their own. False for any video. */
export async function openVideoOutside(address: string, isTapped: boolean): Promise<boolean> {
  if (!address.startsWith(FlavourConfig.text("youtube_url"))) return true;
  if (isTapped) await launch(address);
  return false;
}
