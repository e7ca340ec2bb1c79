/*
 * Puts the machine in New York's time zone and checks that the clock, the schedule, a complaint
 * and a date in words all come out in Dhaka's.
 */
import { expect, test, vi } from "vitest";
import { complaintDetails, complaints } from "./seed/complaints.ts";
import { dateInWords } from "./seed/order_texts.ts";
import { nusrat } from "./seed/people.ts";
import { schedules } from "./seed/schedules.ts";
import { World } from "./world.ts";

// Before the files above are read: some of them make a format at once.
vi.hoisted(() => (process.env.TZ = "America/New_York"));

test("on a machine in New York the services still reckon in Dhaka's time", () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const world = new World();
  // Without a zone this is Dhaka's time: 15:10 less 6 hours is 09:10 UTC. Read in New York's it
  // would be 20:10 UTC.
  world.setClock("2026-03-01T15:10:00");
  expect(world.now().toISOString()).toBe("2026-03-01T09:10:00.000Z");

  const [today] = world.part(schedules).days(7, 1);
  expect(today!.value).toBe("2026-03-01");
  expect(today!.slots.filter((slot) => slot.is_valid).map(({ start }) => start)).toEqual(["5 PM", "7 PM"]);

  const { created_at, comments } = complaintDetails(world.part(complaints).file(1, nusrat, 31, "")!);
  expect([created_at, comments[0]!.prettified_date]).toEqual(["2026-03-01 15:10:00", "1 Mar, 3:10 pm"]);
  expect(dateInWords("2026-03-01")).toBe("1 Mar 2026, Sunday");
});
