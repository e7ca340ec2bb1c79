/*
 * Serves the app's home screen: its fixed sections, the served orders that still have to be paid,
 * and the one order to ask a review for. Both customer routes read the same list of orders, and
 * nothing here changes it.
 */
import { refuse, route } from "../route.ts";
import { categoryOf, picture } from "../seed/catalogue.ts";
import { homeSettings } from "../seed/home.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { orders } from "../seed/orders.ts";
import { customerOfBearer, forCustomer } from "../seed/people.ts";
import { starSettings } from "../seed/ratings.ts";
import { provider } from "../seed/service_provider.ts";

const done = { code: 200, message: "Successful" };

/** The home's sections, and what it tells signed-in customers of their orders. */
export const routes = [
  route("GET", "/marketplace/v2/settings-new", ({ query }) => {
    const { portal, platform, screen, lat, lng } = query;
    if (portal !== "customer-app" || platform !== "android" || screen !== "home") return refuse(400, "Which home?");
    // Text that isn't a number and a coordinate of 0 both count as missing. The place is only
    // required, not used: the sections are the same everywhere.
    if (!Number(lat) || !Number(lng)) return refuse(400, "Tell us where you are.");
    return { ...done, settings: homeSettings };
  }),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/due-orders",
    forCustomer((customer, request) => {
      // Beyond what forCustomer checks, the bearer must belong to this very customer.
      if (customerOfBearer(request) !== customer) return refuse(401, "Please log in again.");
      const served = request.world.part(orders).of(customer).filter(({ status }) => status === "Served");
      // The due is worked out once for each job and kept beside it, for the filter and the reply
      // alike.
      const open = served.map((job) => ({ job, due: sumsOf(job).due })).filter(({ due }) => due > 0);
      return { ...done, due_orders: open.map(({ job, due }) => ({ id: job.id, order_id: job.orderId, job_id: job.id, due, text: "Payment is due" })) };
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/settings/review",
    forCustomer((customer, { world }) => {
      // Takes the last served job in the list's order that has no stars yet. When there is none,
      // job is undefined and drops out of the JSON.
      const served = world.part(orders).of(customer).findLast(({ status, stars }) => status === "Served" && !stars);
      const job = served && {
        id: served.id,
        resource_name: served.resource?.name,
        resource_picture: served.resource && picture(served.resource.picture),
        partner_name: provider.name,
        category_name: categoryOf(served.categoryId)!.name,
      };
      return { ...done, job, customer: { rating: 5 }, settings: starSettings };
    }),
  ),
];
