/*
 * Reads one category together with its secondary ones.
 */
import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Secondaries = model({ id: optional(int), parent_id: optional(int), name: optional(text) });
export type Secondaries = Model<typeof Secondaries>;

export const TrendingCategory = model({
  id: optional(int),
  name: optional(text),
  secondaries: maybe(list(Secondaries)),
});
export type TrendingCategory = Model<typeof TrendingCategory>;

/**
 * `category` is a single object, not a list, and both it and its `secondaries` may be missing, so
 * each needs its own check.
 */
export const TrendingCategoryResponse = model({
  code: optional(int),
  message: optional(text),
  category: maybe(TrendingCategory),
});
export type TrendingCategoryResponse = Model<typeof TrendingCategoryResponse>;
