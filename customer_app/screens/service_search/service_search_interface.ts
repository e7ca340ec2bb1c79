/*
 * What the search presenter reports to its view: trending categories, search results, and the
 * failure to get either.
 */
import type { TrendingCategory } from "../../models/trending_service_response/trending_service_response.ts";
import type { SearchResult } from "./search_result.ts";

export interface ServiceSearchInterface {
  onTrendingServiceLoadingSuccess(category: TrendingCategory): void;
  onTrendingServiceLoadingFailure(): void;
  refresh(results: SearchResult[]): void;
  /** The last search got no answer. */
  onSearchLost(): void;
}
