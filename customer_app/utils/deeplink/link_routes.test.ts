import type { ReactElement } from "react";
import { toast } from "toolkit/messages.tsx";
import { phoneTwin } from "toolkit/phone.ts";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createFlavour } from "../../flavour.ts";
import * as screens from "../../screens/screens.tsx";
import { NavigationUtil } from "../navigation_util.tsx";
import { NotificationManager } from "../notification/notification_manager.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";
import { DeepLinkManager } from "./deep_link_manager.ts";

const navigator = NavigationUtil.navigatorKey;
const notifications = NotificationManager.instance;

// Fake timers come first, so that delays in the navigation only pass when a test moves the clock.
// Emptying the four stored values signs the customer out.
beforeEach(async () => {
  vi.useFakeTimers();
  createFlavour({ VITE_BASE_URL: "http://localhost" });
  for (const key of ["is_logged_in", "user_id", "user_name", "remember"]) await SharedPreference.setValue(key, "");
  notifications.isLinkNavigation = false;
  toast.dismiss();
  // The splash carries the name "home-page", so a search for the shell by name would stop at it if
  // it were left below a real one.
  navigator.replaceAll("splash", { name: "home-page" });
});
afterEach(() => vi.useRealTimers());

/** The top page as "ScreenName route {props}". */
function shown(): string {
  // Finds the screen's name by comparing the component itself with the exports of `screens`, so a
  // page made from anything else reads "undefined". A page without a route name also shows
  // "undefined", in second place.
  const { name, content } = navigator.top!;
  if (content === "splash") return "splash";
  const { type, props } = content as ReactElement<object>;
  const screen = Object.entries(screens).find(([, component]) => component === type)?.[0];
  return `${screen} ${name} ${JSON.stringify(props)}`;
}

/**
 * All four values are needed to undo what `beforeEach` emptied. Order links depend on this: signed
 * out, the order link in the first table ends at home.
 */
async function signIn(): Promise<void> {
  const customer = { is_logged_in: "true", user_id: "1234", user_name: "Rafi", remember: "secret" };
  for (const [key, value] of Object.entries(customer)) await SharedPreference.setValue(key, value);
}

const host = "https://zelvo.example";

// Some rows show rules of reading a link. The host of a zxing link is matched in lower case, and
// its `url` parameter replaces the link that ids are read from. A path is matched as written, so
// "Offers" is unknown and leads home, as does "offers%", whose stray sign is kept. Leading "dl"
// parts are skipped; when nothing else is left, as in "/dl/", the splash stays. A missing group id
// becomes 0.
test.each<[link: string, screen: string]>([
  [`${host}/sub-category/42`, 'ServiceListView ServiceListView {"source":"from Link","categoryId":42,"serviceId":-999,"mode":"forServiceList"}'],
  [`${host}/dl/sub-category/222`, 'CarRentalHomeView CarRentalHomeView {"insideCity":true}'],
  [`${host}/sub-category/223`, 'CarRentalHomeView CarRentalHomeView {"insideCity":false}'],
  [
    `${host}/sub-category_service_detail/service-details/900?category_id=15`,
    'ServiceListView ServiceListView {"source":"from Link","categoryId":15,"serviceId":900,"mode":"forServiceDetail"}',
  ],
  [`${host}/sub-category_service_detail/service-details/900?category_id=221`, 'CarRentalHomeView CarRentalHomeView {"insideCity":true}'],
  [
    `${host}/sub-category_optionlist/service/901?category_id=15`,
    'ServiceListView ServiceListView {"source":"from Link","categoryId":15,"serviceId":901,"mode":"forServiceDetail"}',
  ],
  [`${host}/home`, 'LandingView home-page {"fromScreen":"Deeplink"}'],
  [`${host}/dl/service-group/15`, 'ServiceGroupView service-group {"source":"from Link","serviceGroupId":15}'],
  ["zxing://host_service_group", 'ServiceGroupView service-group {"source":"from Link","serviceGroupId":0}'],
  [`${host}/category-group/12`, 'CategoryGroupView category-group {"source":"from Link","isCategoryGroup":true,"masterCatId":12}'],
  [`${host}/master-category/5`, 'CategoryGroupView category-group {"source":"from Link","isCategoryGroup":false,"masterCatId":5}'],
  [`${host}/ongoing-order`, 'LandingView orderList {"initialIndex":2,"fromScreen":"from Link"}'],
  [`${host}/orders/55`, 'LandingView home-page {"fromScreen":"Deeplink"}'],
  [`${host}/vouchers`, "VoucherListView giftCards {}"],
  [`${host}/credit`, "CreditSummaryView zelvo-credit {}"],
  [`${host}/promotion?promo=EID%2024`, 'PromoListView promo {"source":"from Link","promoCode":"EID 24"}'],
  [
    `zxing://HOST_PROMOTION?url=${encodeURIComponent(`${host}/x?promo=EID`)}`,
    'PromoListView promo {"source":"from Link","promoCode":"EID"}',
  ],
  [`${host}/dl/dl/offers`, 'OfferListView offer-list {"from":"from Link"}'],
  [`${host}/zelvo-pay`, "ZpayDashBoardView zelvoPayHome {}"],
  [`${host}/Offers`, 'LandingView home-page {"fromScreen":"Deeplink"}'],
  [`${host}/offers%`, 'LandingView home-page {"fromScreen":"Deeplink"}'],
  [`${host}/dl/`, "splash"],
])("%s opens %s", async (link, screen) => {
  // Not awaited, so that the fake clock can move on while the link is still being followed.
  void DeepLinkManager.instance.checkUrl(link);
  await vi.advanceTimersByTimeAsync(200);
  // The first use of a screen loads it.
  await vi.waitFor(() => expect(shown()).toBe(screen), 10_000);
});

