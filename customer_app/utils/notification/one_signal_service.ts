import { oneSignal } from "toolkit/one_signal.ts";
import { push } from "toolkit/push.ts";
import { Config } from "../config.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";
import { NotificationManager } from "./notification_manager.ts";

/** The second way of push messages. Addresses customers by their user id. Nothing here rejects. */
export class OneSignalService {
  static readonly instance = new OneSignalService();

  async initService(): Promise<void> {
    await quietly(async () => {
      await oneSignal.start(Config.oneSignalAppId);
      await oneSignal.setUser((await SharedPreference.getValue("user_id")) ?? "-999");
      // The taps first: the answer to the question for permission can be long in coming. Firebase's messages need it, too.
      await oneSignal.onOpened(({ data, link }) => void NotificationManager.instance.onNotificationRoute(data, link));
      await (Config.oneSignalAppId ? oneSignal : push).askPermission();
    });
  }

  setExternalUserId(userId: string): Promise<void> {
    return quietly(() => oneSignal.setUser(userId));
  }

  removeExternalUserId(): Promise<void> {
    return quietly(() => oneSignal.removeUser());
  }

  setSMSNumber(number: string): Promise<void> {
    return quietly(() => oneSignal.setSmsNumber(number));
  }
}

async function quietly(step: () => Promise<void>): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.warn("OneSignal:", error instanceof Error ? error.name : "failed");
  }
}
