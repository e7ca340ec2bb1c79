import { int, list, maybe, type Model, model, optional, text } from "toolkit/model.ts";

/** One time slot of a day. */
export const Slots = model({
  id: optional(int),
  start: optional(text),
  end: optional(text),
  created_at: optional(text),
  /** "09:00:00-11:00:00"; what the services are told. */
  key: optional(text),
  /** What the customer reads. */
  value: optional(text),
  is_valid: optional(int),
  /** Anything but 1: fully booked. */
  is_available: optional(int),
});
export type Slots = Model<typeof Slots>;

/** The slot as an order names it. */
export const spanOf = ({ start, end }: Slots) => `${start}-${end}`;

/** One offered day. */
export const Dates = model({
  /** "yyyy-MM-dd" */
  value: optional(text),
  slots: maybe(list(Slots)),
});
export type Dates = Model<typeof Dates>;

export const ScheduleResponse = model({
  code: optional(int),
  message: optional(text),
  dates: maybe(list(Dates)),
});
export type ScheduleResponse = Model<typeof ScheduleResponse>;

export function aSlot(known: Partial<Slots> = {}): Slots {
  return { ...known };
}

export function aDay(value: string | undefined, slots?: Slots[]): Dates {
  return { value, slots };
}
