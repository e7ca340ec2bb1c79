/*
 * Runs leaveSignIn on the app's shared navigator and compares the entry names that remain. Each
 * test begins with a page named offer-detail under two sign-in steps, so it shows whether the
 * steps leave alone or the whole stack is replaced.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../../testing/marketplace.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { NotificationManager } from "../../utils/notification/notification_manager.ts";
import { leaveSignIn, signInStep } from "./after_sign_in.tsx";

const navigator = NavigationUtil.navigatorKey;
const names = () => navigator.entries.map(({ name }) => name);

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  // The flag sits on a shared instance and would otherwise carry over from one test to the next.
  NotificationManager.instance.isLinkNavigation = false;
  navigator.replaceAll(null, { name: "offer-detail" });
  void navigator.push(null, { args: signInStep() });
  void navigator.push(null, { args: signInStep() });
});

test("without a place the customer is asked for it; with one the home page opens", async () => {
  await leaveSignIn(undefined, "OtpView");
  // The page that asks for the place is opened without a name, hence a single undefined.
  expect(names()).toEqual([undefined]);
  await LocationUtil.setDefaultLocation();
  await leaveSignIn(undefined, "OtpView");
  expect(names()).toEqual(["home-page"]);
});

test("a page that a link has opened stays, and hears who has signed in", async () => {
  await LocationUtil.setDefaultLocation();
  NotificationManager.instance.isLinkNavigation = true;
  // Listens before the call, since the event is fired while leaveSignIn runs.
  const heard = new Promise((resolve) => EventBusUtils.getInstance().on(GuestLoginInfo, resolve));
  await leaveSignIn(undefined, "OtpView");
  expect(names()).toEqual(["offer-detail"]);
  expect(await heard).toMatchObject({ isTrue: true });
});
