/*
 * Draws the root of the app and ties it to the phone. One navigator, held outside the component,
 * carries the pages: the first render opens the splash on it, and an effect that runs on mount
 * hooks up exit and back key, starts the services and hands over the unfinished deeds. Their news
 * goes through that same navigator.
 */
import { useEffect, useState } from "react";
import { exitApp, onBackKey } from "toolkit/app_life.ts";
import { useFieldInSight } from "toolkit/field_in_sight.ts";
import { MessagesView } from "toolkit/messages.tsx";
import { onMoment, watchPhone } from "toolkit/moments.ts";
import { NavigatorView, useBrowserBack } from "toolkit/navigator_view.tsx";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { deeds } from "./deeds/all.ts";
import { InitView } from "./screens/init_view.tsx";
import { DeepLinkManager } from "./utils/deeplink/deep_link_manager.ts";
import { EventsInitialization } from "./utils/events/events_initialization.ts";
import { NavigationUtil } from "./utils/navigation_util.tsx";
import { NotificationManager } from "./utils/notification/notification_manager.ts";

const navigator = NavigationUtil.navigatorKey;

/** Links first: the splash asks whether one has taken over. */
async function startServices(): Promise<void> {
  await DeepLinkManager.instance.initService();
  await NotificationManager.instance.initServices();
  await EventsInitialization.init();
}

export function CustomerApp() {
  // The initializer runs during the first render, before NavigatorView is drawn, so a page is
  // there at once. In an effect it would come only after an empty first draw.
  useState(() => navigator.open("page", <InitView />, { transition: "none" }));
  useBrowserBack(navigator);
  useFieldInSight();
  useEffect(() => {
    navigator.onExit = () => void exitApp();
    onBackKey(() => void navigator.back());
    void startServices();
    watchPhone();
    keepUnfinished({
      deeds,
      tell: async (news) => (await import("toolkit/news.tsx")).tellNews(navigator, news),
      pausesMs: [3000, 15_000, 60_000, 300_000],
    });
    onMoment(() => void carryOn());
  }, []);
  return (
    // On a wide window the app keeps the shape of a phone.
    <div className="relative mx-auto h-full max-w-[480px] overflow-hidden bg-white">
      <NavigatorView navigator={navigator} />
      <MessagesView navigator={navigator} />
    </div>
  );
}
