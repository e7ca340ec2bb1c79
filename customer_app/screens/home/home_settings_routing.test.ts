/*
 * Sends one item at a time through the routing and describes the page that is then on top of the
 * navigator. Each row pairs an item with the screen, route name and props it should lead to.
 * Storage and navigator are set anew before each row, so the rows don't depend on each other.
 */
import type { ReactElement } from "react";
import { beforeEach, expect, test } from "vitest";
import type { Data } from "../../models/home_settings_responses/data.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import * as screens from "../screens.tsx";
import { HomeSettingsRouting } from "./home_settings_routing.tsx";

const navigator = NavigationUtil.navigatorKey;

beforeEach(async () => {
  await SharedPreference.setValue("car_rental", "221");
  // The bottom page is a plain string, so an item that opens nothing leaves "home" as the result.
  navigator.replaceAll("home");
});

/** The top page as "ScreenName route {props}". */
function shown(): string {
  const { name, content } = navigator.top!;
  if (content === "home") return "home";
  const { type, props } = content as ReactElement<object>;
  // The screen is found by the identity of its component, so the rows use the names under which
  // screens.tsx exports them. A page pushed without a route name prints "undefined" in the second
  // place.
  const screen = Object.entries(screens).find(([, component]) => component === type)?.[0];
  return `${screen} ${name} ${JSON.stringify(props)}`;
}

// In the row with "toString" the type is no key of the table itself, so the master categories
// open. Its id "x" is no whole number and becomes undefined, which JSON leaves out, while an item
// without an id shows -999. The service group 221 opens as a group although the category 221 leads
// to car rental.
test.each<[item: Partial<Data>, screen: string]>([
  [{ target_type: "master_category", target_id: "3" }, 'CategoryGroupView category-group {"isCategoryGroup":false,"masterCatId":3,"source":"from Home"}'],
  [{ target_type: "master_category" }, 'CategoryGroupView category-group {"isCategoryGroup":false,"masterCatId":-999,"source":"from Home"}'],
  [{ target_type: "toString", target_id: "x" }, 'CategoryGroupView category-group {"isCategoryGroup":false,"source":"from Home"}'],
  [{ target_type: "category", target_id: "221" }, 'CarRentalHomeView CarRentalHomeView {"insideCity":true}'],
  [
    { target_type: "secondary_category", target_id: "15", name: "AC" },
    'ServiceListView ServiceListView {"source":"from Home","categoryId":15,"serviceId":-999,"name":"AC"}',
  ],
  [
    { target_type: "service", target_id: "55", category_id: "12", name: "Wash" },
    'ServiceListView ServiceListView {"source":"from Home","categoryId":12,"serviceId":55,"name":"Wash","mode":"forServiceDetail"}',
  ],
  [{ target_type: "service", target_id: "55", category_id: "223" }, 'CarRentalHomeView CarRentalHomeView {"insideCity":false}'],
  [{ target_type: "category_group", target_id: "11" }, 'CategoryGroupView category-group {"isCategoryGroup":true,"masterCatId":11,"source":"from Home"}'],
  [{ target_type: "service_group", target_id: "221" }, 'ServiceGroupView service-group {"source":"from Home","serviceGroupId":221}'],
  [{ target_type: "voucher", target_id: "31" }, 'OfferDetailsView offer-detail {"id":"31","source":"from Home","targetType":"voucher"}'],
  [{ target_type: "offer_list" }, 'OfferListView offer-list {"from":"from Home"}'],
  [{ target_type: "external_project", link: "zelvo.example/a" }, 'CommonWebView undefined {"url":"https://zelvo.example/a"}'],
  [{ target_type: "external_project", link: "http://zelvo.example" }, 'CommonWebView undefined {"url":"http://zelvo.example"}'],
  [{ target_type: "utility", target_id: "1" }, "home"],
])("%j opens %s", async (item, screen) => {
  // Several handlers check for car rental asynchronously, so their page is there only after the
  // await.
  await HomeSettingsRouting.onHomeSettingsItemClick(item);
  expect(shown()).toBe(screen);
});
