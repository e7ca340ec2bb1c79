import { refuse, route } from "../route.ts";
import { categoryOf, picture } from "../seed/catalogue.ts";
import { homeSettings } from "../seed/home.ts";
import { type Job, orders, sumsOf } from "../seed/orders.ts";
import { customerOfBearer, forCustomer } from "../seed/people.ts";
import { starSettings } from "../seed/ratings.ts";

const done = { code: 200, message: "Successful" };
const running: Partial<Record<Job["status"], string>> = { Pending: "Order Placed", Accepted: "Confirmed", Process: "In Process" };

function listed(job: Job) {
  const { name, thumb } = categoryOf(job.categoryId)!;
  const { servicePrice, discount, total } = sumsOf(job);
  return {
    id: job.orderId,
    job_id: job.id,
    category_name: name,
    category_thumb: thumb,
    readable_status: running[job.status],
    price: total,
    original_price: servicePrice,
    discount,
    discounted_price: total,
    order_code: job.code,
  };
}

/** The home's sections, and what it tells signed-in customers of their orders. */
export const routes = [
  route("GET", "/marketplace/v2/settings-new", ({ query }) => {
    const { portal, platform, screen, lat, lng } = query;
    if (portal !== "customer-app" || platform !== "android" || screen !== "home") return refuse(400, "Which home?");
    if (!Number(lat) || !Number(lng)) return refuse(400, "Tell us where you are.");
    return { ...done, settings: homeSettings };
  }),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/orders",
    forCustomer((customer, { query, world }) => {
      if (query.filter !== "ongoing") return refuse(404, "No order found.");
      const own = world.part(orders).of(customer).filter(({ status }) => running[status]);
      return own.length ? { ...done, orders: own.toReversed().map(listed) } : refuse(404, "No order found.");
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/due-orders",
    forCustomer((customer, request) => {
      if (customerOfBearer(request) !== customer) return refuse(401, "Please log in again.");
      const served = request.world.part(orders).of(customer).filter(({ status }) => status === "Served");
      const open = served.map((job) => ({ job, due: sumsOf(job).due })).filter(({ due }) => due > 0);
      return { ...done, due_orders: open.map(({ job, due }) => ({ id: job.id, order_id: job.orderId, job_id: job.id, due, text: "Payment is due" })) };
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/settings/review",
    forCustomer((customer, { world }) => {
      const served = world.part(orders).of(customer).findLast(({ status }) => status === "Served");
      const job = served && {
        id: served.id,
        resource_name: served.resource?.name,
        resource_picture: served.resource && picture(served.resource.picture),
        partner_name: "Dhaka Home Partners",
        category_name: categoryOf(served.categoryId)!.name,
      };
      return { ...done, job, customer: { rating: 5 }, settings: starSettings };
    }),
  ),
];
