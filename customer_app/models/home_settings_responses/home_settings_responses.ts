import { int, list, looseInt, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { Data } from "./data.ts";
import { Sections } from "./sections.ts";

export const Settings = model({
  /** From top to bottom. */
  sections: maybe(list(Sections)),
  pop_up: maybe(Data),
  updated_at: optional(looseText),
  /** Tells a new home from one that is known already. */
  updated_at_timestamp: optional(looseText),
  min_order_amount_for_emi: optional(looseInt),
});
export type Settings = Model<typeof Settings>;

export const SettingsResponse = model({ code: optional(int), message: optional(text), settings: maybe(Settings) });
export type SettingsResponse = Model<typeof SettingsResponse>;
