/*
 * Follows one order through `keepTimes`, `untoldTimes` and `forgetTimes`, with the order's own
 * time changed between the questions.
 */
import { clock } from "toolkit/clock.ts";
import { expect, test } from "vitest";
import { Job } from "../models/order_details_responses/job_details_response.ts";
import { forgetTimes, keepTimes, untoldTimes } from "./chosen_times.ts";

const [monday, wednesday] = ["2024-05-06", "2024-05-08"];
const balcony = { serviceId: 703, serviceName: "Balcony Cleaning", date: monday, time: "9 AM-11 AM" };
const windows = { serviceId: 704, serviceName: "Window & Grill Cleaning", date: wednesday, time: "9 AM-11 AM" };
const untold = (more: object) =>
  untoldTimes(Job.fromJson({ id: 1, schedule_date: monday, preferred_time: "9:00 AM-11:00 AM", services: [{ service_id: 703 }, { service_id: 704 }, { service_id: 704 }], ...more }));

test("an order that was made for two times tells the one that the marketplace left out, until it is moved", async () => {
  clock.set("2024-05-01T08:00:00");
  await keepTimes([1, 2], [balcony, windows, windows]);
  // "9:00 AM-11:00 AM" and "9 AM-11 AM" both shrink to "9AM-11AM", so the balcony counts as told.
  // The windows, listed twice, are reported once.
  expect(await untold({})).toEqual([windows]);
  expect(await untold({ schedule_date: wednesday })).toEqual([balcony]);
  // Neither chosen time matches this day, which means that the order was moved, so nothing is
  // reported.
  expect(await untold({ schedule_date: "2024-05-10" })).toEqual([]);
  expect(await untold({ services: [{ service_id: 703 }] })).toEqual([]);
  await forgetTimes(1);
  expect(await untold({ schedule_date: wednesday })).toEqual([]);
});
