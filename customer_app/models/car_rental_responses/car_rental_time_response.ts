import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** A time of the day at which a car can come. */
export const Times = model({
  key: optional(text),
  /** "10:00 AM-12:00 PM" */
  value: optional(text),
  /** 0: not today any more. */
  isValid: optional(int),
});
export type Times = Model<typeof Times>;

export const CarRentalTimeResponse = model({ code: optional(int), message: optional(text), times: maybe(list(Times)) });
export type CarRentalTimeResponse = Model<typeof CarRentalTimeResponse>;
