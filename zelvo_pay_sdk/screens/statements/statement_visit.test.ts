/*
 * Checks how a visit works out its period and which periods it refuses, without any service. The
 * clock is fixed and the toast is replaced by a spy, so both the dates and the error can be
 * asserted exactly.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { StatementVisit } from "./statement_visit.tsx";

let visit: StatementVisit;
const showError = vi.spyOn(ZPayToastHelper, "showError").mockReturnValue();

beforeEach(() => {
  // Half past midnight on 20 March makes yesterday 19 March, the last day a ready period may
  // contain.
  clock.set("2025-03-20T00:30:00");
  const navigator = new Navigator();
  visit = new StatementVisit(new ViewContext(navigator, navigator.open("page", "statements").entry));
  showError.mockClear();
});

test("a ready period ends yesterday", () => {
  visit.choose("Last 14 Days");
  expect(visit.period).toEqual({ startDate: "2025-03-05", endDate: "2025-03-19" });
});

test.each([
  ["2025-03-01", ""],
  ["", "2025-03-01"],
  ["2025-03-02", "2025-03-01"],
])("nothing is asked for from %j to %j", async (start, end) => {
  visit.choose("Select Date Range");
  Object.assign(visit, { customStartDate: start, customEndDate: end });
  // These periods are refused before the confirming popup, so no dialog has to be answered here.
  await visit.request();
  expect(showError).toHaveBeenCalledOnce();
});
