/*
 * The callbacks through which a loader of categories reports progress and outcome to its view.
 */
import type { Categories } from "../../../../models/category_group_response.ts";

export interface CategoryGroupInterface {
  showLoader(isLoading: boolean): void;
  onNoInternet(): void;
  onCategoryGroupLoadSuccess(categories: Categories[]): void;
  onCategoryGroupLoadError(): void;
}
