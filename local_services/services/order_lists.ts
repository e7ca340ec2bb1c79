/*
 * Lists a customer's orders in short form, filtered and cut into pages by the query. Orders are
 * filtered first, then reversed, then cut, and what remains is turned into rows with sums, dates
 * and flags worked out at that moment.
 */
import { dateAndTime } from "../dhaka.ts";
import { refuse, route } from "../route.ts";
import { categoryOf, picture } from "../seed/catalogue.ts";
import { complaints } from "../seed/complaints.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { dateInWords, hasEnded, readableStatus, steppedAt } from "../seed/order_texts.ts";
import { type Job, orders } from "../seed/orders.ts";
import { forCustomer } from "../seed/people.ts";
import { spokenSlot } from "../seed/schedules.ts";
import { provider } from "../seed/service_provider.ts";
import type { World } from "../world.ts";

function listed(job: Job, world: World) {
  const { name, thumb } = categoryOf(job.categoryId)!;
  const { servicePrice, discount, total, paid, due } = sumsOf(job);
  const { date, slot } = job.services[0]!;
  // Prefers the time of completion and falls back to the time the expert set out. With neither,
  // the field is undefined and drops out of the JSON.
  const begun = steppedAt(job, "work_completed") ?? steppedAt(job, "expert_on_the_way");
  // The first ten characters hold the date without the time.
  const cancelled = steppedAt(job, "order_cancelled");
  // `payment_status` is null for a cancelled order, and also when nothing is due and nothing was
  // paid, as with an order of price 0.
  return {
    id: job.orderId,
    job_id: job.id,
    category_name: name,
    category_thumb: thumb,
    schedule_date: date,
    process_date: begun && dateAndTime(begun),
    cancelled_date: cancelled && dateAndTime(cancelled).slice(0, 10),
    schedule_date_readable: dateInWords(date),
    preferred_time: spokenSlot(slot),
    readable_status: readableStatus(job),
    status: job.status,
    isRentCar: job.trip ? 1 : 0,
    partner_name: provider.name,
    resource_name: job.resource?.name ?? null,
    resource_pic: job.resource ? picture(job.resource.picture) : null,
    rating: job.stars ?? 0,
    price: total,
    original_price: servicePrice,
    discount,
    discounted_price: total,
    order_code: job.code,
    created_at: dateAndTime(job.placedAt),
    created_at_timestamp: Math.floor(job.placedAt.getTime() / 1000),
    complain_count: world.part(complaints).of(job.id).length,
    can_pay: due > 0,
    can_take_review: job.status === "Served" && !job.stars,
    payment_status: job.status === "Cancelled" ? null : due > 0 ? "Due" : paid > 0 ? "Paid" : null,
    invoice_number: job.invoice ?? null,
  };
}

export const routes = [
  /** The latest first. What still waits for its payment is among the ongoing ones too. */
  route(
    "GET",
    "/marketplace/v2/customers/:customer/orders",
    forCustomer((customer, { query, world }) => {
      const { filter, status, offset = "0", limit } = query;
      // `history` asks for ended orders, and any other filter for those that have not ended.
      // Without a filter both pass.
      const fits = (job: Job) =>
        (!status || job.status === status) && (!filter || (filter === "history") === hasEnded(job));
      const from = Number(offset);
      // Reversing before cutting makes the offset count from the latest order: offset 10 with
      // limit 5 gives places 10 to 14. Without a limit the rest follows.
      const own = world.part(orders).of(customer).filter(fits).toReversed().slice(from, limit ? from + Number(limit) : undefined);
      // A page past the end is therefore a 404, too.
      return own.length
        ? { code: 200, message: "Successful", orders: own.map((job) => listed(job, world)) }
        : refuse(404, "No order found.");
    }),
  ),
];
