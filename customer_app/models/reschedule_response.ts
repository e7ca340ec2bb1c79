import { int, type Model, model, optional, text } from "toolkit/model.ts";

export const RescheduleResponse = model({
  code: optional(int),
  message: optional(text),
  /** The job that carries the new schedule; it may be another than before. */
  job_id: optional(int),
});
export type RescheduleResponse = Model<typeof RescheduleResponse>;
