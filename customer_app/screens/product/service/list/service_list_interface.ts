import type { CategoryDetails } from "../../../../models/category_details_response.ts";
import type { CategoryRatingReviewResponse } from "../../../../models/category_rating_review_response.ts";
import type { Offers } from "../../../../models/offer_list_response.ts";
import type { Category } from "../../../../models/service_list_response.ts";
import type { GroupedAds } from "../../../ad_banner/model/ad_banner_response.ts";

export interface ServiceListInterface {
  onNoInternet(): void;
  onServiceListLoadSuccess(category: Category): void;
  onServiceListLoadError(): void;
  onUnavailableServiceArea(): void;
  onCategoryDetailsLoadSuccess(details: CategoryDetails): void;
  onCategoryRatingAndReviewLoadSuccess(reply: CategoryRatingReviewResponse): void;
  onOfferListSuccess(offers: Offers[]): void;
  onPromoAddSuccess(): void;
  onAdBannerSuccess(ads: GroupedAds): void;
}
