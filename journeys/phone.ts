import type { Page } from "@playwright/test";
import { App, expect, test as inBrowser } from "./app.ts";
import { bridgeScript, nativePlugins } from "./native_plugins.ts";

interface Call {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: any;
}
type Answer = (options: any) => unknown;

/** What a method fails with: the code is the name of the Java exception where there is one. */
class NativeFailure extends Error {
  readonly code: string;

  constructor(code: string, message: string) {
    super(message);
    this.code = code;
  }
}

/**
 * The app as on a phone: its page finds Capacitor's own bridge, and behind it a pretended Android that answers the
 * plugins. What a method answers can be set in `answers`; one without an answer fails the journey.
 */
export class AppOnPhone extends App {
  override readonly deviceId = "d1c7";
  /** What the app asked of Android, in order, without its requests to the services. */
  readonly calls: { method: string; options: any }[] = [];
  readonly secrets = new Map<string, string>();
  readonly preferences = new Map<string, string>();
  readonly unanswered = new Set<string>();
  private readonly listeners = new Map<string, Call[]>();
  private readonly kept: { event: string; data: unknown }[] = [];

  readonly answers: Record<string, Answer> = {
    "App.exitApp": () => this.page.evaluate(() => document.body.replaceChildren("The app is closed")),
    "App.getInfo": () => ({ name: "Zelvo", id: "app.zelvo.customer", build: "1", version: "1.0.0" }),
    "AppLauncher.canOpenUrl": () => ({ value: true }),
    "AppLauncher.openUrl": () => ({ completed: true }),
    "CapacitorHttp.get": (options) => request({ ...options, method: "GET" }),
    "CapacitorHttp.request": request,
    "Clipboard.write": () => undefined,
    "Device.getId": () => ({ identifier: this.deviceId }),
    "Device.getInfo": () => ({ model: "Nokia G21", osVersion: "12", manufacturer: "HMD Global" }),
    "Filesystem.deleteFile": () => undefined,
    "FirebaseAnalytics.logEvent": () => undefined,
    "FirebaseAnalytics.setEnabled": () => undefined,
    "FirebaseAnalytics.setUserId": () => undefined,
    "FirebaseCrashlytics.recordException": () => undefined,
    "FirebaseCrashlytics.setEnabled": () => undefined,
    "FirebaseCrashlytics.setUserId": () => undefined,
    "FirebaseMessaging.getToken": () => ({ token: "push-token" }),
    "FirebaseMessaging.requestPermissions": () => ({ receive: "granted" }),
    "FirebaseMessaging.subscribeToTopic": () => undefined,
    "FirebaseMessaging.unsubscribeFromTopic": () => undefined,
    // The build of these journeys has no account there.
    "FacebookEvents.clearUserData": () => undefined,
    "FacebookEvents.logEvent": () => Promise.reject(new NativeFailure("", "Not started")),
    "ForeignPage.close": () => undefined,
    "ForeignPage.forgetVisits": () => this.forgetStorage(),
    "ForeignPage.navigate": ({ id, address }) => this.load(id, address),
    "ForeignPage.open": ({ id, address }) => this.load(id, address),
    "ForeignPage.place": () => undefined,
    "Geolocation.getCurrentPosition": () => ({ coords: { latitude: 23.7468, longitude: 90.3731 } }),
    "LocalNotifications.createChannel": () => undefined,
    "LocalNotifications.removeAll": () => undefined,
    "LocalNotifications.show": () => undefined,
    "Network.getStatus": () => ({ connected: true, connectionType: "cellular" }),
    "Preferences.clear": ({ except }) => {
      for (const key of this.preferences.keys()) if (!key.startsWith(except)) this.preferences.delete(key);
    },
    "Preferences.get": ({ key }) => ({ value: this.preferences.get(key) }),
    "Preferences.set": ({ key, value }) => void (value === undefined ? this.preferences.delete(key) : this.preferences.set(key, value)),
    "SecureStorage.internalClearItemsWithPrefix": () => this.secrets.clear(),
    "SecureStorage.internalGetItem": ({ prefixedKey }) => ({ data: this.secrets.get(plainKey(prefixedKey)) ?? null }),
    "SecureStorage.internalRemoveItem": ({ prefixedKey }) => ({ success: this.secrets.delete(plainKey(prefixedKey)) }),
    "SecureStorage.internalSetItem": ({ prefixedKey, data }) => void this.secrets.set(plainKey(prefixedKey), data),
    "SingleRequest.send": sendOnce,
    "SmsCode.start": () => undefined,
    "SystemBuild.get": () => ({ id: "SP1A.210812.016", codeName: "REL" }),
  };

