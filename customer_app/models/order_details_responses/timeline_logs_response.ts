import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** Anything that was recorded of the order. */
export const Logs = model({
  created_at: optional(text),
  created_by_name: optional(text),
  log: optional(text),
  /** Unix seconds. */
  timestamp: optional(int),
  type: optional(text),
  color_code: optional(text),
});
export type Logs = Model<typeof Logs>;

export const TimelineLogsResponse = model({ code: optional(int), message: optional(text), logs: maybe(list(Logs)) });
export type TimelineLogsResponse = Model<typeof TimelineLogsResponse>;
