/*
 * Answers how something can be paid and what is owed. A bill is worked out from the job on each
 * request: sumsOf gives the amounts, the catalogue gives names, units and questions, and the
 * helpers here shape the ordered services into lines. The combined bill adds up the single bills
 * instead of calculating anew, so the two agree. Jobs are looked up together with the customer,
 * and one that isn't found ends in a 404.
 */
import { refuse, route } from "../route.ts";
import { categoryOf, serviceOf } from "../seed/catalogue.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { type Job, type OrderedService, orders } from "../seed/orders.ts";
import { forCustomer } from "../seed/people.ts";
import { gatewayNames } from "./gateway.ts";

const found = { code: 200, message: "Successful" };

/**
 * The extra fields are spread last and so replace the defaults: is_published 0 given in them wins
 * over the 1 set here.
 */
const method = (name: string, name_bn: string, asset: string, method_name: string, more: object = {}) => ({
  name,
  name_bn,
  is_published: 1,
  description: null,
  asset,
  method_name,
  icon: null,
  cash_in_charge: 0,
  discount_message: null,
  ...more,
});

/**
 * The method_name is what the voucher payments look up among the gateway names. It can differ from
 * the asset, as "online" does from "ssl".
 */
const methods = [
  method("Cash on Delivery", "ক্যাশ অন ডেলিভারি", "cod", "cod", { description: "Pay once the work is done" }),
  method("Zelvo Credit", "জেলভো ক্রেডিট", "zelvo_credit", "wallet"),
  method("Zelvo Pay", "জেলভো পে", "zelvo_pay", "zelvo_pay"),
  method("Card payment", "কার্ড পেমেন্ট", "ssl", "online"),
  method("bKash", "বিকাশ", "bkash", "bkash", { discount_message: "5% cashback up to ৳100" }),
  method("Nagad", "নগদ", "nagad", "nagad"),
  method("City Bank", "সিটি ব্যাংক", "cbl", "cbl", { is_published: 0 }),
];

/** A bill has its own names for some of them. */
const billed: Record<string, string> = { wallet: "Wallet", bkash: "bKash", nagad: "Nagad" };

/**
 * Pairs questions and choices by position: option [1, 0] gives the first question its second
 * answer and the second question its first. A missing choice or an index past the answers gives an
 * empty text, and a service that the catalogue doesn't know gives an empty list.
 */
const answersOf = ({ id, option }: OrderedService) =>
  (serviceOf(id)?.questions ?? []).map(({ title, question, answers }, at) => ({
    title,
    question,
    answer: answers[option[at]!] ?? "",
  }));

/**
 * Needs a service that the catalogue knows, since name and unit are read without a check. The
 * job_service_id follows from the id, so service 205 gets 2051, and billOf uses the same formula.
 * A service ordered without options gets an empty service_group.
 */
function lineOf(service: OrderedService) {
  const { id, quantity, price, option } = service;
  const { name, unit } = serviceOf(id)!;
  const group = { job_service_id: id * 10 + 1, variables: answersOf(service), unit, quantity, price };
  return { id, name, unit, quantity, price, service_group: option.length ? [group] : [] };
}

/** A service ordered with several combinations of answers is one entry with a group for each. */
function linesOf(services: OrderedService[]) {
  // Two lines of one service with quantities 1 and 2 and prices 500 and 900 become one entry with
  // quantity 3, price 1400 and both groups. Name and unit may come from the first line because
  // lines with the same id share them. Entries keep the order in which their ids first appear.
  return [...Map.groupBy(services.map(lineOf), ({ id }) => id).values()].map((lines) => ({
    ...lines[0]!,
    quantity: lines.reduce((total, { quantity }) => total + quantity, 0),
    price: lines.reduce((total, { price }) => total + price, 0),
    service_group: lines.flatMap(({ service_group }) => service_group),
  }));
}

/**
 * The job's category and services must be in the catalogue. The payment method is that of the last
 * payment; before there is one, it is "cod" for a job paid later and "online" otherwise. With a
 * service price of 3300 and a surcharge of 300, the original price is 3000. A total of exactly
 * 2000 can't be paid in parts yet, 2001 can.
 */
