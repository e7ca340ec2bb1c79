import { int, list, maybe, type Model, model, orNull, text } from "toolkit/model.ts";

/** One time slot of a day. */
export const Slots = model({
  id: ["id", orNull(int)],
  start: ["start", orNull(text)],
  end: ["end", orNull(text)],
  created_at: ["created_at", orNull(text)],
  /** "09:00:00-11:00:00"; what the services are told. */
  key: ["key", orNull(text)],
  /** What the customer reads. */
  value: ["value", orNull(text)],
  is_valid: ["is_valid", orNull(int)],
  /** Anything but 1: fully booked. */
  is_available: ["is_available", orNull(int)],
});
export type Slots = Model<typeof Slots>;

/** One offered day. */
export const Dates = model({
  /** "yyyy-MM-dd" */
  value: ["value", orNull(text)],
  slots: ["slots", maybe(list(Slots))],
});
export type Dates = Model<typeof Dates>;

export const ScheduleResponse = model({
  code: ["code", orNull(int)],
  message: ["message", orNull(text)],
  dates: ["dates", maybe(list(Dates))],
});
export type ScheduleResponse = Model<typeof ScheduleResponse>;

export function aSlot(known: Partial<Slots> = {}): Slots {
  return { id: null, start: null, end: null, created_at: null, key: null, value: null, is_valid: null, is_available: null, ...known };
}

export function aDay(value: string | null, slots?: Slots[]): Dates {
  return { value, slots };
}
