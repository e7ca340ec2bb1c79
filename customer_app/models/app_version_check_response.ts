import { int, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** The notice of a newer version. The flags are 1 when true. */
export const AppUpdateData = model({
  title: ["title", orNull(text)],
  body: ["body", orNull(text)],
  imageLink: ["image_link", orNull(text)],
  hasUpdate: ["has_update", orNull(int)],
  isCritical: ["is_critical", orNull(int)],
});
export type AppUpdateData = Model<typeof AppUpdateData>;

export const AppVersionCheckResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  data: ["data", maybe(AppUpdateData)],
});
export type AppVersionCheckResponse = Model<typeof AppVersionCheckResponse>;