function billOf(job: Job) {
  const { servicePrice, discount, total, paid, due } = sumsOf(job);
  const category = categoryOf(job.categoryId)!;
  return {
    total,
    total_without_logistic: total - job.deliveryCharge,
    // A rented car's bill adds the surcharge to it.
    original_price: servicePrice - (job.trip?.surcharge?.amount ?? 0),
    paid,
    due,
    grand_total: total,
    vat: 0,
    vat_percentage: 0,
    material_price: 0,
    total_service_price: servicePrice,
    discount,
    payment_methods: job.payments.map((payment) => ({ ...payment, method: billed[payment.method] ?? payment.method })),
    services: job.services.map(({ id, quantity, price }) => ({
      name: serviceOf(id)!.name,
      quantity,
      job_service_id: id * 10 + 1,
      service_id: id,
      price,
      min_price: 0,
      is_min_price_applied: 0,
    })),
    service_list: linesOf(job.services),
    category_name: category.name,
    category_disclaimer: category.disclaimer,
    payment_method: job.payments.at(-1)?.method ?? (job.payType === "pay_later" ? "cod" : "online"),
    status: job.status,
    isRentCar: job.trip ? 1 : 0,
    pick_up: job.trip && { thana: job.trip.pickUp.thana },
    destination: job.trip?.destination && { thana: job.trip.destination.thana },
    is_on_premise: 0,
    delivery_charge: job.deliveryCharge,
    delivery_discount: 0,
    version: "v2",
    is_vat_applicable: 0,
    is_closed: 0,
    max_order_amount: category.max_order_amount ?? 0,
    is_surcharge_applied: job.trip?.surcharge ? 1 : 0,
    surcharge_percentage: job.trip?.surcharge?.percentage,
    surcharge_amount: job.trip?.surcharge?.amount,
    is_inspection_service: job.services.some(({ id }) => serviceOf(id)!.is_inspection_service) ? 1 : 0,
    // Large bills may be paid in parts.
    is_partial_payable: total > 2000,
    is_zelvo_credit: 1,
    is_zelvo_pay: 1,
    is_online_payment: 1,
  };
}

/** The sums of all jobs, with each job's own bill under its id. */
function combinedBill(jobs: Job[]) {
  // Stays in the order of the jobs, because the bills are matched to the job ids by index below.
  const bills = jobs.map(billOf);
  const all = (key: "total" | "total_without_logistic" | "original_price" | "paid" | "due" | "total_service_price" | "discount") =>
    bills.reduce((total, bill) => total + bill[key], 0);
  // The sums and the single bills share one object. Two jobs with totals of 500 and 700 give a
  // total of 1200 and two more keys, one for each job id, that hold the full bills.
  return {
    total: all("total"),
    total_without_logistic: all("total_without_logistic"),
    original_price: all("original_price"),
    paid: all("paid"),
    due: all("due"),
    total_service_price: all("total_service_price"),
    discount: all("discount"),
    ...Object.fromEntries(jobs.map((job, at) => [job.id, bills[at]])),
  };
}

/**
 * Expects a text of JSON such as "[12, 15]". A missing value turns into the text "undefined",
 * which doesn't parse, so it gives an empty list just as JSON that is no array does.
 */
function idsIn(list: unknown): unknown[] {
  try {
    const ids: unknown = JSON.parse(String(list));
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}

export const routes = [
  route("GET", "/marketplace/v2/payments", ({ query }) => {
    // For an order the whole list goes out, including methods with is_published 0. For a voucher a
    // method must be published and have a gateway.
    if (query.payable_type === "order") return { ...found, payments: methods, discount_message: null };
    if (query.payable_type !== "voucher") return refuse(400, "What is to be paid?");
    const payments = methods.filter(({ method_name, is_published }) => is_published && method_name in gatewayNames);
    return { ...found, payments, discount_message: null };
  }),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/settings",
    forCustomer(({ credit, orderCount }) => ({
      ...found,
      settings: { credit, rating: 5, payments: { is_bkash_saved: 0 }, pending_order: 0, has_rated_customer_app: orderCount ? 1 : 0 },
    })),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/bills",
    forCustomer((customer, { params, world }) => {
      const job = world.part(orders).byJob(customer, params.job);
      return job ? { ...found, bill: billOf(job) } : refuse(404, "There is no such order.");
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/bills/generate-all",
    forCustomer((customer, { body, world }) => {
      const jobs = idsIn(body.job).map((id) => world.part(orders).byJob(customer, Number(id)));
      const known = jobs.filter((job) => job !== undefined);
      // One unknown id refuses the whole request, so the sums can't silently leave out a job. The
      // first condition refuses an empty list, for which the two lengths would be equal.
      return known.length && known.length === jobs.length
        ? { ...found, bill: combinedBill(known) }
        : refuse(404, "There is no such order.");
    }),
  ),
];
