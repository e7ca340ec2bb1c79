import type { ReactElement } from "react";
import { wait } from "toolkit/clock.ts";
import { type Entry, Navigator, type Opened, type RouteName } from "toolkit/navigator.ts";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { CarRentalDataManager } from "../screens/car_rental/order_journey_manager/car_rental_data_manager.ts";
import { CarRentalHomeView, LandingView, ZpayDashBoardView } from "../screens/screens.tsx";
import { NotificationManager } from "./notification/notification_manager.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

interface PageOptions {
  routeName?: RouteName;
  /** The page's arguments. Kept by reference, so that later pages can write into it. */
  data?: Record<string, unknown>;
}

/** How the app moves between its screens. */
export class NavigationUtil {
  /** The one navigator of the app and its wallet. */
  static readonly navigatorKey = new Navigator("Main Navigator");

  /** What the customer looks at, to be compared after a wait: a page, or one tab of the shell. */
  static get shownScreen(): unknown {
    const page = NavigationUtil.navigatorKey.topPage;
    return page?.args.tab ?? page;
  }

  /** Gives what the screen is closed with. */
  static goToNextScreen(screen: ReactElement, { routeName, data }: PageOptions = {}): Promise<unknown> {
    return NavigationUtil.navigatorKey.push(screen, { name: routeName, args: data });
  }

  static pushReplacement(current: Entry, screen: ReactElement, routeName: RouteName): void {
    NavigationUtil.navigatorKey.replace(current, screen, { name: routeName });
  }

  static goToNextScreenWithFading(screen: ReactElement): Promise<unknown> {
    return NavigationUtil.navigatorKey.push(screen, { transition: "fade" });
  }

  static goReplacingToNextScreenWithFading(current: Entry, screen: ReactElement): void {
    NavigationUtil.navigatorKey.replace(current, screen, { transition: "fade" });
  }

  static pushAndRemoveUntilWithFading(screen: ReactElement, routeName: RouteName): void {
    NavigationUtil.navigatorKey.replaceAll(screen, { name: routeName, transition: "fade" });
  }

  static pushAndRemoveUntilToZelvoPayHome(): void {
    NavigationUtil.pushAndRemoveUntilWithFading(<ZpayDashBoardView />, "zelvoPayHome");
  }

  static goToNoInternetView(): Promise<unknown> {
    return NavigationUtil.navigatorKey.push(<NoInternetView />, { transition: "quickSlide" });
  }

  /** Down to the page of that name, or to the first. */
  static popUntil(routeName: RouteName | undefined): void {
    NavigationUtil.navigatorKey.popUntil(({ name }) => name !== undefined && name === routeName);
  }

  static getCurrentPath(): string | undefined {
    return NavigationUtil.navigatorKey.top?.name;
  }

  /**
   * Opens the target of a link or a notification. Closing it brings up a fresh shell, whatever lay below;
   * a target that others removed or replaced has been left for a new place already.
   */
  static async goToNextScreenFromLink(
    screen: ReactElement,
    { routeName, isFromDeeplink = false }: { routeName?: RouteName; isFromDeeplink?: boolean } = {},
  ): Promise<void> {
    await wait(isFromDeeplink ? 200 : 0);
    const opened: Opened = NavigationUtil.navigatorKey.open("page", screen, { name: routeName, transition: "fade" });
    const { how } = await opened.closed;
    NotificationManager.instance.isLinkNavigation = false;
    if (how === "popped") NavigationUtil.navigatorKey.replaceAll(<LandingView />, { transition: "platform" });
  }

  static async goToNextScreenFromLinkClearingHistory(landingView: ReactElement): Promise<void> {
    await wait(200);
    NavigationUtil.navigatorKey.replaceAll(landingView, { name: "orderList" });
  }

  /** Opens car rental when the category belongs to it. True when it did. */
  static async checkCarRentalCategory(categoryId: string, { isFromLink = false } = {}): Promise<boolean> {
    const carRental = (await SharedPreference.getValue("car_rental")) ?? "221";
    const insideCity = (await SharedPreference.getValue("inside_city")) ?? "222";
    const outsideCity = (await SharedPreference.getValue("outside_city")) ?? "223";
    if (![carRental, insideCity, outsideCity].includes(categoryId)) return false;
    const isInside = categoryId === insideCity || categoryId === carRental;
    if (isFromLink) NavigationUtil.navigateToCarRentalFromLink(isInside);
    else void NavigationUtil.navigateToCarRental(isInside);
    return true;
  }

  static async navigateToCarRental(insideCity: boolean): Promise<void> {
    await NavigationUtil.goToNextScreen(<CarRentalHomeView insideCity={insideCity} />, { routeName: "CarRentalHomeView" });
    CarRentalDataManager.instance.clearOrderData();
  }

  static navigateToCarRentalFromLink(insideCity: boolean): void {
    void NavigationUtil.goToNextScreenFromLink(<CarRentalHomeView insideCity={insideCity} />, {
      routeName: "CarRentalHomeView",
      isFromDeeplink: true,
    });
  }
}
