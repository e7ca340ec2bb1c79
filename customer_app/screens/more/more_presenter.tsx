import type { RouteName } from "toolkit/navigator.ts";
import type { ReactElement } from "react";
import { packageVersion } from "toolkit/device.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { goToPolicy, goToTerms } from "../../utils/legal_pages.tsx";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import {
  AddressListView,
  CreditSummaryView,
  HelpView,
  LandingView,
  OfferListView,
  ProfileView,
  PromoListView,
  ReferralView,
  RequestListView,
} from "../screens.tsx";
import type { MoreInterface } from "./more_interface.ts";

export class MorePresenter {
  private readonly view: MoreInterface;
  private readonly repository = new ProfileRepository();
  /** Reads what the screen that has just closed may have stored. */
  private readonly refresh: () => void;

  constructor(view: MoreInterface, refresh: () => void) {
    this.view = view;
    this.refresh = refresh;
  }

  async getProfile(): Promise<void> {
    const reply = await this.repository.getProfileData();
    if (reply.ok && reply.data.profile) this.view.onProfileSuccess(reply.data.profile);
  }

  async getVersion(): Promise<void> {
    const version = await packageVersion().catch(() => undefined);
    if (version) this.view.onVersionSuccess(version);
  }

  readonly goToProfile = () => this.open(<ProfileView />, "ProfileView");
  readonly goToCreditSummary = () => this.open(<CreditSummaryView />, "CreditSummaryView");
  readonly goToAddresses = () => this.open(<AddressListView />, "AddressListView");
  readonly goToRequestList = () => this.open(<RequestListView />, "RequestListView");
  readonly goToPromos = () => this.open(<PromoListView source="fromMoreView" />, "PromoListView");
  readonly goToReferral = () => this.open(<ReferralView source="fromMoreView" />, "ReferralView");
  readonly goToOffers = () => this.open(<OfferListView from="fromMoreView" />, "OfferListView");
  readonly goToHelp = () => this.open(<HelpView />, "help");

  readonly goToOrderList = () =>
    void NavigationUtil.navigatorKey.replaceAll(<LandingView initialIndex={2} fromScreen="fromMoreView" />, { name: "orderList" });

  readonly goToTerms = goToTerms;
  readonly goToPolicy = goToPolicy;

  private async open(screen: ReactElement, routeName: RouteName): Promise<void> {
    await NavigationUtil.goToNextScreen(screen, { routeName });
    this.refresh();
  }
}