  /** Before the app is opened. */
  async switchOn(): Promise<void> {
    await this.page.exposeBinding("callAndroid", ({ frame }, text: string) => {
      if (frame === this.page.mainFrame()) void this.take(JSON.parse(text));
    });
    await this.page.addInitScript(`if (window.top === window) {
      window.androidBridge = { postMessage: (text) => void callAndroid(text) };
      window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} };
      window.WEBVIEW_SERVER_URL = location.origin;
      ${bridgeScript}
      window.Capacitor.PluginHeaders = ${JSON.stringify(nativePlugins())};
    }`);
    await this.page.addInitScript(forgetNewerFeatures);
    this.page.on("framenavigated", (frame) => frame === this.page.mainFrame() && this.listeners.clear());
  }

  /** Gives the build credentials that it is without, so that a quiet service speaks. */
  async configure(settings: Record<string, string>): Promise<void> {
    await this.page.route("**/assets/start-*.js", async (route) => {
      const reply = await route.fetch();
      let code = await reply.text();
      for (const [name, value] of Object.entries(settings)) {
        if (!code.includes(`${name}:\`\``)) throw new Error(`The build knows no empty ${name}`);
        code = code.replace(`${name}:\`\``, `${name}:\`${value}\``);
      }
      await route.fulfill({ response: reply, body: code });
    });
  }

  override async open({ link }: { link?: string } = {}): Promise<void> {
    if (link) this.restartWith("App.appUrlOpen", { url: link });
    await this.page.goto(this.url);
    await this.isOpen();
  }

  override async remember(values: Record<string, string>): Promise<void> {
    for (const [key, value] of Object.entries(values)) this.secrets.set(key, value);
  }

  override async stored(key: string): Promise<string | null> {
    return this.secrets.get(key) ?? null;
  }

  override async back(): Promise<void> {
    this.happen("App.backButton", { canGoBack: false });
  }

  /** What happens while the app is closed and waits for it to be opened. */
  restartWith(event: string, data: unknown): void {
    // Whoever listened before goes with the page.
    this.listeners.clear();
    this.happen(event, data);
  }

  /** Something happens on the phone that a plugin tells of, such as "App.appUrlOpen". It waits for a listener. */
  happen(event: string, data: unknown): void {
    const listening = this.listeners.get(event) ?? [];
    if (!listening.length) this.kept.push({ event, data });
    for (const call of listening) this.tell(call, { success: true, save: true, data });
  }

  /** What a web view of others tells of a page that comes: by its address, or because a form was posted there. */
  load(id: string, address: string): void {
    for (const event of ["started", "address", "finished"]) this.happen("ForeignPage.page", { id, event, address });
  }

  /** A link is tapped in one, or its page leads on. The app is asked, and the load that waits for it counts as finished. */
  follow(id: string, address: string): void {
    for (const event of ["asked", "finished"]) this.happen("ForeignPage.page", { id, event, address });
  }

  /** What a method was called with, in order. */
  asked(method: string): any[] {
    return this.calls.filter((call) => call.method === method).map(({ options }) => options);
  }

  /** All web views share one store: what the app's own page keeps there goes, too, while it runs. */
  private async forgetStorage(): Promise<void> {
    const browser = await this.page.context().newCDPSession(this.page);
    await browser.send("Storage.clearDataForOrigin", { origin: new URL(this.url).origin, storageTypes: "all" });
    await browser.detach();
  }

  private async take(call: Call): Promise<void> {
    const { pluginId, methodName, options } = call;
    if (methodName === "addListener") return this.listen(`${pluginId}.${options.eventName}`, call);
    if (methodName === "removeListener") {
      const event = `${pluginId}.${options.eventName}`;
      this.listeners.set(event, (this.listeners.get(event) ?? []).filter((listening) => listening.callbackId !== options.callbackId));
      return;
    }
    const method = `${pluginId}.${methodName}`;
    if (pluginId !== "CapacitorHttp" && pluginId !== "SecureStorage") this.calls.push({ method, options });
    const answer = this.answers[method];
    if (!answer) this.unanswered.add(method);
    try {
      this.tell(call, { success: true, data: (await answer?.(options)) ?? {} });
    } catch (error) {
      const { message, code } = error as NativeFailure;
      this.tell(call, { success: false, error: { message, code } });
    }
  }

