import { toNonNullInt } from "toolkit/model.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { push, type PushMessage } from "toolkit/push.ts";
import { Config } from "../config.ts";
import { DeeplinkNotificationIOS } from "../deeplink/deeplink_notification_ios.ts";
import { LocalNotification } from "./local_notification.ts";
import { OneSignalService } from "./one_signal_service.ts";

/** Push messages of the marketplace. Each customer has a topic of their own. */
export class FCMService {
  static readonly instance = new FCMService();

  async initService(): Promise<void> {
    DeeplinkNotificationIOS.instance.initializeNotificationChannel();
    try {
      await push.onMessage((message) => {
        // It tells of what others have done: an expert, a gateway, the marketplace.
        somethingChanged();
        void LocalNotification.instance.showFcmNotification(message);
      });
      await push.onTapped((message) => this.onTapNotification(message));
    } catch (error) {
      console.warn("Push messages:", error instanceof Error ? error.name : "failed");
    }
    // Asking for it registers the device with the push service.
    void this.getFcmToken();
  }

  /** Nothing when it can't be had. */
  getFcmToken(): Promise<string | undefined> {
    return push.token().catch(() => undefined);
  }

  onTapNotification(message: PushMessage | undefined): void {
    if (!message) return;
    void LocalNotification.instance.onSelectNotification({
      id: toNonNullInt(message.id ?? ""),
      payload: JSON.stringify(message.data),
    });
  }

  /** Never rejects: a missing topic must not spoil a sign-in. */
  async subscribeUserToFCM(userId: number): Promise<void> {
    void push.subscribe(Config.fcmTopicPrefix + userId).catch(() => {});
    await OneSignalService.instance.setExternalUserId(String(userId));
  }

  /** Never rejects, as above. */
  async unSubscribeUserFromFCM(userId: number): Promise<void> {
    void push.unsubscribe(Config.fcmTopicPrefix + userId).catch(() => {});
    await OneSignalService.instance.removeExternalUserId();
  }
}
