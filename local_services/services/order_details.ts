/*
 * Shows one order of a customer in full, with its milestones, its history and a link to its
 * invoice, and lets a promo code be added to it. `forJob` finds the order first, so the handlers
 * behind it start from an existing job of that customer. What may still be done with an order
 * follows from its status, promotion and payments, and the same test serves both the flags sent
 * out and the check before a change. A steering route moves orders on, and later answers reflect
 * that because they read the same job objects.
 */
import { type Incoming, refuse, route } from "../route.ts";
import { addressBook } from "../seed/addresses.ts";
import { categoryOf, masters, picture, serviceOf } from "../seed/catalogue.ts";
import { complaints, complaintSummary } from "../seed/complaints.ts";
import { moveOn, stepNames } from "../seed/job_progress.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { dateInWords, readableStatus, stepText } from "../seed/order_texts.ts";
import { type Job, orders } from "../seed/orders.ts";
import { type Customer, forCustomer } from "../seed/people.ts";
import { judge, promotionByCode } from "../seed/promotions.ts";
import { spokenSlot } from "../seed/schedules.ts";
import { provider } from "../seed/service_provider.ts";
import { mistaken, steering } from "../steering.ts";

const done = { code: 200, message: "Successful" };

/** Finds the customer's order that the path names. */
export function forJob(handle: (job: Job, request: Incoming, customer: Customer) => unknown) {
  // The customer is passed last, so handlers that need just the job and the request can leave it
  // out.
  return forCustomer((customer, request) => {
    const job = request.world.part(orders).byJob(customer, request.params.job);
    return job ? handle(job, request, customer) : refuse(404, "There is no such order.");
  });
}

/** As long as nobody has set out. */
export const canChange = ({ status }: Job) => ["Initiated", "Pending", "Accepted"].includes(status);
/**
 * A promotion would change the sum, so one that is already there, or any payment made, rules it
 * out.
 */
const canTakePromotion = (job: Job) => canChange(job) && !job.promotion && !job.payments.length;

function details(job: Job, { world }: Incoming) {
  const category = categoryOf(job.categoryId)!;
  // `includes` compares by identity, so this works as long as `categoryOf` returns the very object
  // that the master lists among its children. Without a match the master fields become null.
  const master = masters.find(({ children }) => children.includes(category));
  const { servicePrice, discount, total, due } = sumsOf(job);
  // Date and time come from the first service and stand for the whole visit, so a job needs at
  // least one service.
  const { date, slot } = job.services[0]!;
  // The payment method is that of the latest payment. Before any payment it follows from the
  // choice at checkout: `pay_later` gives `cod`, anything else `online`. An order counts as closed
  // when it is served and nothing is due, so a served order of 1060 with 1060 paid is closed, and
  // with 1000 paid it is not.
  return {
    id: job.id,
    resource_name: job.resource?.name ?? null,
    resource_picture: job.resource ? picture(job.resource.picture) : null,
    resource_mobile: job.resource ? provider.mobile : null,
    customer_identity: job.name,
    delivery_address: job.address,
    delivery_name: world.part(addressBook).byId(job.addressId)?.name ?? null,
    delivery_mobile: job.mobile,
    additional_information: job.note,
    schedule_date: date,
    schedule_date_readable: dateInWords(date),
    complains: world.part(complaints).of(job.id).map(complaintSummary),
    preferred_time: spokenSlot(slot),
    category_id: category.id,
    category_name: category.name,
    category_image: category.thumb,
    master_category_id: master?.id ?? null,
    master_category_name: master?.name ?? null,
    min_order_amount: 0,
    partner_id: provider.id,
    partner_name: provider.name,
    partner_image: null,
    partner_mobile: provider.mobile,
    partner_address: provider.address,
    status: job.status,
    rating: job.stars ?? null,
    original_price: servicePrice,
    discount,
    payment_method: job.payments.at(-1)?.method ?? (job.payType === "pay_later" ? "cod" : "online"),
    price: total,
    isDue: due > 0 ? 1 : 0,
    due,
    isRentCar: job.trip ? 1 : 0,
    pick_up_location: job.trip?.pickUp.thana,
    pick_up_address: job.trip?.pickUp.address,
    destination_location: job.trip?.destination?.thana,
    destination_address: job.trip?.destination?.address,
    is_on_premise: 0,
    order_code: job.code,
    can_take_review: job.status === "Served" && !job.stars,
    can_pay: due > 0,
    can_add_promo: canTakePromotion(job) ? 1 : 0,
    can_reschedule: canChange(job) ? 1 : 0,
    can_cancel: canChange(job) ? 1 : 0,
    is_vat_applicable: 0,
    max_order_amount: category.max_order_amount ?? 0,
    is_same_service: 1,
    is_closed: job.status === "Served" && due <= 0 ? 1 : 0,
    is_inspection_service: job.services.some(({ id }) => serviceOf(id)!.is_inspection_service) ? 1 : 0,
    services: job.services.map(({ id, quantity, price, discount: off }) => {
      const { name, unit, variable_type, thumb } = serviceOf(id)!;
      // `price` covers the whole quantity: 1000 for two gives a unit price of 500. The quantity
      // must not be zero.
      return { service_id: id, name, variables: [], unit, quantity, option: null, variable_type, thumb, discount: off, unit_price: price / quantity };
    }),
    delivery_charge: job.deliveryCharge,
    readable_status: readableStatus(job),
  };
}

