import { NavigationUtil } from "../navigation_util.tsx";
import { FCMService } from "./fcm_service.ts";
import { LocalNotification } from "./local_notification.ts";
import { OneSignalService } from "./one_signal_service.ts";

/** Where a tapped notification leads, and whether a link or a notification leads the way at present. */
export class NotificationManager {
  static readonly instance = new NotificationManager();

  /** While it is set, the splash and the sign-in leave the choice of the next screen to the link. */
  isLinkNavigation = false;
  private leading: Promise<unknown> = Promise.resolve();

  /** Follows a link or a notification. When that opens no screen, the app goes its own way again. */
  lead(open: () => boolean | Promise<boolean>): Promise<void> {
    const leading = this.follow(open);
    this.leading = leading.catch(() => {});
    return leading;
  }

  /** Whether a link or a notification has opened a screen. Waits for one that is still finding its way. */
  async hasLed(): Promise<boolean> {
    await this.leading;
    return this.isLinkNavigation;
  }

  private async follow(open: () => boolean | Promise<boolean>): Promise<void> {
    await NavigationUtil.navigatorKey.whenHeard();
    this.isLinkNavigation = true;
    let hasOpened = false;
    try {
      hasOpened = await open();
    } finally {
      if (!hasOpened) this.isLinkNavigation = false;
    }
  }

  /** None of the services can stop the start-up. */
  async initServices(): Promise<void> {
    await LocalNotification.instance.init().catch((error) => console.warn("Local notifications:", error.name));
    await OneSignalService.instance.initService();
    await FCMService.instance.initService();
  }

  /** Opens the link outside the app, if there is one, and then the screen that the payload names. */
  async onNotificationRoute(payload: Record<string, unknown> | undefined, link?: string): Promise<void> {
    const { routeNotification } = await import("./notification_routes.ts");
    await routeNotification(payload, link);
  }
}
