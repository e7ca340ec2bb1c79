import type { Orders } from "../../models/order_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { hasOpenPrice, totalText } from "../../utils/order_total.ts";
import { isCancelled } from "../../utils/unpaid_visits.ts";

/** When a running order's expert comes, came or began. Empty when the order's dates don't tell. */
export function timeText(order: Orders): string {
  const { status, preferred_time: time = "", process_date = "", schedule_date, schedule_date_readable: day = "" } = order;
  try {
    if (isCancelled(order)) return cancelledText(order);
    if (order.resource_name !== undefined) {
      if (status === "Process" || status === "Serve Due") {
        return `Started from ${DateTimeUtils.getTimeFromDisirededFormat(process_date.split(" ")[1] ?? "")}`;
      }
      if (status === "Served") return DateTimeUtils.getDateFromDisirededFormat(process_date.split(" ")[0]!);
      if (DateTimeUtils.isTheDateIsToday(schedule_date ?? "")) return `Today, ${time}`;
    }
    return `${time}, ${day.split(", ")[0]}`;
  } catch {
    return "";
  }
}

function cancelledText({ cancelled_date, preferred_time = "", schedule_date_readable = "" }: Orders): string {
  if (cancelled_date !== undefined) return DateTimeUtils.getDateFromDisirededFormat(cancelled_date);
  return `${preferred_time}, ${schedule_date_readable.split(" ")[0]}`;
}

export type PaymentState = "due" | "paid" | undefined;

export function paymentState({ payment_status }: Orders): PaymentState {
  const state = payment_status?.toLowerCase();
  return state === "due" || state === "paid" ? state : undefined;
}

/** What is to be paid, or was. Empty when nothing is, or nobody knows. */
export function priceText(order: Orders): string {
  const state = paymentState(order);
  if (isCancelled(order) || !state) return "";
  return totalText(state === "due" ? order.price : order.discounted_price, hasOpenPrice(order));
}

/** The customer's stars, or that there could be some; nothing when there is nothing to rate. */
export function shownRating({ status, rating, can_take_review }: Orders): number | "not rated" | undefined {
  if (status !== "Served") return undefined;
  if (Math.trunc(rating)) return Math.round(rating);
  return can_take_review ? "not rated" : undefined;
}
