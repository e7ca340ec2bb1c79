import { CapacitorHttp, type PluginListenerHandle, registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
}

export interface LocalNotification {
  /** A newer notification with the same id takes the place of the older. */
  id: number;
  channel: string;
  title?: string;
  body?: string;
  ticker: string;
  /** Comes back with a tap. */
  payload: string;
  /** A picture file in Base64. */
  picture?: string;
}
type Listener = (payload: string) => void;

declare module "./phone.ts" {
  interface PhoneTwin {
    notifications: {
      shown: LocalNotification[];
      /** The newest one is tapped. */
      tap(): void;
    };
  }
}
const listeners = new Set<Listener>();
const twin: typeof phoneTwin.notifications = (phoneTwin.notifications = {
  shown: [],
  tap: () => {
    const tapped = twin.shown.pop();
    if (tapped) listeners.forEach((listener) => listener(tapped.payload));
  },
});

/** The native side is `LocalNotificationsPlugin.java` in the Android project. */
interface LocalNotificationsPlugin {
  createChannel(channel: NotificationChannel): Promise<void>;
  show(notification: LocalNotification): Promise<void>;
  removeAll(): Promise<void>;
  addListener(event: "tapped", listener: (tap: { payload: string }) => void): Promise<PluginListenerHandle>;
}
const plugin = registerPlugin<LocalNotificationsPlugin>("LocalNotifications");

/** Notifications that the app itself puts into the system's tray. */
export const localNotifications = {
  async createChannel(channel: NotificationChannel): Promise<void> {
    if (onPhone) await plugin.createChannel(channel);
  },
  async show(notification: LocalNotification): Promise<void> {
    if (onPhone) return plugin.show(notification);
    twin.shown = [...twin.shown.filter(({ id }) => id !== notification.id), notification];
  },
  /** Also those that the system has shown for the push services. */
  async removeAll(): Promise<void> {
    if (onPhone) return plugin.removeAll();
    twin.shown = [];
  },
  async onTapped(listener: Listener): Promise<void> {
    listeners.add(listener);
    if (onPhone) await plugin.addListener("tapped", ({ payload }) => listener(payload));
  },
};

/** A picture file in Base64. */
export async function downloadPicture(url: string): Promise<string> {
  if (!/^https?:/i.test(url)) throw new Error("Only web addresses load");
  const reply = await CapacitorHttp.get({ url, responseType: "blob", connectTimeout: 10_000, readTimeout: 10_000 });
  if (reply.status !== 200) throw new Error(`The picture's address answers ${reply.status}`);
  return reply.data as string;
}
