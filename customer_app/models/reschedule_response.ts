import { int, type Model, model, orNull, text } from "toolkit/model.ts";

export const RescheduleResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  /** The job that carries the new schedule; it may be another than before. */
  job_id: ["job_id", orNull(int)],
});
export type RescheduleResponse = Model<typeof RescheduleResponse>;
