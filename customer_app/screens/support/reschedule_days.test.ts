/*
 * Runs `rescheduleDays` for three jobs against the same two days. What is offered is the same each
 * time; what counts as the present day and slot depends on the job.
 */
import { expect, test } from "vitest";
import { rescheduleDays } from "./reschedule_days.ts";

const slot = (id: number, start: string, end: string, is_valid = 1) => ({ id, start, end, is_valid });
/**
 * The first day has no valid slot and must vanish from the offer. The second keeps only slot 2,
 * yet its slot 1 can still be recognised as the present one.
 */
const days = [
  { value: "2024-05-02", slots: [slot(1, "9 AM", "11 AM", 0)] },
  { value: "2024-05-03", slots: [slot(1, "9 AM", "11 AM", 0), slot(2, "3 PM", "5 PM")] },
];

test.each([
  ["a slot that is over", { schedule_date: "2024-05-03", preferred_time: "9 AM-11 AM" }, "2024-05-03", 1],
  ["a day that isn't offered", { schedule_date: "2024-05-01", preferred_time: "3 PM-5 PM" }, undefined, undefined],
  ["a slot that isn't offered", { schedule_date: "2024-05-03", preferred_time: "7 PM-9 PM" }, "2024-05-03", undefined],
])("a job at %s can be moved to any valid slot; only its own passes for the present one", (_, job, date, slotId) => {
  const { availableDates, selectedDate, selectedSlot } = rescheduleDays(job, days);
  expect(availableDates.map(({ value, slots }) => [value, slots?.map(({ id }) => id)])).toEqual([["2024-05-03", [2]]]);
  expect([selectedDate?.value, selectedSlot?.id]).toEqual([date, slotId]);
});