/** The milestones, with the people to call. */
function milestones(job: Job, { headers }: Incoming) {
  const company = { name: provider.name, picture: null, mobile: provider.mobile, type: "partner" };
  // Undefined until somebody is assigned; the lookup below turns that into null.
  const expert = job.resource && { name: job.resource.name, picture: picture(job.resource.picture), mobile: provider.mobile, type: "resource" };
  // The tracking link is there just while the job is in `Process`, so it disappears from the same
  // milestone once the status changes. Steps other than the two in the lookup have nobody to call.
  return job.events.map(({ step }) => ({
    status: step,
    log: stepText(step, job),
    liveTracker: step === "expert_on_the_way" && job.status === "Process" ? `http://${headers.host}/pages/tracking/${job.id}` : null,
    user: { order_placed: company, expert_assigned: expert }[step as string] ?? null,
    type: "order",
  }));
}

export const routes = [
  route("GET", "/marketplace/v2/customers/:customer/jobs/:job", forJob((job, request) => ({ ...done, job: details(job, request) }))),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/logs/order",
    forJob((job, request) => ({ ...done, logs: milestones(job, request) })),
  ),

  /** Everything that has happened, the latest first. */
  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/logs",
    forJob((job) => ({
      ...done,
      logs: job.events.toReversed().map(({ step, at }) => ({
        created_at: at.toISOString(),
        created_by_name: step === "order_placed" ? job.name : provider.name,
        log: stepText(step, job),
        timestamp: Math.floor(at.getTime() / 1000),
        type: "order",
        color_code: "#3CC34F",
      })),
    })),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/invoice",
    forJob((job, { headers }) => ({ ...done, invoice: { link: `http://${headers.host}/pages/invoice/${job.id}` } })),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/promotions",
    forJob((job, { body, world }, customer) => {
      if (body?.sales_channel !== "App") return refuse(400, "Where does the promo code come from?");
      const promotion = promotionByCode(body.code, world);
      if (!promotion) return refuse(404, "Invalid promo code.");
      // Uses the same test as `can_add_promo`, so what is shown and what is accepted agree.
      if (!canTakePromotion(job)) return refuse(400, "No promo code can be added to this order any more.");
      // `judge` returns either a refusal with its text or an amount, told apart by the `refusal`
      // key.
      const judged = judge(promotion, job.services, customer);
      if ("refusal" in judged) return refuse(400, judged.refusal);
      // Written onto the shared job, so sums worked out later can see it. The amount is fixed now,
      // and a second code is refused from here on.
      job.promotion = { id: promotion.id, code: promotion.code, amount: judged.amount };
      return done;
    }),
  ),

  /** Moves an order on: `{"job": 905211}` by one step, with `"until": "work_completed"` up to that one. */
  steering("orders", { job: "number", until: stepNames }, ({ job: number, until }, { world }) => {
    // Searches the orders of all customers, as steering names no customer.
    const job = world.part(orders).jobs.find(({ id }) => id === number);
    if (!job) return mistaken("There is no such order.");
    moveOn(job, world.now(), until);
    // Read after the move, so the caller gets the new status.
    return { job: job.id, status: job.status };
  }),
];
