/*
 * Keeps a short history of opened search results in the shared preferences, as one JSON text under
 * one key. Adding appends without cutting, while loading cuts the list and writes it back.
 */
import { list } from "toolkit/model.ts";
import { ListUtils } from "../../utils/list_utils.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { SearchResult } from "./search_result.ts";

const key = "recent_search";
const shownAtMost = 5;

/** What the customer opened from the search, kept oldest first. */
export const recentSearches = {
  /** The newest few, newest first. Settles what `add` has left over. */
  async load(): Promise<SearchResult[]> {
    // The list is oldest first, so the cut keeps its end: of A to F, B to F stay.
    const newest = (await stored()).slice(-shownAtMost);
    await store(newest);
    return newest.toReversed();
  },

  async add(result: SearchResult): Promise<void> {
    await store([...(await stored()), result]);
  },

  clear(): Promise<unknown> {
    return SharedPreference.removeSharedPreferenceItemUsingKey(key);
  },
};

async function stored(): Promise<SearchResult[]> {
  try {
    const results = list(SearchResult).read(JSON.parse((await SharedPreference.getValue(key)) ?? "[]"));
    return ListUtils.removeDuplicateFromServiceSearchResult(results);
  } catch {
    // A text that can't be parsed or read as a list gives an empty history, not an error.
    return [];
  }
}

async function store(results: SearchResult[]): Promise<void> {
  await SharedPreference.setValue(key, JSON.stringify(results.map(SearchResult.toJson)));
}
