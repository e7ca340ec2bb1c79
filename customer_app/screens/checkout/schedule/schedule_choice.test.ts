import { afterEach, beforeEach, expect, test } from "vitest";
import { clock } from "toolkit/clock.ts";
import type { Slots } from "../../../models/schedule_response.ts";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";
import { ScheduleChoice } from "./schedule_choice.ts";

const today = "2026-03-12";
const tomorrow = "2026-03-13";

/** One slot per letter: "v" can be had, "o" is over, "b" is booked. */
const slots = (letters: string): Slots[] =>
  [...letters].map((letter, at) => ({
    id: at + 1,
    key: `${at + 10}:00:00-${at + 11}:00:00`,
    value: `slot ${at + 1}`,
    is_valid: letter === "o" ? 0 : 1,
    is_available: letter === "b" ? 0 : 1,
  }));

const everySlot = () => true;

const offer = (...days: [string, Slots[]][]): CategoryWiseOrderData => ({
  availableDates: days.map(([value, offered]) => ({ value, slots: offered })),
});

beforeEach(() => clock.set(`${today}T12:30:00`));
afterEach(() => clock.reset());

test.each([
  { day: today, offered: "oovv", opensAt: "slot 3", tapped: 0, gives: "slot 3" },
  { day: tomorrow, offered: "oovv", opensAt: "slot 1", tapped: 1, gives: "slot 2" },
  { day: today, offered: "obvv", opensAt: "slot 3", tapped: 3, gives: "slot 4" },
  { day: today, offered: "vov", opensAt: "slot 1", tapped: 2, gives: "slot 3" },
  { day: tomorrow, offered: "bbv", opensAt: "slot 3", tapped: 0, gives: "slot 3" },
  { day: tomorrow, offered: "bb", opensAt: undefined, tapped: 1, gives: undefined },
])("$day with $offered opens at $opensAt; tapping slot $tapped gives $gives", ({ day, offered, opensAt, tapped, gives }) => {
  const choice = new ScheduleChoice(offer([day, slots(offered)]), everySlot);
  expect(choice.slot?.value).toBe(opensAt);
  choice.selectSlot(choice.slots[tapped]!);
  expect(choice.slot?.value).toBe(gives);
});

test("the earlier choice is shown again, also when it is booked out by now", () => {
  const data = offer([today, slots("ov")], [tomorrow, slots("vbv")]);
  data.selectedDate = { value: tomorrow };
  data.selectedSlot = { id: 2, value: "slot 2" };
  const choice = new ScheduleChoice(data, everySlot);
  expect([choice.date?.value, choice.slot?.value]).toEqual([tomorrow, "slot 2"]);
  expect(choice.isUnchanged).toBe(true);
  choice.selectDate(choice.dates[0]!);
  expect([choice.slot?.value, choice.isUnchanged]).toEqual(["slot 2", false]);
});

test("what is picked stays so when the days are read anew, until it is over", () => {
  const choice = new ScheduleChoice(offer([today, slots("vvvv")], [tomorrow, slots("vvvv")]), everySlot);
  choice.selectDate(choice.dates[1]!);
  choice.selectSlot(choice.slots[1]!);
  choice.offerAnew([{ value: tomorrow, slots: slots("vvvv") }]);
  expect([choice.date?.value, choice.slot?.value, choice.problemOf()]).toEqual([tomorrow, "slot 2", undefined]);
  clock.set(`${tomorrow}T11:30:00`);
  expect(choice.problemOf()).toBe("This time has passed. Please choose another.");
  choice.offerAnew([{ value: tomorrow, slots: slots("oovv") }]);
  // Nobody is given a time that they haven't chosen.
  expect([choice.date?.value, choice.slot, choice.problemOf()]).toEqual([tomorrow, undefined, "Please choose a time."]);
});

test("slots without ids are told apart by their times", () => {
  const data = offer([tomorrow, slots("vvv").map((slot) => ({ ...slot, id: undefined }))]);
  data.selectedDate = { value: tomorrow };
  data.selectedSlot = data.availableDates[0]!.slots![2];
  expect(new ScheduleChoice(data, everySlot).slot?.value).toBe("slot 3");
});

test("what isn't listed leaves the stored days, and so do days left empty", () => {
  const data = offer([today, slots("oo")], [tomorrow, slots("ov")]);
  const choice = new ScheduleChoice(data, (slot) => slot.is_valid === 1, { dropsEmptyDays: true });
  expect(data.availableDates.map((day) => [day.value, day.slots?.length])).toEqual([[tomorrow, 1]]);
  expect(choice.slot?.value).toBe("slot 2");
});
