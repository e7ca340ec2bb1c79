/*
 * Asks the marketplace for its categories, services and ratings. Each method starts a GET and
 * hands the pending call to `ask` with the model that reads it, so a refusal or a failed call
 * comes back as a `Reply` instead of being thrown. Group and category lists send the place as
 * query values by way of `placeTexts`, while the service list and detail have it built into the
 * address.
 */
import { CategoryDetailsResponse } from "../models/category_details_response.ts";
import { CategoryGroupResponse } from "../models/category_group_response.ts";
import { CategoryRatingReviewResponse } from "../models/category_rating_review_response.ts";
import { ServiceDetailResponse } from "../models/service_detail_response.ts";
import { ServiceGroupResponse } from "../models/service_group_response.ts";
import { ServiceListResponse } from "../models/service_list_response.ts";
import { TrendingCategoryResponse } from "../models/trending_service_response/trending_service_response.ts";
import { LocationUtil } from "../utils/location_util.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { ask, type Reply } from "./reply.ts";

/** What the marketplace offers. Nothing is kept between calls. */
export class ProductRepository {
  /** The category groups, or all master categories with their children. */
  getCategories({ isCategoryGroup, ...place }: Place & { isCategoryGroup: boolean }): Promise<Reply<CategoryGroupResponse>> {
    // `isCategoryGroup` is taken out of the argument first, so it picks the address but isn't
    // sent. Both answers are read by the one model and must fit it.
    const call = isCategoryGroup
      ? ApiClient.get(UrlUtils.categoryGroups, { ...placeTexts(place), with: "categories", for: "app", new: "new" })
      : ApiClient.get(UrlUtils.masterCategories, { ...placeTexts(place), with: "children" });
    return ask(CategoryGroupResponse, call);
  }

  getServiceGroup(place: Place): Promise<Reply<ServiceGroupResponse>> {
    return ask(ServiceGroupResponse, ApiClient.get(UrlUtils.serviceGroup, { ...placeTexts(place), for: "app" }));
  }

  /** Refuses with code 404 where the place isn't served. */
  async getServices({ categoryId, latitude, longitude }: Place & { categoryId: number }): Promise<Reply<ServiceListResponse>> {
    // Compared with null, so a coordinate of 0 counts as a place. With latitude 23.8 and longitude
    // null, both come from the default location: the two are never mixed.
    const isPlaced = latitude !== null && longitude !== null;
    const place = isPlaced ? { latitude, longitude } : await LocationUtil.setDefaultLocation();
    return ask(ServiceListResponse, ApiClient.get(UrlUtils.services(categoryId, place.latitude!, place.longitude!)));
  }

  /**
   * Needs both coordinates as numbers: unlike `getServices`, it has no default location to fall
   * back on.
   */
  getServiceDetail(asked: { serviceId: number; latitude: number; longitude: number }): Promise<Reply<ServiceDetailResponse>> {
    const { serviceId, latitude, longitude } = asked;
    return ask(ServiceDetailResponse, ApiClient.get(UrlUtils.serviceDetail(serviceId, latitude, longitude)));
  }

  getCategoryRatingAndReview({ categoryId }: { categoryId: number }): Promise<Reply<CategoryRatingReviewResponse>> {
    return ask(CategoryRatingReviewResponse, ApiClient.get(UrlUtils.categoryRatingAndReview(categoryId)));
  }

  getCategoryDetails({ categoryId }: { categoryId: number }): Promise<Reply<CategoryDetailsResponse>> {
    return ask(CategoryDetailsResponse, ApiClient.get(UrlUtils.categoryDetails(categoryId)));
  }

  getTrendingCategories(place: Place): Promise<Reply<TrendingCategoryResponse>> {
    // The same address as the groups in `getCategories`, asked by name and read by a model of its
    // own.
    return ask(TrendingCategoryResponse, ApiClient.get(UrlUtils.categoryGroups, { name: "trending", ...placeTexts(place) }));
  }
}
