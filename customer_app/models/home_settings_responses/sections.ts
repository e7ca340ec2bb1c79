import { bool, list, looseInt, looseReal, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { Data } from "./data.ts";

export const Sections = model({
  /** What it looks like: "slider", "banner", "menu", "grid" and so on. */
  item_type: optional(text),
  item_id: optional(looseText),
  name: optional(text),
  data: maybe(list(Data)),
  updated_at: optional(looseText),
  updated_at_timestamp: optional(looseText),
  height: optional(looseReal),
  /** Height by width of its banners. */
  ratio: optional(looseReal),
  show_timer: optional(bool),
  timer_end: optional(looseText),
  timer_end_timestamp: optional(looseText),
  is_flash: optional(looseInt),
});
export type Sections = Model<typeof Sections>;
