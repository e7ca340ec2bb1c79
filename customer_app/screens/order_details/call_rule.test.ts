/*
 * Checks, row by row, when the person of a milestone can be called and which word stands over a
 * bill. The rows hold plain job fields, which Job.fromJson turns into a job first.
 */
import { clock } from "toolkit/clock.ts";
import { afterEach, beforeEach, expect, test } from "vitest";
import { Job } from "../../models/order_details_responses/job_details_response.ts";
import { billState } from "./bill_state.ts";
import { isCallable } from "./call_rule.ts";

// The rule measures visits against the current time, so the rows need a set clock: a visit on the
// next day is near enough, one three days ahead isn't.
beforeEach(() => clock.set("2024-05-02T10:00:00"));
afterEach(() => clock.reset());

test.each([
  ["order_placed", { status: "Process" }, false, true],
  ["order_placed", { status: "Served", isDue: 0 }, true, false],
  ["order_placed", { status: "Served", isDue: 1 }, true, true],
  ["expert_assigned", { status: "Accepted", schedule_date: "2024-05-05" }, false, false],
  ["expert_assigned", { status: "Accepted", schedule_date: "2024-05-03" }, false, true],
  ["expert_assigned", { status: "Process", schedule_date: "2024-05-02" }, true, false],
  ["expert_assigned", { status: "Served", schedule_date: "2024-05-02" }, true, true],
  ["expert_assigned", { status: "Served", isDue: 1, schedule_date: "2024-05-09" }, true, true],
  ["expert_assigned", { status: "Accepted" }, false, false],
  ["work_completed", { status: "Served", isDue: 1 }, true, false],
])("of %s, with the job %o and work done: %o, somebody can be called: %o", (status, job, isDone, expected) => {
  const call = (mobile: string) => isCallable({ status, user: { mobile } }, Job.fromJson(job), isDone);
  expect(call("+8801700000000")).toBe(expected);
  // Blanks are trimmed away before anything else is looked at, so no row may allow this call.
  expect(call("  ")).toBe(false);
});

// A cancelled job with money paid is never "Due", even with isDue 1. In the last row 40 of 40 is
// paid, but the open price keeps it from saying "Paid".
test.each([
  [{ isDue: 1 }, { paid: 0, due: 0 }, "Due"],
  [{ isDue: 0 }, { paid: 0, due: 0 }, undefined],
  [{ isDue: 0 }, { paid: 300, due: 200 }, "Paid"],
  [{ isDue: 1, status: "Cancelled" }, { total: 300, paid: 300 }, "Paid"],
  [{ isDue: 0, status: "Cancelled" }, { total: 1460, paid: 350, due: 0 }, "৳350 paid"],
  [{ isDue: 0 }, { total: 40, paid: 40, due: 0, original_price: 0 }, "৳40 paid"],
])("the bill of a job %o with %o is %o", (job, bill, expected) => {
  expect(billState(Job.fromJson(job), bill)).toBe(expected);
});
