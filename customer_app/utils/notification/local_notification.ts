import { downloadPicture, localNotifications } from "toolkit/local_notifications.ts";
import type { PushMessage } from "toolkit/push.ts";
import { Config } from "../config.ts";
import { NotificationManager } from "./notification_manager.ts";

const channel = "customer_channel";

/** Shows the messages that come in while the app is open. */
export class LocalNotification {
  static readonly instance = new LocalNotification();

  async init(): Promise<void> {
    const { appName } = Config;
    await localNotifications.createChannel({
      id: channel,
      name: appName,
      description: `${appName} Push Notification Service`,
    });
    await localNotifications.onTapped((payload) => void this.onSelectNotification({ id: 0, payload }));
  }

  async showFcmNotification({ title, body, data, picture }: PushMessage): Promise<void> {
    await localNotifications.show({
      id: 1111,
      channel,
      title,
      body,
      ticker: `${Config.appName} Notification`,
      payload: JSON.stringify(data),
      picture: await this.getBigPictureStyle(picture),
    });
  }

  /** A message is worth more than its picture: one that can't be had is left out. */
  async getBigPictureStyle(address: string | undefined): Promise<string | undefined> {
    return address ? downloadPicture(address).catch(() => undefined) : undefined;
  }

  /** Whatever came with the tap that can't be used opens nothing. */
  async onSelectNotification({ payload }: { id: number; payload?: string }): Promise<void> {
    if (!payload) return;
    let data: unknown;
    try {
      data = JSON.parse(payload);
    } catch {
      return;
    }
    if (typeof data !== "object" || data === null || Array.isArray(data)) return;
    const { link } = data as { link?: unknown };
    if (link !== undefined && link !== null && typeof link !== "string") return;
    void NotificationManager.instance.onNotificationRoute(data as Record<string, unknown>, link ?? undefined);
  }
}
