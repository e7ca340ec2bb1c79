import { any, type Codec, type Model, model, orNull, text } from "toolkit/model.ts";

const asText: Codec<string> = { read: String, write: any.write };

/** A category or a service that a search has found. */
export const SearchResult = model({
  /** Where it was found: "categories" or "services". */
  index: orNull(text),
  id: orNull(asText),
  name: orNull(asText),
  parent_id: orNull(asText),
  category_id: orNull(asText),
  category_name: orNull(text),
  publication_status: orNull(asText),
});
export type SearchResult = Model<typeof SearchResult>;
