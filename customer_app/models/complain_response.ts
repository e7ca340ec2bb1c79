import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Presets = model({ id: optional(int), name: optional(text), category_id: optional(int) });
export type Presets = Model<typeof Presets>;

/** A kind of complaint, with the usual ones of it. */
export const Complains = model({ id: optional(int), name: optional(text), presets: maybe(list(Presets)) });
export type Complains = Model<typeof Complains>;

export const ComplainResponse = model({
  code: optional(int),
  message: optional(text),
  complains: maybe(list(Complains)),
  accessor_id: optional(int),
});
export type ComplainResponse = Model<typeof ComplainResponse>;
