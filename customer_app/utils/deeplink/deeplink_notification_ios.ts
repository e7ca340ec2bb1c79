/*
 * Takes links and notification data that arrive as window events and passes them to
 * `DeepLinkManager` or `FCMService`. Both channels share one receiver, which goes by the call's
 * `method` and not by the channel it came through. Nothing is received until the channel's
 * initialize method has run.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import { FCMService } from "../notification/fcm_service.ts";
import { DeepLinkManager } from "./deep_link_manager.ts";

/** A call of the native side: an event on the window, named like its channel. */
interface MethodCall {
  method?: string;
  arguments?: unknown;
}

/** Links and notification data that the native side hands over itself. */
export class DeeplinkNotificationIOS {
  static readonly instance = new DeeplinkNotificationIOS();

  initializeDeeplinkChannel(): void {
    this.listen("deeplink");
  }

  initializeNotificationChannel(): void {
    this.listen("notification");
  }

  private listen(channel: string): void {
    const name = `${FlavourConfig.text("application_id")}/${channel}`;
    // Run this once per channel: each run adds a new function, so a second one would handle every
    // call twice. Without a window to listen on, nothing happens.
    globalThis.addEventListener?.(name, (event) => this.didReceive(event as MethodCall));
  }

  private didReceive(call: MethodCall): void {
    if (call.method === "didRecieveNotificationDeeplink") this.deeplinkDataChecker(String(call.arguments));
    if (call.method === "didRecieveNotificationFromIOS") this.notificationDataChecker(call.arguments);
  }

  deeplinkDataChecker(link: string): void {
    // A text that is no URL makes `checkUrl` reject; it ends here as a warning.
    DeepLinkManager.instance.checkUrl(link).catch((error) => console.warn("Link of the native side:", error.name));
  }

  notificationDataChecker(data: unknown): void {
    if (typeof data === "object" && data !== null) FCMService.instance.onTapNotification({ data: { ...data } });
  }
}
