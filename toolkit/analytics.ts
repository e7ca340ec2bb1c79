import type { FirebaseAnalyticsPlugin } from "@capacitor-firebase/analytics";
import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

export type EventProperties = Record<string, unknown>;
type Service = "amplitude" | "facebook" | "firebase";

export interface SentEvent {
  to: Service;
  event: string;
  properties?: EventProperties;
  valueToSum?: number;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    analytics: {
      /** Whom each service takes the person for. */
      users: Partial<Record<Service, string>>;
      /** What would have been sent, in order. */
      events: SentEvent[];
    };
  }
}
const twin: typeof phoneTwin.analytics = (phoneTwin.analytics = { users: {}, events: [] });

/** The native side is `FacebookEventsPlugin.java` in the Android project. */
interface FacebookEventsPlugin {
  start(options: { appId: string; clientToken: string; userId: string }): Promise<void>;
  clearUserData(): Promise<void>;
  logEvent(options: { name: string; parameters: EventProperties; valueToSum?: number }): Promise<void>;
}
const facebookPlugin = registerPlugin<FacebookEventsPlugin>("FacebookEvents");

/** Taken by its name: the package's own entry wants the Firebase library for browsers. */
const firebasePlugin = registerPlugin<FirebaseAnalyticsPlugin>("FirebaseAnalytics");

/** Nobody waits for an event, and a lost one is no fault of the app. */
function send(sent: SentEvent, over: () => Promise<unknown> | undefined): void {
  if (onPhone) void over()?.catch(() => {});
  else twin.events.push(sent);
}

/** A value that isn't there is left out. */
function present(properties: EventProperties): EventProperties {
  return Object.fromEntries(Object.entries(properties).filter(([, value]) => value !== undefined && value !== null));
}

let amplitudeSdk: Promise<import("@amplitude/analytics-browser").Types.BrowserClient> | undefined;

/** Without a key it stays quiet. */
export const amplitudeClient = {
  async start(project: string, key: string, userId: string): Promise<void> {
    if (!onPhone) return void (twin.users.amplitude = userId);
    if (!key) return;
    const isNew = !amplitudeSdk;
    amplitudeSdk ??= import("@amplitude/analytics-browser").then(({ createInstance }) => createInstance());
    const client = await amplitudeSdk;
    if (isNew) await client.init(key, userId, { instanceName: project, autocapture: false, fetchRemoteConfig: false }).promise;
    client.setUserId(userId);
  },
  log(event: string, properties?: EventProperties): void {
    send({ to: "amplitude", event, properties }, () => amplitudeSdk?.then((client) => client.track(event, properties).promise));
  },
  async clearUserProperties(): Promise<void> {
    if (!amplitudeSdk) return;
    const { Identify } = await import("@amplitude/analytics-browser");
    (await amplitudeSdk).identify(new Identify().clearAll());
  },
};

/** Without an application id it stays quiet. */
export const facebookClient = {
  /** Also allows the service to collect the phone's advertising id. */
  async start(appId: string, clientToken: string, userId: string): Promise<void> {
    if (!onPhone) twin.users.facebook = userId;
    else if (appId) await facebookPlugin.start({ appId, clientToken, userId });
  },
  log(event: string, parameters: EventProperties, valueToSum?: number): void {
    const properties = present(parameters);
    send({ to: "facebook", event, properties, valueToSum }, () =>
      facebookPlugin.logEvent({ name: event, parameters: properties, valueToSum }),
    );
  },
  async clearUserData(): Promise<void> {
    if (onPhone) await facebookPlugin.clearUserData();
  },
};

export const firebaseClient = {
  async collect(enabled: boolean): Promise<void> {
    if (onPhone) await firebasePlugin.setEnabled({ enabled });
  },
  async setUser(userId: string): Promise<void> {
    if (onPhone) return firebasePlugin.setUserId({ userId });
    twin.users.firebase = userId;
  },
  log(event: string, parameters: EventProperties): void {
    const properties = present(parameters);
    send({ to: "firebase", event, properties }, () => firebasePlugin.logEvent({ name: event, params: properties }));
  },
};
