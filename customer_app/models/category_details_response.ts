import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { textList } from "./text_list.ts";

export const Description = model({ type: optional(text), value: textList });
export type Description = Model<typeof Description>;

/** A titled list of points. */
export const CategoryDetailsComponents = model({
  title: optional(text),
  description: maybe(Description),
  short_description: optional(text),
});
export type CategoryDetailsComponents = Model<typeof CategoryDetailsComponents>;

export const Overview = model({
  title: optional(text),
  components: {
    read: (value: unknown) => maybe(list(CategoryDetailsComponents)).read(value) ?? [],
    write: list(CategoryDetailsComponents).write,
  },
});
export type Overview = Model<typeof Overview>;

export const CategoryDetailsFaqs = model({ question: optional(text), answer: optional(text) });
export type CategoryDetailsFaqs = Model<typeof CategoryDetailsFaqs>;

export const Partnership = model({ short_description: optional(text), images: textList, title: optional(text) });
export type Partnership = Model<typeof Partnership>;

/** What is told of a category beside its services. */
export const CategoryDetails = model({
  id: optional(int),
  service_title: optional(text),
  overview: maybe(Overview),
  details: optional(text),
  partnership: maybe(Partnership),
  faqs: maybe(list(CategoryDetailsFaqs)),
});
export type CategoryDetails = Model<typeof CategoryDetails>;

export const CategoryDetailsResponse = model({
  code: optional(int),
  message: optional(text),
  category: maybe(CategoryDetails),
});
export type CategoryDetailsResponse = Model<typeof CategoryDetailsResponse>;
