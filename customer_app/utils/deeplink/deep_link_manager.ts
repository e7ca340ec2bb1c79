import { packageVersion } from "toolkit/device.ts";
import { onLink } from "toolkit/links.ts";
import { EventsTracker } from "../events/events_tracker.ts";
import { NotificationManager } from "../notification/notification_manager.ts";
import { DeeplinkNotificationIOS } from "./deeplink_notification_ios.ts";

function segmentsOf(link: URL): string[] {
  return link.pathname.split("/").filter(Boolean).map(decoded);
}

/** A text with a stray "%" stays as it is. */
function decoded(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}

/** Takes in the links that open the app or reach it while it runs. */
export class DeepLinkManager {
  static readonly instance = new DeepLinkManager();

  async initService(): Promise<void> {
    DeeplinkNotificationIOS.instance.initializeDeeplinkChannel();
    try {
      await onLink((link) => void this.checkUrl(link));
    } catch (error) {
      console.warn("The links of the start-up:", error instanceof Error ? error.name : "failed");
    }
  }

  async checkUrl(text: string): Promise<void> {
    const link = new URL(text);
    const key = this.getHost(link);
    if (!key) return;
    void this.logEvent(key, text, true);
    let landing = key;
    await NotificationManager.instance.lead(async () => {
      const { linkRoute } = await import("./link_routes.ts");
      if (!linkRoute(key)) landing = "home";
      return linkRoute(landing)!(this.getParamUrl(link));
    });
    await this.logEvent(landing, text, false);
  }

  /** The link that holds the ids: the scanner's links carry another one. */
  getParamUrl(link: URL): string {
    return (link.protocol === "zxing:" && link.searchParams.get("url")) || link.href;
  }

  /** What a link leads to. */
  getHost(link: URL): string | undefined {
    // Older web views take the host of an app's own scheme for a part of the path.
    if (link.protocol === "zxing:") return /^zxing:\/\/([^/?#]+)/.exec(link.href)?.[1]?.toLowerCase();
    return this.getFirstPathSegment(link);
  }

  getFirstPathSegment(link: URL): string | undefined {
    return segmentsOf(link).find((segment) => segment !== "dl");
  }

  /** The segment after the first one of that name. */
  getTargetIdFromPath(link: string, name: string): string | undefined {
    const segments = segmentsOf(new URL(link));
    const at = segments.indexOf(name);
    return at < 0 ? undefined : segments[at + 1];
  }

  getTargetIdFromParam(link: string, name: string): string | undefined {
    return new URL(link).searchParams.get(name) ?? undefined;
  }

  private async logEvent(key: string, source_url: string, isInitial: boolean): Promise<void> {
    const app_version = (await packageVersion()).replaceAll(".", "");
    if (isInitial) EventsTracker.logForAppOpenDeeplink({ source_url, page_name: key, app_version });
    else EventsTracker.logForAppOpenDeeplinkLanding({ source_url, landing_page: key, app_version });
  }
}
