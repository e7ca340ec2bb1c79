/*
 * Passes the user, the SMS number and taps between the app and the OneSignal plugin. `start` has
 * to be through before the other calls: they look at `started` once, and nothing that was skipped
 * is made up for later. The twin is kept up in either case, so that a browser or a test can read
 * the state and tap a notification.
 */
import { onPhone, phoneTwin } from "./phone.ts";

export interface OpenedNotification {
  data: Record<string, unknown> | undefined;
  /** An address that the notification asks to open. */
  link: string | undefined;
}
type Listener = (opened: OpenedNotification) => void;

declare module "./phone.ts" {
  interface PhoneTwin {
    oneSignal: {
      user?: string;
      smsNumber?: string;
      /** A notification of this service is tapped. */
      tap(notification: Partial<OpenedNotification>): void;
    };
  }
}
const listeners = new Set<Listener>();
const twin: typeof phoneTwin.oneSignal = (phoneTwin.oneSignal = {
  tap: ({ data, link }) => listeners.forEach((listener) => listener({ data, link })),
});

/** Set by `start`. Without an application id the service stays quiet. */
let started = false;

/**
 * Loaded on demand, so where the service stays quiet the plugin is never imported.
 */
async function plugin() {
  return (await import("@onesignal/capacitor-plugin")).default;
}

export const oneSignal = {
  async start(appId: string): Promise<void> {
    if (!onPhone || !appId) return;
    await (await plugin()).initialize(appId);
    // Set last: when `initialize` fails, the later calls still leave the plugin alone.
    started = true;
  },
  async setUser(id: string): Promise<void> {
    if (started) await (await plugin()).login(id);
    twin.user = id;
  },
  async removeUser(): Promise<void> {
    if (started) await (await plugin()).logout();
    delete twin.user;
  },
  async setSmsNumber(number: string): Promise<void> {
    // An empty number isn't sent to the service, but the twin takes it over.
    if (started && number) await (await plugin()).User.addSms(number);
    twin.smsNumber = number;
  },
  async askPermission(): Promise<void> {
    if (started) await (await plugin()).Notifications.requestPermission(false);
  },
  /** Tapped notifications, the one that started the app included. */
  async onOpened(listener: Listener): Promise<void> {
    // Comes before the check, so that taps on the twin arrive without the service too.
    listeners.add(listener);
    if (!started) return;
    (await plugin()).Notifications.addEventListener("click", ({ notification, result }) =>
      listener({ data: notification.additionalData as Record<string, unknown> | undefined, link: result.url ?? notification.launchURL }),
    );
  },
};
