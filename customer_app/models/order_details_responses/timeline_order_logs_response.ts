import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const User = model({
  name: optional(text),
  picture: optional(text),
  mobile: optional(text),
  /** "partner": the company; anything else is the expert. */
  type: optional(text),
});
export type User = Model<typeof User>;

/** A milestone of the order. */
export const Logs = model({
  /** "order_placed", "expert_assigned", "expert_on_the_way", "work_completed" and others. */
  status: optional(text),
  log: optional(text),
  /** The page that shows where the expert is. */
  liveTracker: optional(text),
  user: maybe(User),
  type: optional(text),
});
export type Logs = Model<typeof Logs>;

export const TimelineOrderLogsResponse = model({ code: optional(int), message: optional(text), logs: maybe(list(Logs)) });
export type TimelineOrderLogsResponse = Model<typeof TimelineOrderLogsResponse>;
