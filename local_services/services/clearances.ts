/*
 * Begins the payment of one or several jobs, whichever way the customer pays. All routes lead into
 * clear, which checks the jobs and the sum and opens a transaction, but records nothing on the
 * jobs yet. The transaction carries a settle callback, and only when that runs does pay write the
 * payments to the jobs. The reply tells the app where to go on: with the credit, with a transfer
 * to the marketplace's number, or on a gateway's page.
 */
import { type Incoming, refuse, route } from "../route.ts";
import { sumsOf } from "../seed/job_sums.ts";
import { type Job, orders } from "../seed/orders.ts";
import { type Customer, forCustomer } from "../seed/people.ts";
import { type Transaction, transactions } from "../seed/transactions.ts";
import { zelvosWallet } from "../wallet/wallets.ts";
import { gatewayNames, gatewayPayment } from "./gateway.ts";

const dueOf = (jobs: Job[]) => jobs.reduce((total, job) => total + sumsOf(job).due, 0);

/** Spreads what was paid over the jobs, as far as it goes. What is too much stays with the last one, for all to see. */
function pay(jobs: Job[], { method, methodName: name, amount }: Transaction): void {
  // With dues of 300 and 500, a payment of 600 gives 300 to each job, and one of 900 gives 300 and
  // 600. The dues are read when the payment settles, not when it was opened.
  let left = amount;
  for (const job of jobs) {
    const part = job === jobs.at(-1) ? left : Math.min(left, sumsOf(job).due);
    if (part > 0) job.payments.push({ method, name, amount: part });
    left -= part;
  }
}

interface Order {
  method: string | undefined;
  /** Only a part of the bill. */
  amount?: string;
  emiMonths?: string;
}

function clear(request: Incoming, customer: Customer, ids: unknown[], { method = "", amount, emiMonths }: Order) {
  const { world } = request;
  const jobs = ids.map((id) => world.part(orders).byJob(customer, Number(id))).filter((job) => job !== undefined);
  // One unknown id refuses the whole request, so a customer is not charged for fewer orders than
  // were asked for.
  if (!jobs.length || jobs.length < ids.length) return refuse(404, "There is no such order.");
  const due = dueOf(jobs);
  if (due <= 0) return refuse(409, "This bill is paid already.");
  // The amount comes as text and must be whole digits, above zero and no more than is due. Left
  // out, it means the whole bill.
  if (amount !== undefined && !(/^\d+$/.test(amount) && Number(amount) > 0 && Number(amount) <= due)) {
    return refuse(422, "This amount can’t be paid.");
  }
  if (emiMonths !== undefined && (method !== "online" || !/^\d+$/.test(emiMonths))) return refuse(422, "How many instalments?");

  // The jobs stay bound in the callback, so the transaction needs no knowledge of orders.
  const open = (methodName: string, sum: number) =>
    world.part(transactions).open({ customer, method, methodName, amount: sum, settle: (transaction) => pay(jobs, transaction) });
  if (method === "wallet") {
    // Credit may cover just a part: with 200 of credit and 500 due, the transaction is for 200 and
    // the rest stays due.
    if (!(customer.credit > 0)) return refuse(422, "You have no credit.");
    const { id } = open("Zelvo Credit", Math.min(customer.credit, due));
    return { code: 200, message: "Successful", payment: { transaction_id: id, id: 1, type: "order" } };
  }
  if (method === "zelvo_pay") {
    const { id } = open("Zelvo Pay", due);
    const payment = { transaction_id: id, id: 1, type: "order" };
    return { code: 200, message: "Successful", zelvo_pay_marchant_number: zelvosWallet.msisdn, payment };
  }
  // The wallet and the transfer have returned by now, so only gateway methods are left. A missing
  // method is an empty string here and is refused like an unknown one.
  const methodName = gatewayNames[method];
  if (!methodName) return refuse(400, "Orders can’t be paid this way.");
  return { code: 200, message: "Successful", ...gatewayPayment(request, open(methodName, amount ? Number(amount) : due), "order") };
}

/** Where the payment of a bill begins. */
export const routes = [
  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/bills/clear",
    forCustomer((customer, request) => {
      const { payment_method: method, amount, emi_month: emiMonths } = request.query;
      return clear(request, customer, [request.params.job], { method, amount, emiMonths });
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/bills/clear-multiple",
    forCustomer((customer, request) => {
      // Several jobs are paid in full together; no part amount is taken from the body.
      const { payment_method: method, job_ids: ids, emi_month: emiMonths } = request.body;
      return Array.isArray(ids) ? clear(request, customer, ids, { method, emiMonths }) : refuse(400, "Which orders?");
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/bills/clear-with-zelvoPay",
    forCustomer((customer, request) => clear(request, customer, [request.params.job], { method: "zelvo_pay" })),
  ),

  ...Object.entries({ wallet: "wallet", zelvoPay: "zelvo_pay" }).map(([name, method]) =>
    route(
      "GET",
      `/marketplace/v2/customers/:customer/jobs/bills/clear-multiple-with-zelvo/${name}`,
      forCustomer((customer, request) => clear(request, customer, (request.query.job_ids ?? "").split(","), { method })),
    ),
  ),
];
