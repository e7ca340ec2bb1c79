/*
 * Lets the presenter report loading, a lost network and the replies without knowing the component
 * behind it, so a test can pass mocks.
 */
import type { Settings } from "../../models/home_settings_responses/home_settings_responses.ts";
import type { RatingResponse } from "../../models/rating_response.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

export interface HomeInterface {
  showLoader(isLoading: boolean): void;
  noInternet(): void;
  onHomeSettingsSuccess(settings: Settings): void;
  onHomeSettingsError(): void;
  onAdBannerSuccess(ads: GroupedAds): void;
  onRatingReviewShow(rating: RatingResponse): void;
}
