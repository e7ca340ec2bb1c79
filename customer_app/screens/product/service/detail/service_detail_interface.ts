/*
 * The callbacks for a service page's two loads: the detail load can report failure, the ratings
 * load only success.
 */
import type { CategoryRatingReviewResponse } from "../../../../models/category_rating_review_response.ts";
import type { ServiceDetailResponse } from "../../../../models/service_detail_response.ts";

export interface ServiceDetailInterface {
  onNoInternet(): void;
  onServiceDetailLoadSuccess(reply: ServiceDetailResponse): void;
  onServiceDetailLoadError(): void;
  onCategoryRatingAndReviewLoadSuccess(reply: CategoryRatingReviewResponse): void;
}
