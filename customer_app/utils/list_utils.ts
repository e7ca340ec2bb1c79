import type { LocationModel } from "../models/location_model.ts";

/** Each name once: at the place of its first entry, with the data of its last. */
function lastByName<T extends { name?: string | null }>(entries: readonly T[]): T[] {
  return [...new Map(entries.map((entry) => [entry.name ?? "", entry])).values()];
}

export class ListUtils {
  static removeDuplicateFromServiceSearchResult<T extends { name?: string | null }>(results: readonly T[]): T[] {
    return lastByName(results);
  }

  static removeDuplicateFromLocationModel(locations: readonly LocationModel[]): LocationModel[] {
    return lastByName(locations);
  }
}
