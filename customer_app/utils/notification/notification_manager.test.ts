/*
 * Drives the notification services through `phoneTwin`: the tests deliver and tap messages there
 * and read back the topics, the user and the notifications it has recorded. `onNotificationRoute`
 * is replaced for all tests, so a tap is judged by the arguments it hands on and no screen opens.
 * The services start once, and the first test counts on nobody having signed in before it.
 */
import { phoneTwin } from "toolkit/phone.ts";
import { beforeAll, expect, test, vi } from "vitest";
import { createFlavour } from "../../flavour.ts";
import { saveLoginInformation } from "../sign_in.ts";
import { FCMService } from "./fcm_service.ts";
import { NotificationManager } from "./notification_manager.ts";

const { push, notifications, oneSignal } = phoneTwin;
const route = vi.spyOn(NotificationManager.instance, "onNotificationRoute").mockResolvedValue();

beforeAll(async () => {
  createFlavour({ VITE_BASE_URL: "http://localhost", VITE_APP_NAME: "Zelvo", VITE_APPLICATION_ID: "app.test" });
  await NotificationManager.instance.initServices();
});

test("customers are addressed by their number while they are signed in", async () => {
  // `initService` falls back to "-999" when the store holds no user id.
  expect(oneSignal.user).toBe("-999");
  await saveLoginInformation({ id: 1234, name: "Rafi", mobile: "+8801700000000" });
  // `saveLoginInformation` starts the subscription without waiting for it, so the topic is polled
  // for.
  await vi.waitFor(() => expect(push.topics).toEqual(["customer_1234"]));
  expect(oneSignal).toMatchObject({ user: "1234", smsNumber: "+8801700000000" });
  await FCMService.instance.unSubscribeUserFromFCM(1234);
  expect(push.topics).toEqual([]);
  expect(oneSignal.user).toBeUndefined();
});

test("messages that come in meanwhile are shown, the newest alone, without a picture that can't be had", async () => {
  push.deliver({ data: {} });
  // The picture's address is a local port where no server is expected. The failed download may
  // cost the picture, but not the message.
  push.deliver({ title: "Eid", body: "20% off", picture: "http://127.0.0.1:1/eid.png", data: { event_type: "GiftCard" } });
  await vi.waitFor(() =>
    expect(notifications.shown).toEqual([
      {
        id: 1111,
        channel: "customer_channel",
        title: "Eid",
        body: "20% off",
        ticker: "Zelvo Notification",
        payload: '{"event_type":"GiftCard"}',
        picture: undefined,
      },
    ]),
  );
  notifications.tap();
  expect(route).toHaveBeenLastCalledWith({ event_type: "GiftCard" }, undefined);
});

test("a tap leads on, whichever service the message came from", () => {
  const data = { event_type: "job", event_id: "5", link: "https://zelvo.example" };
  push.tap({ data });
  expect(route).toHaveBeenLastCalledWith(data, data.link);
  // The link beside the data wins over the one inside it. In the tap before, there was only
  // `data.link` to hand on.
  oneSignal.tap({ data, link: "https://other.example" });
  expect(route).toHaveBeenLastCalledWith(data, "https://other.example");
});
