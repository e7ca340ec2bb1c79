/*
 * Checks which schedule `scheduleText` picks, the cart line's or the service's, and what it says
 * when neither is complete or the slot in the cart is missed.
 */
import { expect, test } from "vitest";
import { aService } from "../../../../models/service_list_response.ts";
import { CartInfo } from "../../../orderjourney/datamodel/model_classes_for_oder.ts";
import { scheduleText } from "./selected_schedule_view.tsx";

/**
 * Carries both a day and a time, so it can step in wherever the line's own pair is incomplete.
 */
const chosen = aService({ scheduleDate: "2024-01-05", scheduleSlot: { value: "9 - 11 AM" } });
const line = (known: Partial<CartInfo>) => new CartInfo(known);

// The line without a time has 10 Feb but no slot value, so the whole pair comes from the service:
// 5 Jan, not 10 Feb with a borrowed time. `as const` keeps the placements literal, as the
// parameter's type demands.
test.each([
  ["nothing chosen", aService(), undefined, "fromServiceList", "Tap to schedule"],
  ["the service's choice", chosen, undefined, "fromServiceList", "5 Jan, 9 - 11 AM"],
  ["the line's own", chosen, line({ scheduleDate: "2024-02-10", slot: { value: "1 - 3 PM" } }), "fromOptionList", "10 Feb, 1 - 3 PM"],
  ["a line without a time", chosen, line({ scheduleDate: "2024-02-10", slot: {} }), "fromServiceList", "5 Jan, 9 - 11 AM"],
  ["a day that is no date", aService({ scheduleDate: "soon", scheduleSlot: { value: "9 AM" } }), undefined, "fromServiceList", "soon, 9 AM"],
  ["a missed slot in the cart", chosen, line({ scheduleDate: "2024-01-05", slot: { value: "9 AM" }, isScheduleAvailable: false }), "fromCart", "Reschedule now"],
] as const)("%s", (_, service, cartInfo, placement, text) => {
  expect(scheduleText(service, cartInfo, placement)).toBe(text);
});
