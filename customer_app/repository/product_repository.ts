import { type ModelCodec, realText } from "toolkit/model.ts";
import { CategoryDetailsResponse } from "../models/category_details_response.ts";
import { CategoryGroupResponse } from "../models/category_group_response.ts";
import { CategoryRatingReviewResponse } from "../models/category_rating_review_response.ts";
import { ServiceDetailResponse } from "../models/service_detail_response.ts";
import { ServiceGroupResponse } from "../models/service_group_response.ts";
import { ServiceListResponse } from "../models/service_list_response.ts";
import {
  type TrendingCategory,
  TrendingCategoryResponse,
} from "../models/trending_service_response/trending_service_response.ts";
import { LocationUtil } from "../utils/location_util.ts";
import { ApiClient, type Query } from "../utils/networking/api_client.ts";
import { handOver } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";

type Success<T> = (data: T) => void;
type Failure = (message: string) => void;

const somethingWrong = "Something went wrong";
const coordinate = (value: number | null | undefined) => (value === null || value === undefined ? undefined : realText(value));

/** What the marketplace offers. Each call ends in one of its callbacks; nothing is kept between calls. */
export class ProductRepository {
  /** The category groups, or all master categories with their children. */
  getCategories(
    isCategoryGroup: boolean,
    onFailure: Failure,
    onSuccess: Success<CategoryGroupResponse>,
    latitude: number | null,
    longitude: number | null,
  ): Promise<void> {
    const place = { lat: coordinate(latitude), lng: coordinate(longitude) };
    return isCategoryGroup
      ? load(CategoryGroupResponse, UrlUtils.categoryGroups, { ...place, with: "categories", for: "app", new: "new" }, onFailure, onSuccess)
      : load(CategoryGroupResponse, UrlUtils.masterCategories, { ...place, with: "children" }, onFailure, onSuccess);
  }

  getServiceGroup(
    onFailure: Failure,
    onSuccess: Success<ServiceGroupResponse>,
    latitude: number | null,
    longitude: number | null,
  ): Promise<void> {
    const query = { lat: coordinate(latitude), lng: coordinate(longitude), for: "app" };
    return load(ServiceGroupResponse, UrlUtils.serviceGroup, query, onFailure, onSuccess);
  }

  /** Hands over every readable reply, whatever its code: 404 says that the place isn't served. */
  async getServices(
    categoryId: number,
    latitude: number | null | undefined,
    longitude: number | null | undefined,
    onSuccess: Success<ServiceListResponse>,
    { onFailure }: { onFailure?: Failure } = {},
  ): Promise<void> {
    let place = { latitude, longitude };
    if (coordinate(latitude) === undefined || coordinate(longitude) === undefined) {
      place = await LocationUtil.setDefaultLocation();
    }
    const reply = await read(
      ServiceListResponse,
      UrlUtils.services(categoryId, place.latitude!, place.longitude!),
      undefined,
      (message) => onFailure?.(message),
    );
    if (reply) onSuccess(reply);
  }

  getServiceDetail(
    serviceId: number,
    onFailure: Failure,
    onSuccess: Success<ServiceDetailResponse>,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    return load(ServiceDetailResponse, UrlUtils.serviceDetail(serviceId, latitude, longitude), undefined, onFailure, onSuccess);
  }

  getCategoryRatingAndReview(
    categoryId: number,
    onFailure: Failure,
    onSuccess: Success<CategoryRatingReviewResponse>,
  ): Promise<void> {
    return load(CategoryRatingReviewResponse, UrlUtils.categoryRatingAndReview(categoryId), undefined, onFailure, onSuccess);
  }

  getCategoryDetails(categoryId: number, onFailure: Failure, onSuccess: Success<CategoryDetailsResponse>): Promise<void> {
    return load(CategoryDetailsResponse, UrlUtils.categoryDetails(categoryId), undefined, onFailure, onSuccess);
  }

  async getTrendingCategories(
    latitude: number | null,
    longitude: number | null,
    onFailure: Failure,
    onSuccess: Success<TrendingCategory>,
  ): Promise<void> {
    const query = { name: "trending", lat: coordinate(latitude), lng: coordinate(longitude) };
    await load(TrendingCategoryResponse, UrlUtils.categoryGroups, query, onFailure, ({ category, message }) =>
      category ? onSuccess(category) : onFailure(message ?? somethingWrong),
    );
  }
}

interface Reply {
  code?: number;
  message?: string;
}

/** Gives nothing when the call failed or its reply can't be read: the failure has been told then. */
async function read<T>(form: ModelCodec<T>, url: string, query: Query | undefined, onFailure: Failure): Promise<T | undefined> {
  try {
    return form.fromJson(await ApiClient.get(url, query));
  } catch (error) {
    onFailure(error instanceof Error ? error.message : String(error));
    return undefined;
  }
}

async function load<T extends Reply>(
  form: ModelCodec<T>,
  url: string,
  query: Query | undefined,
  onFailure: Failure,
  onSuccess: Success<T>,
): Promise<void> {
  await handOver(form, ApiClient.get(url, query), onFailure, onSuccess, somethingWrong);
}
