/*
 * Pins down how date and slot texts are read, written and compared with the current time. The
 * first table holds the clock at one moment and calls one method per row. The second test moves
 * the phone through several time zones and expects the same answers in each, because a visit's day
 * and hour are counted in Dhaka. It also takes in the rental date list and the call rule, which
 * have to agree with `DateTimeUtils` about what today is.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { generateDateList } from "../screens/car_rental/home/car_rental_schedule.ts";
import { isCallable } from "../screens/order_details/call_rule.ts";
import { DateTimeUtils as Dates } from "./date_time_utils.ts";

// Half an hour before midnight on the last day of a month: a slot of one hour runs into the next
// day, and tomorrow falls in another month. The text names no zone, so it is local time, and the
// rows that compare it with Dhaka's clock need a run at UTC+6.
beforeEach(() => clock.set("2026-05-31T23:30:15"));
afterEach(() => {
  clock.reset();
  // Puts the time zone back, or the zone of the last phone would leak into later tests.
  vi.unstubAllEnvs();
});

/**
 * The methods that take a timestamp count in seconds, while `getTime` gives milliseconds.
 */
const seconds = (local: string) => new Date(local).getTime() / 1000;

// Each call is wrapped in a function because the table is built before `beforeEach` sets the
// clock; a direct call would see the real time. In the "time left" row, 31 May 23:30:15 to 3 June
// 05:00:45 is 2 days, 5 hours, 30 minutes and 30 seconds, and the seconds are dropped.
test.each<[what: string, actual: () => unknown, expected: unknown]>([
  ["a slot in words", () => Dates.to12HourRange("11:00:00-13:00:00"), "11 - 1 PM"],
  ["a lone time is no slot", () => Dates.to12HourRange("10:00:00"), "Invalid time range"],
  ["three times are no slot", () => Dates.to12HourRange("10:00:00-11:00:00-12:00:00"), "Invalid time range"],
  ["no slot to split", () => Dates.convertRangeToTimeOnlyIso("soon"), ["soon", "soon"]],
  [
    "slot times of the cart are kept in UTC",
    () => Dates.isoToCustomTimeRange("1970-01-01T09:00:00.000Z", "1970-01-01T11:00:00.000Z"),
    "09:00:00-11:00:00",
  ],
  ["a slot over midnight", () => Dates.formatCurrentTimeToTimeSlot(), "23:30:15-00:30:15"],
  ["a slot that has begun", () => Dates.isScheduleAvailable("2026-05-31", "23:30:00-23:59:00"), false],
  ["a slot about to begin", () => Dates.isScheduleAvailable("2026-05-31", "23:31:00-23:59:00"), true],
  ["no slot chosen", () => Dates.isScheduleAvailable("2026-05-31", null), false],
  ["an order's time that has come", () => Dates.hasBegun("2026-05-31", "11:30 PM-1:30 AM"), true],
  ["an order's time that is about to come", () => Dates.hasBegun("2026-05-31", "11:31 PM-1 AM"), false],
  ["an order's time at midnight", () => Dates.hasBegun("2026-06-01", "12 AM-2 AM"), false],
  ["an order for some time today", () => Dates.hasBegun("2026-05-31", "Any time"), false],
  ["an order for some time yesterday", () => Dates.hasBegun("2026-05-30", undefined), true],
  ["an order for no day", () => Dates.hasBegun(undefined, "9 AM-11 AM"), false],
  ["a time that has begun isn't over", () => Dates.hasEnded("2026-05-31", "22:00:00-23:31:00"), false],
  ["a time whose end has come", () => Dates.hasEnded("2026-05-31", "9:30 PM-11:30 PM"), true],
  ["a time that goes past midnight isn't over before", () => Dates.hasEnded("2026-05-31", "22:00:00-00:00:00"), false],
  ["a time that went past midnight yesterday", () => Dates.hasEnded("2026-05-30", "23:00:00-01:00:00"), true],
  ["no time of today is over before midnight", () => Dates.hasEnded("2026-05-31", undefined), false],
  ["today", () => Dates.getFormattedDate(seconds("2026-05-31T01:00:00")), "TODAY"],
  ["yesterday", () => Dates.getFormattedDate(seconds("2026-05-30T01:00:00")), "YESTERDAY"],
  ["tomorrow is not named across months", () => Dates.getFormattedDate(seconds("2026-06-01T01:00:00")), "01 Jun"],
  ["a time beyond all time", () => Dates.getFormattedTime(1e15), "1000000000000000"],
  ["a pattern", () => Dates.formattedDate(" 2026-09-05 00:05:00 ", "yyyy-MM-dd HH:mm:ss", "h:mm a MMM dd, yyyy"), "12:05 AM Sep 05, 2026"],
  ["a text that doesn't fit stays", () => Dates.formattedDate("5 May", "yyyy-MM-dd", "d MMM"), "5 May"],
  ["31 February stays", () => Dates.formattedDate("2026-02-31", "yyyy-MM-dd", "d MMM"), "2026-02-31"],
  ["a date alone is local", () => Dates.getWeekDayFromDate("2026-05-31"), "Sunday"],
  ["today's midnight", () => Dates.isTheDateIsToday("2026-05-31"), true],
  ["today's midnight in UTC is another", () => Dates.isTheDateIsToday("2026-05-30T18:00:00Z"), false],
  ["time left", () => Dates.getOfferRemainingTime("2026-06-03T05:00:45"), "2d 5h 30m"],
  ["time gone", () => Dates.getOfferRemainingTime("2026-05-30T20:25:15"), "-1d -3h -5m"],
])("%s", (_, actual, expected) => expect(actual()).toEqual(expected));

