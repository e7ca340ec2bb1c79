/*
 * Declares the outcomes a listener can be told of when notifications are loaded.
 */
import type { Notifications } from "../../models/notification_response.ts";

export interface NotificationInterface {
  noInternet(): void;
  onGuestUser(): void;
  onNotificationError(): void;
  onNotificationSuccess(notifications: Notifications[]): void;
}
