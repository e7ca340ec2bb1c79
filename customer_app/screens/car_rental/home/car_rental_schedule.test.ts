/*
 * Checks the days and times on offer for a car with a driver: which are made, which is chosen at
 * first, when a pick-up time counts as missed, and how a range is told. The clock is set before
 * dates are generated, because the first day and the times that have already begun are both worked
 * out from it.
 */
import { afterEach, expect, test } from "vitest";
import { clock } from "toolkit/clock.ts";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";
import { generateDateList, isMissed, offerDates, spokenTime } from "./car_rental_schedule.ts";

afterEach(() => clock.reset());

/**
 * The position names each time: times(0, 1) gives "slot 0", which is over, and "slot 1", which can
 * be had. An undefined isValid falls to the default of 1.
 */
const times = (...valid: (number | undefined)[]) => valid.map((isValid, at) => ({ key: `slot ${at}`, value: `time ${at}`, isValid }));

/**
 * offerDates changes the schedule in place, so the result is read from there. Later days are valid
 * whatever is passed here, which is why [0, 0] moves the choice to 2026-03-31.
 */
function offered(valid: (number | undefined)[], chosen: Partial<CategoryWiseOrderData> = {}) {
  clock.set("2026-03-30T12:00:00");
  const schedule: CategoryWiseOrderData = { availableDates: [], ...chosen };
  offerDates(schedule, generateDateList(times(...valid)));
  return [schedule.selectedDate?.value, schedule.selectedSlot?.key];
}

test("fifteen days from today on; only today's times can be over", () => {
  clock.set("2026-03-30T23:50:00");
  const dates = generateDateList(times(0, 1, undefined));
  // March 30 plus two is day 32, which rolls over to April 1.
  expect([dates.length, dates[0]!.value, dates[2]!.value]).toEqual([15, "2026-03-30", "2026-04-01"]);
  expect(dates[0]!.slots!.map(({ id, is_valid, is_available }) => [id, is_valid, is_available])).toEqual([[0, 0, 0], [1, 1, 1], [2, 1, 1]]);
  expect(dates[14]!.slots!.map(({ id, is_valid, is_available }) => [id, is_valid, is_available])).toEqual(Array(3).fill([undefined, 1, 1]));
});

test.each([
  ["the first time that can still be had", [0, 0, 1], {}, ["2026-03-30", "slot 2"]],
  ["tomorrow when today is over", [0, 0], {}, ["2026-03-31", "slot 0"]],
  ["what was chosen before", [1, 1], { selectedDate: { value: "2026-04-02" }, selectedSlot: { key: "slot 1" } }, ["2026-04-02", "slot 1"]],
  ["another one when that has passed", [0, 1], { selectedDate: { value: "2026-03-30" }, selectedSlot: { key: "slot 0" } }, ["2026-03-30", "slot 1"]],
])("chosen at first: %s", (_, valid, chosen, expected) => {
  expect(offered(valid, chosen)).toEqual(expected);
});

test.each([
  ["had begun as it was offered", "09:20", "10:59", false],
  ["had begun as it was offered, and has ended", "09:20", "11:00", true],
  ["has begun since it was offered", "08:50", "09:20", true],
  ["hasn't begun", "08:50", "08:59", false],
])("a pick-up time from nine to eleven that %s", (_, offeredAt, now, isOver) => {
  clock.set(`2026-03-30T${offeredAt}:00`);
  const [today] = generateDateList([{ key: "09:00:00-11:00:00", value: "9:00 AM-11:00 AM", isValid: 1 }]);
  // The clock moves only after the list is made, since a slot is marked as late while it is
  // generated. The same slot object must then be asked about: the mark goes by identity, and a
  // copy would have lost it.
  clock.set(`2026-03-30T${now}:00`);
  expect(isMissed(today!.value, today!.slots![0]!)).toBe(isOver);
});

test.each([
  ["10:00 AM-12:00 PM", { range: "10-12", half: "PM" }],
  ["9:30 AM-11:30 AM", { range: "9:30 AM-11:30 AM", half: "" }],
  ["in the morning", { range: "", half: "" }],
])("%s is told as %o", (value, told) => {
  expect(spokenTime(value)).toEqual(told);
});
