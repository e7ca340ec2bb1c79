import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

const Webp = model({ size52: ["52x52", optional(text)] });

export const IconPngSizes = model({ webp: maybe(Webp), original: maybe(Webp) });
export type IconPngSizes = Model<typeof IconPngSizes>;

/** A category that customers can open. */
export const Children = model({
  id: optional(int),
  name: optional(text),
  thumb: optional(text),
  app_thumb: optional(text),
  icon_png: optional(text),
  icon_png_hover: optional(text),
  icon_png_active: optional(text),
  icon: optional(text),
  icon_hover: optional(text),
  is_auto_sp_enabled: optional(int),
  slug: optional(text),
  icon_png_sizes: maybe(IconPngSizes),
  icon_png_hover_sizes: maybe(IconPngSizes),
});
export type Children = Model<typeof Children>;

/** A master category or a category group. */
export const Categories = model({
  id: optional(int),
  name: optional(text),
  icon_png: optional(text),
  icon_png_hover: optional(text),
  icon_png_active: optional(text),
  app_thumb: optional(text),
  app_banner: optional(text),
  is_auto_sp_enabled: optional(int),
  slug: optional(text),
  icon_png_sizes: maybe(IconPngSizes),
  icon_png_hover_sizes: maybe(IconPngSizes),
  children: maybe(list(Children)),
});
export type Categories = Model<typeof Categories>;

export const CategoryGroupResponse = model({
  code: optional(int),
  message: optional(text),
  categories: maybe(list(Categories)),
});
export type CategoryGroupResponse = Model<typeof CategoryGroupResponse>;
