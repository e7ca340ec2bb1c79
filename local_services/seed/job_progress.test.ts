/*
 * Checks that follow takes a job's steps by the clock, using a bare job and looks at chosen
 * minutes after 10:00.
 */
import { expect, test } from "vitest";
import { enter, follow } from "./job_progress.ts";
import type { Job } from "./orders.ts";

const placedAt = new Date("2024-05-02T10:00:00");
const after = (minutes: number) => new Date(placedAt.getTime() + minutes * 60_000);

/**
 * Has no payType, so completing the work takes no cash and the payments stay as the test sets
 * them.
 */
const unpaid = (price: number) =>
  ({ id: 1, status: "Initiated", payments: [] as object[], events: [], services: [{ price, discount: 0 }], deliveryCharge: 0 }) as unknown as Job;

test("an order goes on by itself, however seldom somebody looks; one to be paid first waits", () => {
  const job = unpaid(100);
  follow(job, after(60));
  expect(job.status).toBe("Initiated");

  const inspection = unpaid(0);
  follow(inspection, after(60));
  expect(inspection.status, "There is nothing to pay yet").toBe("Pending");

  job.payments.push({ method: "bkash", name: "bKash", amount: 100 });
  follow(job, after(60));
  expect(job.status).toBe("Pending");
  follow(job, after(64));
  expect([job.status, job.resource !== undefined]).toEqual(["Process", true]);
  follow(job, after(500));
  // Each step is dated when it was due, not when somebody looked: 60, then 1, 2 and 5 minutes on,
  // though the last look came at 500.
  expect(job.events.map(({ at }) => at)).toEqual([60, 61, 63, 68].map(after));

  enter(job, "order_cancelled", after(501));
  follow(job, after(900));
  expect(job.status).toBe("Cancelled");
});
