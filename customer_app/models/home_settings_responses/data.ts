import { bool, looseInt, looseReal, looseText, maybe, type Model, model, optional, text } from "toolkit/model.ts";
import { Variables } from "./variables.ts";
import { Video } from "./vedio.ts";

/** Something on the home screen to tap: `HomeSettingsRouting` opens what it targets. */
export const Data = model({
  target_type: optional(looseText),
  target_id: optional(looseText),
  /** Where a targeted service belongs. */
  category_id: optional(looseText),
  name: optional(text),
  icon: optional(text),
  icon_png: optional(text),
  app_thumb: optional(text),
  thumb: optional(text),
  app_banner: optional(text),
  banner: optional(text),
  video: optional(Video),
  is_parent: optional(bool),
  is_flash: optional(looseInt),
  /** 1: `video` is shown in place of the banner. */
  is_video: optional(looseInt),
  height: optional(looseReal),
  valid_till: optional(looseText),
  voucher_code: optional(looseText),
  updated_at: optional(looseText),
  updated_at_timestamp: optional(looseText),
  ratio: optional(looseReal),
  package_name: optional(text),
  /** Of an "external_project". */
  link: optional(text),
  start_date: optional(looseText),
  end_date: optional(looseText),
  variables: maybe(Variables),
});
export type Data = Model<typeof Data>;