// A promotion link without a code belongs here too: it opens nothing and, unlike the others, says
// nothing.
test.each([
  ["subscriptions", "All Subscriptions"],
  ["utility", "Utility"],
  ["transport_ticket", "Transport Ticket"],
  ["movie_details", "Movie Detail"],
  ["movie_list", "Movie List"],
  ["promotion", undefined],
])("a link to %s opens nothing, says %s and leaves the way to the splash", async (key, text) => {
  await DeepLinkManager.instance.checkUrl(`${host}/${key}`);
  // `beforeEach` has dismissed any earlier message, so undefined really means that this link
  // showed none.
  expect(toast.current?.text).toBe(text);
  await vi.advanceTimersByTimeAsync(200);
  expect(shown()).toBe("splash");
  // If the flag stayed set after a link that opened nothing, the app would go on as if a link's
  // screen were still to close.
  expect(notifications.isLinkNavigation).toBe(false);
});

// The payload's values may be numbers or texts: `is_parent` 1 opens a category group and "0" a
// service list, while "2" opens nothing. Some types are matched by exact case, so "credit" opens a
// screen and "Credit" doesn't. A promo code is taken from the link inside `promo_code`, so a bare
// "EID" isn't enough. Ids that are missing or no number leave the splash in place.
test.each<[payload: Record<string, unknown>, screen: string]>([
  [{ event_type: "credit" }, "CreditSummaryView undefined {}"],
  [{ event_type: "Credit" }, "splash"],
  [{ event_type: "JOB", event_id: "55" }, 'OrderDetailsView orderDetail {"source":"from Link","jobId":"55"}'],
  [{ event_type: "job" }, "splash"],
  [{ event_type: "Category", event_id: "7", is_parent: 1 }, 'CategoryGroupView category-group {"source":"from Link","isCategoryGroup":false,"masterCatId":7}'],
  [
    { event_type: "category", event_id: "7", is_parent: "0" },
    'ServiceListView ServiceListView {"source":"from Link","categoryId":7,"serviceId":-999,"mode":"forServiceList"}',
  ],
  [{ event_type: "Category", event_id: "7", is_parent: "2" }, "splash"],
  [{ event_type: "Zelvo\\Dal\\CategoryGroup", event_id: "8" }, 'CategoryGroupView category-group {"source":"from Link","isCategoryGroup":true,"masterCatId":8}'],
  [{ event_type: "ServiceGroup", event_id: "9" }, 'ServiceGroupView service-group {"source":"from Link","serviceGroupId":9}'],
  [{ event_type: "ServiceGroup", event_id: "nine" }, "splash"],
  [{ event_type: "ExternalProject", openURL: "zelvo.example" }, 'CommonWebView service-group {"url":"https://zelvo.example"}'],
  [
    { event_type: "Zelvo\\Dal\\Service\\Service", event_id: "900", category_id: "15" },
    'ServiceListView ServiceListView {"source":"from Link","categoryId":15,"serviceId":900,"mode":"forServiceDetail"}',
  ],
  [{ event_type: "Promotion", promo_code: `${host}/?promo=EID` }, 'PromoListView promo {"source":"from Link","promoCode":"EID"}'],
  [{ event_type: "Promotion", promo_code: "EID" }, "splash"],
  [{ event_type: "info", event_id: "3", job_id: "55" }, 'SupportFeedbackView promo {"source":"from Link","jobId":55,"complainId":3}'],
  [{ event_type: "info", event_id: "3" }, "splash"],
  [{ event_type: "GiftCard" }, "VoucherListView giftCards {}"],
  [{}, "splash"],
])("the notification %j opens %s", async (payload, screen) => {
  // Without this the job row would not reach its order.
  await signIn();
  await notifications.onNotificationRoute(payload);
  // Looked at before the clock moves: the flag has to be right as soon as the route is chosen, not
  // only once the screen is up.
  expect(notifications.isLinkNavigation).toBe(screen !== "splash");
  await vi.advanceTimersByTimeAsync(200);
  expect(shown()).toBe(screen);
});

