/*
 * Opens the screen that a link or notification asks for and answers whether the link now leads the
 * way. A screen laid on top by `open` gives true. Replacing the history, showing a message or
 * finding no promo code gives false. Category links first ask `checkCarRentalCategory`, which may
 * open a rental screen instead.
 */
import type { RouteName } from "toolkit/navigator.ts";
import type { ReactElement } from "react";
import { toast } from "toolkit/messages.tsx";
import { openAfterSignIn } from "../../screens/login/after_sign_in.tsx";
import {
  CategoryGroupView,
  CommonWebView,
  CreditSummaryView,
  LandingView,
  OfferListView,
  OrderDetailsView,
  PromoListView,
  ServiceGroupView,
  ServiceListView,
  SupportFeedbackView,
  VoucherListView,
} from "../../screens/screens.tsx";
import { NavigationUtil } from "../navigation_util.tsx";
import { SharedPreference } from "../shared_preference/shared_preference.ts";

const source = "from Link";

/** True: a screen opens, and the link leads the way until it closes. */
type Opens = boolean;

/**
 * Doesn't wait for the navigation, so true comes back while the screen is still on its way.
 */
function open(screen: ReactElement, routeName?: RouteName): Opens {
  void NavigationUtil.goToNextScreenFromLink(screen, { routeName, isFromDeeplink: true });
  return true;
}

/**
 * Leaves the current page in place; false tells the caller that no screen will close later.
 */
function say(text: string): Opens {
  toast.show(text);
  return false;
}

/** The screens that links and notifications open. */
export class DeeplinkRouter {
  static readonly instance = new DeeplinkRouter();

  async goToSecondaryCategory(categoryId: number): Promise<Opens> {
    // True means the car rental screen has been opened already, so the service list must not be
    // laid over it.
    if (await NavigationUtil.checkCarRentalCategory(String(categoryId), { isFromLink: true })) return true;
    const list = <ServiceListView source={source} categoryId={categoryId} serviceId={-999} mode="forServiceList" />;
    return open(list, "ServiceListView");
  }

  async goToServiceDetail(categoryId: number, serviceId: number): Promise<Opens> {
    if (await NavigationUtil.checkCarRentalCategory(String(categoryId), { isFromLink: true })) return true;
    // Same screen and route name as for a whole category; the real service id and the mode make it
    // show one service.
    const list = <ServiceListView source={source} categoryId={categoryId} serviceId={serviceId} mode="forServiceDetail" />;
    return open(list, "ServiceListView");
  }

  /** The only screen, as everywhere: whoever goes back to the shell looks for the first one. */
  goToHome(): Opens {
    NavigationUtil.pushAndRemoveUntilWithFading(<LandingView fromScreen="Deeplink" />, "home-page");
    return false;
  }

  goToServiceGroup(serviceGroupId: number): Opens {
    return open(<ServiceGroupView source={source} serviceGroupId={serviceGroupId} />, "service-group");
  }

  /**
   * A group id of 0 means there is no group, and `masterCatId` is used instead: 0 with
   * `masterCatId` 5 opens the same screen as `goToMasterCategories(5)`. The screen gets either id
   * in its `masterCatId` prop, and `isCategoryGroup` tells which kind it is.
   */
  goToCategoryGroup(categoryGroupId: number, { masterCatId = 0 } = {}): Opens {
    const isCategoryGroup = categoryGroupId !== 0;
    const id = isCategoryGroup ? categoryGroupId : masterCatId;
    return open(<CategoryGroupView source={source} isCategoryGroup={isCategoryGroup} masterCatId={id} />, "category-group");
  }

  goToMasterCategories(masterCategoryId: number): Opens {
    return open(<CategoryGroupView source={source} isCategoryGroup={false} masterCatId={masterCategoryId} />, "category-group");
  }

  async goToOnGoingOrders(): Promise<Opens> {
    // Clears the history like the way home does, so there is no link screen to close and the
    // answer is false.
    await NavigationUtil.goToNextScreenFromLinkClearingHistory(<LandingView initialIndex={2} fromScreen={source} />);
    return false;
  }

  async goToOrderDetail(jobId: string): Promise<Opens> {
    // Kept as a function because it either runs at once for a signed-in customer or is handed to
    // `openAfterSignIn`. If that doesn't take it, the link ends at home.
    const openOrder = () => open(<OrderDetailsView source={source} jobId={jobId} />, "orderDetail");
    if (await SharedPreference.isLoggedIn()) return openOrder();
    // Whoever goes to look for the code in their messages finds such links there.
    return openAfterSignIn(openOrder) ? false : this.goToHome();
  }

  goToVoucher(): Opens {
    return open(<VoucherListView />, "giftCards");
  }

  /** The marketplace's credit, not the wallet. */
  goToWallet(): Opens {
    return open(<CreditSummaryView />, "zelvo-credit");
  }

  goToCredit(): Opens {
    // Opens the same screen as `goToWallet` but gives it no route name, so it can't be found by
    // one.
    return open(<CreditSummaryView />);
  }

  /** The wallet is the only screen left: nothing hands back from it. */
  goToZelvoPay(): Opens {
    NavigationUtil.pushAndRemoveUntilToZelvoPayHome();
    return false;
  }

  goToPromo(promoCode: string | undefined): Opens {
    // Only a missing code stops here; an empty one still opens the list.
    if (promoCode === undefined) return false;
    return open(<PromoListView source={source} promoCode={promoCode} />, "promo");
  }

  goToOfferList(): Opens {
    return open(<OfferListView from={source} />, "offer-list");
  }

  goToComplainDetail(complainId: number, jobId: number): Opens {
    // Shares the route name "promo" with the promo list, so a search by that name can meet either
    // screen.
    return open(<SupportFeedbackView source={source} jobId={jobId} complainId={complainId} />, "promo");
  }

  goToExternalLink(address: string): Opens {
    const url = /^https?:\/\//.test(address) ? address : `https://${address}`;
    return open(<CommonWebView url={url} />, "service-group");
  }

  /**
   * These have no screen to open: each shows its text as a message and answers false.
   */
  goToAllSubscription = () => say("All Subscriptions");
  goToUtility = () => say("Utility");
  goToTransportTicket = () => say("Transport Ticket");
  goToMovieDetail = () => say("Movie Detail");
  goToMovieList = () => say("Movie List");
}
