import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

export const Comments = model({
  id: optional(int),
  comment: optional(text),
  /** "customer", or somebody of the support. */
  commentator_type: optional(text),
  created_at: optional(text),
  prettified_date: optional(text),
  commentator_name: optional(text),
  commentator_picture: optional(text),
});
export type Comments = Model<typeof Comments>;

export const ComplainCategory = model({ id: optional(int), name: optional(text) });
export type ComplainCategory = Model<typeof ComplainCategory>;

export const Preset = model({
  id: optional(int),
  name: optional(text),
  category_id: optional(int),
  complain_category: maybe(ComplainCategory),
});
export type Preset = Model<typeof Preset>;

/** A complaint with what has been said about it. */
export const Complain = model({
  id: optional(int),
  status: optional(text),
  complain: optional(text),
  accessor_id: optional(int),
  job_id: optional(int),
  customer_id: optional(int),
  /** "yyyy-MM-dd HH:mm:ss" */
  created_at: optional(text),
  complain_preset_id: optional(int),
  comments: maybe(list(Comments)),
  code: optional(text),
  preset: maybe(Preset),
});
export type Complain = Model<typeof Complain>;

export const ComplainInfoResponse = model({ code: optional(int), message: optional(text), complain: maybe(Complain) });
export type ComplainInfoResponse = Model<typeof ComplainInfoResponse>;
