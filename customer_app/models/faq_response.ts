import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Faqs = model({ question: optional(text), answer: optional(text) });
export type Faqs = Model<typeof Faqs>;

export const FaqResponse = model({ code: optional(int), message: optional(text), faqs: maybe(list(Faqs)) });
export type FaqResponse = Model<typeof FaqResponse>;
