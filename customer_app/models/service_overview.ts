/*
 * Reads a service's overview as a title over components, each with its own description.
 */
import { list, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { textList } from "./text_list.ts";

/**
 * A missing or null `value` reads as an empty list, so it can be looped over without a check.
 */
export const Description = model({ type: optional(text), value: textList });
export type Description = Model<typeof Description>;

/** A titled list of points. */
export const Components = model({
  title: optional(text),
  description: maybe(Description),
  short_description: optional(text),
});
export type Components = Model<typeof Components>;

export const OverView = model({ title: optional(text), components: maybe(list(Components)) });
export type OverView = Model<typeof OverView>;
