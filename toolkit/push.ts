import type { FirebaseMessagingPlugin } from "@capacitor-firebase/messaging";
import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

/** A message of the push service. Its visible part may be missing. */
export interface PushMessage {
  id?: string;
  data: Record<string, string>;
  title?: string;
  body?: string;
  /** The address of a picture. */
  picture?: string;
}
type Listener = (message: PushMessage) => void;

declare module "./phone.ts" {
  interface PhoneTwin {
    push: {
      topics: string[];
      /** A message comes in while the app is open. */
      deliver(message: PushMessage): void;
      /** A message that the system has shown is tapped. */
      tap(message: PushMessage): void;
    };
  }
}
const receivers = new Set<Listener>();
const openers = new Set<Listener>();
const twin: typeof phoneTwin.push = (phoneTwin.push = {
  topics: [],
  deliver: (message) => receivers.forEach((listener) => listener(message)),
  tap: (message) => openers.forEach((listener) => listener(message)),
});

/** Taken by its name: the package's own entry wants the Firebase library for browsers. */
const plugin = registerPlugin<FirebaseMessagingPlugin>("FirebaseMessaging");

/** The Android side (`PictureMessagingService.java`) puts the picture's address among the data, under this key. */
const pictureKey = "notification.picture";

function fromPlugin({ id, data, title, body }: { id?: string; data?: unknown; title?: string; body?: string }): PushMessage {
  const { [pictureKey]: picture, ...own } = (data ?? {}) as Record<string, string>;
  return { id, data: own, title, body, picture };
}

export const push = {
  async subscribe(topic: string): Promise<void> {
    if (onPhone) return plugin.subscribeToTopic({ topic });
    if (!twin.topics.includes(topic)) twin.topics.push(topic);
  },
  async unsubscribe(topic: string): Promise<void> {
    if (onPhone) return plugin.unsubscribeFromTopic({ topic });
    twin.topics = twin.topics.filter((other) => other !== topic);
  },
  /** Names this installation to the push service. A secret: never log it. */
  async token(): Promise<string | undefined> {
    return onPhone ? (await plugin.getToken()).token : undefined;
  },
  /** From Android 13 on nothing is shown without it. */
  async askPermission(): Promise<void> {
    if (onPhone) await plugin.requestPermissions();
  },
  /** Messages that come in while the app is open: the system doesn't show those. */
  async onMessage(listener: Listener): Promise<void> {
    receivers.add(listener);
    if (onPhone) {
      await plugin.addListener("notificationReceived", ({ notification }) => listener(fromPlugin(notification)));
    }
  },
  /** Tapped messages, the one that started the app included. */
  async onTapped(listener: Listener): Promise<void> {
    openers.add(listener);
    if (onPhone) {
      await plugin.addListener("notificationActionPerformed", ({ notification }) => listener(fromPlugin(notification)));
    }
  },
};