  private listen(event: string, call: Call): void {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), call]);
    const waiting = this.kept.filter((kept) => kept.event === event);
    for (const kept of waiting) {
      this.kept.splice(this.kept.indexOf(kept), 1);
      this.tell(call, { success: true, save: true, data: kept.data });
    }
  }

  /** Nobody hears it when the page has gone meanwhile. */
  private tell({ callbackId, pluginId, methodName }: Call, result: object): void {
    const message = { callbackId, pluginId, methodName, ...result };
    void this.page.evaluate((heard) => (globalThis as any).Capacitor.fromNative(heard), message).catch(() => {});
  }
}

const plainKey = (key: string) => key.replace("capacitor-storage_", "");

/** The app's own client for what must not be sent twice: it follows no redirect and gives texts. */
async function sendOnce(options: any): Promise<unknown> {
  const { status, data, url } = await request({ ...options, redirect: "manual", decodes: false });
  return { status, data, url };
}

/** Android's HTTP client: it decodes JSON, gives files in Base64 and names its exceptions. */
async function request({ method, url, headers, data, dataType, responseType, readTimeout, redirect, decodes = true }: any): Promise<any> {
  const isForm = dataType === "formData";
  const sent = new Headers(headers);
  if (isForm) sent.delete("content-type");
  const text = typeof data === "string" ? data : JSON.stringify(data);
  const body = method === "GET" || data === undefined ? undefined : isForm ? formOf(data) : text;
  try {
    const reply = await fetch(url, { method, headers: sent, body, redirect, signal: AbortSignal.timeout(readTimeout) });
    const content = Buffer.from(await reply.arrayBuffer());
    const isJson = decodes && reply.headers.get("content-type")?.includes("application/json");
    const decoded = isJson ? jsonOr(content.toString()) : content.toString(responseType === "blob" && reply.ok ? "base64" : "utf8");
    return { status: reply.status, data: decoded, headers: Object.fromEntries(reply.headers), url: reply.url };
  } catch (error) {
    if ((error as Error).name === "TimeoutError") throw new NativeFailure("SocketTimeoutException", "timeout");
    throw new NativeFailure("IOException", `unexpected end of stream on ${url}`);
  }
}

function jsonOr(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

function formOf(fields: any[]): FormData {
  const form = new FormData();
  for (const { type, key, value, contentType, fileName } of fields) {
    if (type === "string") form.append(key, value);
    else form.append(key, new Blob([Buffer.from(value, "base64")], { type: contentType }), fileName);
  }
  return form;
}

/** Takes away what the oldest web view that the app is built for (Chromium 111) doesn't have. */
function forgetNewerFeatures(): void {
  const newer: [object, string[]][] = [
    [Map, ["groupBy"]],
    [Object, ["groupBy"]],
    [URL, ["canParse", "parse"]],
    [Promise, ["withResolvers", "try"]],
    [Array, ["fromAsync"]],
    [AbortSignal, ["any"]],
    [Set.prototype, ["union", "intersection", "difference", "symmetricDifference", "isSubsetOf", "isSupersetOf", "isDisjointFrom"]],
    [Object.getPrototypeOf(Object.getPrototypeOf([].values())), ["map", "filter", "take", "drop", "flatMap", "reduce", "toArray", "forEach", "some", "every", "find"]],
  ];
  for (const [owner, names] of newer) for (const name of names) Reflect.deleteProperty(owner, name);
  // An address of an app's own scheme has no host there: all of it is the path.
  for (const name of ["host", "hostname"] as const) {
    const { get } = Object.getOwnPropertyDescriptor(URL.prototype, name)!;
    Object.defineProperty(URL.prototype, name, {
      get(this: URL) {
        return /^(https?|wss?|ftp|file):$/.test(this.protocol) ? get!.call(this) : "";
      },
    });
  }
}

export const test = inBrowser.extend<{ app: AppOnPhone }>({
  app: async ({ page, services }: { page: Page; services: { url: string } }, use: (app: AppOnPhone) => Promise<void>) => {
    const app = new AppOnPhone(page, services.url);
    await app.control("reset");
    await app.switchOn();
    await use(app);
    expect([...app.unanswered], "Methods that the pretended phone doesn't answer").toEqual([]);
  },
});

export { expect };