/** Each is a day further in one of them than in another, or an hour of the same day. */
const phones = ["Asia/Dhaka", "Asia/Dubai", "Asia/Kuala_Lumpur", "America/New_York"];

test.each(phones)("a visit's day and hour are Dhaka's for a phone in %s, too", (zone) => {
  vi.stubEnv("TZ", zone);
  // One moment in three spellings. The two without a zone are taken as Dhaka time, so 00:30 on 12
  // March is 18:30 UTC on 11 March, whatever zone the phone is in.
  const moments = ["2026-03-12 00:30:00", "2026-03-12T00:30:00", "2026-03-11T18:30:00.000Z"].map((text) => Dates.momentOf(text).getTime());
  expect(moments).toEqual(Array(3).fill(Date.UTC(2026, 2, 11, 18, 30)));
  const isExpertCallable = (schedule_date: string) =>
    isCallable({ status: "expert_assigned", user: { mobile: "+8801700000000" } }, { schedule_date, status: "Accepted" } as any, false);
  // Sets the clock to a Dhaka time and gathers what each method answers then, so that one
  // comparison covers them all.
  const seen = (now: string) => {
    clock.set(`${now}+06:00`);
    return {
      today: [Dates.formatCurrentDateToTimeSlot(), generateDateList([])[0]!.value, Dates.isTheDateIsToday("2026-03-12")],
      hour: Dates.formatCurrentTimeToTimeSlot(),
      isOffered: ["00:15:00", "00:45:00", "23:45:00"].map((begins) => Dates.isScheduleAvailable("2026-03-12", `${begins}-23:59:00`)),
      hasBegun: ["12:15 AM-2 AM", "12:45 AM-2 AM", "11:45 PM-1 AM", "Any time"].map((span) => Dates.hasBegun("2026-03-12", span)),
      canCall: ["2026-03-13", "2026-03-14"].map(isExpertCallable),
    };
  };
  const [yes, no] = [true, false];
  // At 00:30 the 00:15 slot has begun, but those at 00:45 and 23:45 are still on offer. An expert
  // can be called for a visit on the 13th, the next day, but not for one on the 14th.
  expect(seen("2026-03-12T00:30:00")).toEqual({
    ...{ today: ["2026-03-12", "2026-03-12", yes], hour: "00:30:00-01:30:00", isOffered: [no, yes, yes] },
    ...{ hasBegun: [yes, no, no, no], canCall: [yes, no] },
  });
  // Late on the same day only the 23:45 slot is left. "Any time" still hasn't begun, because a
  // span that can't be read counts as the end of its day.
  expect(seen("2026-03-12T23:30:00")).toEqual({
    ...{ today: ["2026-03-12", "2026-03-12", yes], hour: "23:30:00-00:30:00", isOffered: [no, no, yes] },
    ...{ hasBegun: [yes, yes, no, no], canCall: [yes, no] },
  });
  // The first moment of the 13th: the 12th is no longer today, and "Any time" has now begun, since
  // reaching the exact moment counts. The fields left out here aren't compared.
  expect(seen("2026-03-13T00:00:00")).toMatchObject({ today: ["2026-03-13", "2026-03-13", no], hasBegun: [yes, yes, yes, yes] });
});
