/*
 * Loads the trending categories and runs text searches on Algolia, reporting both to a view. The
 * stored location is read first in init, since the trending request uses its coordinates and each
 * search filters by its id. A search asks the categories index, then the services index, and joins
 * the hits without duplicates. A counter shared by searching and dropping decides whether an
 * answer still counts when it comes.
 */
import type { LocationModel } from "../../models/location_model.ts";
import { ProductRepository } from "../../repository/product_repository.ts";
import { AlgoliaInitManager } from "../../utils/algolia_init_manager.ts";
import { ListUtils } from "../../utils/list_utils.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SearchResult } from "./search_result.ts";
import type { ServiceSearchInterface } from "./service_search_interface.ts";

/** What may be found in each index. */
const filters = {
  categories: "publication_status=1 AND parent_id>0 AND total_services>0",
  services: "publication_status=1",
};
type Index = keyof typeof filters;

export class ServiceSearchPresenter {
  private readonly view: ServiceSearchInterface;
  private readonly onLoading: (isLoading: boolean) => void;
  private readonly repository = new ProductRepository();
  private location: LocationModel | undefined;
  /**
   * Each search keeps the number it was given and compares it when its answer comes. With "ac" as
   * 1 and "clean" as 2, a late answer to "ac" finds 2 here and is ignored.
   */
  private newestSearch = 0;

  constructor(view: ServiceSearchInterface, onLoading: (isLoading: boolean) => void) {
    this.view = view;
    this.onLoading = onLoading;
  }

  async init(): Promise<void> {
    this.location = await SharedPreference.getLocationData();
    await this.getTrendingCategories();
  }

  async getTrendingCategories(): Promise<void> {
    const isOnline = await Network.instance.checkNetwork();
    // Online, this turns the loading mark on until the reply comes. Offline, it turns it off and
    // nothing is requested.
    this.onLoading(isOnline);
    if (!isOnline) return;
    const { latitude = null, longitude = null } = this.location ?? {};
    const reply = await this.repository.getTrendingCategories({ latitude, longitude });
    this.onLoading(false);
    if (reply.ok && reply.data.category) this.view.onTrendingServiceLoadingSuccess(reply.data.category);
    else this.view.onTrendingServiceLoadingFailure();
  }

  /** Only the newest search reaches the view: a slow one must not bring back the results of an older text. */
  async searchOnAlgolia(query: string): Promise<void> {
    const search = ++this.newestSearch;
    try {
      const found = [...(await this.searchIndex("categories", query)), ...(await this.searchIndex("services", query))];
      const results = ListUtils.removeDuplicateFromServiceSearchResult(found);
      if (search === this.newestSearch) this.view.refresh(results);
    } catch {
      // An outdated search fails silently too, or it would put an error over newer results.
      if (search === this.newestSearch) this.view.onSearchLost();
    }
  }

  /** Whatever is still on its way is no longer wanted. */
  dropSearches(): void {
    // Raises the number without giving it to a search, so neither results nor a failure get
    // through. The requests themselves aren't cancelled.
    this.newestSearch++;
  }

  private async searchIndex(index: Index, query: string): Promise<SearchResult[]> {
    const request = {
      indexName: index,
      query,
      facetFilters: [`locations:${this.location?.locationId ?? null}`],
      attributesToRetrieve: ["id", "parent_id", "category_id", "category_name", "name", "publication_status"],
      filters: filters[index],
      hitsPerPage: 3,
    };
    // One request goes out per call, so the first result is the only one to read.
    const { results } = await AlgoliaInitManager.instance.algolia.search({ requests: [request] });
    return this.getSearchResults(index, results[0]);
  }

  private getSearchResults(index: Index, reply: object | undefined): SearchResult[] {
    const hits = reply && "hits" in reply && Array.isArray(reply.hits) ? reply.hits : [];
    // The index comes last so that it wins over a field of that name in the hit. The view later
    // decides by it what to open.
    return hits.map((hit) => SearchResult.fromJson({ ...hit, index }));
  }
}
