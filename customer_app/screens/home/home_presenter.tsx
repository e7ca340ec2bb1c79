/*
 * Fetches what the home shows and reports it to the view given to the constructor. loadAll starts
 * four loads that don't wait for each other, so the view must take their results in any order.
 * Settings and ads are asked for without a session, profile and rating just for a signed-in
 * customer with a network. The profile ends in the storage, while the rating is stored and then
 * shown.
 */
import { RatingResponse } from "../../models/rating_response.ts";
import { HomeRepository } from "../../repository/home_repository.ts";
import { OrderRepository } from "../../repository/order_repository.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { Network } from "../../utils/networking/network.ts";
import { signedIn } from "../../utils/signed_in.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { storeProfile } from "../../utils/sign_in.ts";
import { AdBannerData } from "../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../ad_banner/repository/ad_banner_repository.ts";
import { CategoryGroupView, InboxView } from "../screens.tsx";
import type { HomeInterface } from "./home_interface.ts";

/** Guests are not asked for, and what only customers have fails silently. */
const hasCustomer = async () => (await Network.instance.checkNetwork()) && (await signedIn()) !== undefined;

export class HomePresenter {
  private readonly view: HomeInterface;
  private readonly repository = new HomeRepository();
  private readonly profileRepository = new ProfileRepository();
  private readonly orderRepository = new OrderRepository();
  private readonly adBannerRepository = new AdBannerRepository();

  constructor(view: HomeInterface) {
    this.view = view;
  }

  /** All that the home shows besides the customer's open business, side by side. */
  loadAll(): void {
    void this.getHomeSettings();
    void this.getAdBanner();
    void this.getProfile();
    void this.getCustomerRating();
  }

  /**
   * The loader starts after the location is found, as the request needs the coordinates. The
   * repository can yield several replies to one request, so the view may hear of success or
   * failure more than once per load.
   */
  async getHomeSettings(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    const { latitude, longitude } = await LocationUtil.checkLocation();
    this.view.showLoader(true);
    const place = { latitude: latitude!, longitude: longitude! };
    for await (const reply of this.repository.getHomeSettings(place)) {
      if (reply.ok && reply.data.settings) this.view.onHomeSettingsSuccess(reply.data.settings);
      else this.view.onHomeSettingsError();
    }
  }

  async getAdBanner(): Promise<void> {
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition(await this.adBannerRepository.getAdBanners("home")));
  }

  /**
   * A failed reply or one without a profile leaves the stored profile as it is.
   */
  async getProfile(): Promise<void> {
    if (!(await hasCustomer())) return;
    const reply = await this.profileRepository.getProfileData();
    if (reply.ok && reply.data.profile) await storeProfile(reply.data.profile);
  }

  async getCustomerRating(): Promise<void> {
    if (!(await hasCustomer())) return;
    const reply = await this.orderRepository.getCustomerRating();
    if (reply.ok) await this.onRating(reply.data);
  }

  /**
   * A reply without settings is dropped, though an empty list passes. Both writes end before the
   * view is told, so whoever reads the storage from then on finds the new rating. Stars of 4 are
   * stored as "4", missing ones as an empty text.
   */
  private async onRating(rating: RatingResponse): Promise<void> {
    if (!rating.settings) return;
    await Promise.all([
      SharedPreference.setDataAsObject(RatingResponse.toJson(rating), "rating"),
      SharedPreference.setValue("user_rating", String(rating.customer?.rating ?? "")),
    ]);
    this.view.onRatingReviewShow(rating);
  }

  /**
   * The id -999 is also what the routing uses for an item that names no master category.
   */
  goToCategoryGroup(): void {
    void NavigationUtil.goToNextScreen(<CategoryGroupView isCategoryGroup={false} masterCatId={-999} />);
  }

  goToNotificationView(): void {
    void NavigationUtil.goToNextScreen(<InboxView />, { routeName: "inboxView" });
  }
}
