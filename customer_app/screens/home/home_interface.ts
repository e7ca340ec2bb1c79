import type { Settings } from "../../models/home_settings_responses/home_settings_responses.ts";
import type { Orders } from "../../models/order_response.ts";
import type { PaymentDueResponse } from "../../models/payment_due_response.ts";
import type { RatingResponse } from "../../models/rating_response.ts";
import type { GroupedAds } from "../ad_banner/model/ad_banner_response.ts";

export interface HomeInterface {
  showLoader(isLoading: boolean): void;
  noInternet(): void;
  onHomeSettingsSuccess(settings: Settings): void;
  onHomeSettingsError(): void;
  onAdBannerSuccess(ads: GroupedAds): void;
  onPaymentDueSuccess(due: PaymentDueResponse): void;
  onPaymentDueError(message: string): void;
  onOrderSuccess(orders: Orders[]): void;
  onOrderError(): void;
  onRatingReviewShow(rating: RatingResponse): void;
}