test("a notification's link opens outside first; a refused one ends there", async () => {
  const { launcher } = phoneTwin;
  await notifications.onNotificationRoute({ event_type: "GiftCard" }, "tel:16516");
  expect(launcher.opened).toEqual(["tel:16516"]);
  expect(notifications.isLinkNavigation).toBe(true);
  // The first screen was never closed, so the flag is lowered by hand; otherwise the last check
  // couldn't tell what the refused link did.
  notifications.isLinkNavigation = false;
  launcher.refuses = ["tel:"];
  // The refusal is thrown before the gift card route is tried, which is why the flag is still down
  // afterwards.
  await expect(notifications.onNotificationRoute({ event_type: "GiftCard" }, "tel:16516")).rejects.toThrow("Could not launch tel:16516");
  expect(notifications.isLinkNavigation).toBe(false);
});

test("closing a link's screen brings up a fresh shell; one that others removed does not", async () => {
  await notifications.onNotificationRoute({ event_type: "GiftCard" });
  await vi.advanceTimersByTimeAsync(200);
  // Going back from the link's screen is the normal way to close it. The shell that follows has no
  // route name and is the only entry, so the splash below is gone too.
  navigator.pop();
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toBe("LandingView undefined {}");
  expect(navigator.entries).toHaveLength(1);
  expect(notifications.isLinkNavigation).toBe(false);

  await notifications.onNotificationRoute({ event_type: "GiftCard" });
  await vi.advanceTimersByTimeAsync(200);
  // Here the link's screen goes because the whole stack was replaced. A shell opened now would
  // cover the page that the replacement put there; only the flag has to come down.
  navigator.replaceAll("splash");
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toBe("splash");
  expect(notifications.isLinkNavigation).toBe(false);
});

test("the home that a link opens has nothing under it, least of all the splash", async () => {
  await DeepLinkManager.instance.checkUrl(`${host}/home`);
  await vi.advanceTimersByTimeAsync(200);
  // No page is called "checkout", so this goes back as far as it can. Home stays on top only
  // because it is the single page; a splash left below would appear.
  NavigationUtil.popUntil("checkout");
  expect(shown()).toBe('LandingView home-page {"fromScreen":"Deeplink"}');
});

test("both reports of a link name the customer and the version", async () => {
  await SharedPreference.setValue("user_id", "");
  // The dots are taken out for the reports, so 3.0.10 becomes "3010".
  phoneTwin.version = "3.0.10";
  // Drops events recorded by earlier tests, so the list holds just the two of this link.
  phoneTwin.analytics.events = [];
  // No route is called "blog": the first report keeps the name that was asked for, and the second
  // tells where the link really landed, which is home.
  await DeepLinkManager.instance.checkUrl(`${host}/blog`);
  expect(phoneTwin.analytics.events).toMatchObject([
    { event: "app_open_deeplink", properties: { source_url: `${host}/blog`, page_name: "blog", app_version: "3010" } },
    { event: "app_open_deeplink_landing", properties: { source_url: `${host}/blog`, landing_page: "home", app_version: "3010" } },
  ]);
});
