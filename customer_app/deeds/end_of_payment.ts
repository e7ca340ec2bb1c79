import { taka } from "toolkit/amounts.ts";
import { isUnknown } from "toolkit/answer.ts";
import type { News } from "toolkit/news.tsx";
import type { Stand } from "toolkit/unfinished.ts";
import type { OrderMoney } from "zelvo_pay_sdk/index.ts";
import type { Bill } from "../models/bills_response.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { patientAnswerOf } from "../repository/answer_of.ts";
import { OrderDetailsRepository } from "../repository/order_details_repository.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { isNone } from "../repository/reply.ts";
import { gatewayTitle } from "../screens/payment/known_methods.ts";
import { hasOwnPlace, zelvoCredit, zelvoPay } from "../screens/payment/payment_methods.ts";
import { DateTimeUtils } from "../utils/date_time_utils.ts";
import { hotline, LaunchUtils } from "../utils/launch_utils.ts";
import { canMove, cancelledTitle, isCancelled, isPaidTooLate, namesOf } from "../utils/unpaid_visits.ts";
import { goToOrder, goToOrders } from "./ways.tsx";

/** A taka more or less is rounding. */
const rounding = 1;

/**
 * What is so when the money for orders is at its end, by whatever way it went: they are paid, paid twice, paid too late or
 * cancelled, or their bill is still open. Without `method` the bill can't tell whether it has arrived.
 */
export async function endOfPayment(money: OrderMoney, method?: string): Promise<Stand> {
  const { jobIds, said, paidBefore } = money;
  const reply = await patientAnswerOf(() => new PaymentRepository().getBills({ jobIds }));
  if (!reply.ok && !isNone(reply)) return { is: "unknown" };
  const bill: Bill = (reply.ok && reply.data.bill) || {};
  const hasGrown = method !== undefined && paidBefore !== undefined && paidBy(method, bill) - paidBefore >= rounding;
  const hasArrived = said === "yes" || (said === "maybe" && hasGrown);
  const visits = await visitsOf(money, bill, { hasArrived });
  if (!visits) return { is: "unknown" };
  if (hasArrived) return { is: "done", news: arrived(money, bill, visits) };

  const { missed, hasLeft } = money;
  const isOff = visits.every(isCancelled);
  const isOpen = !isOff && (bill.due ?? 0) > 0;
  // What has left the customer is never forgotten in silence.
  if (missed && (hasLeft === "maybe" ? !hasGrown : hasLeft)) {
    return { is: "not done", isLost: true, news: isOpen ? missed : callUs(isOff ? cancelledTitle : "Your payment hasn’t arrived", missed.message) };
  }
  // Where a later try has paid, nothing is missing.
  return { is: "not done", news: isOpen && !hasGrown ? missed : undefined };
}

export const endOfWalletPayment = (money: OrderMoney): Promise<Stand> => endOfPayment(money, zelvoPay);

const billsIn = (bill: Bill) => (bill.orders ? Object.values(bill.orders) : [bill]);

/** How many payments a bill lists. One that pays several jobs stands with each of them. */
export function paymentsOn(bill: Bill): number {
  const lists = billsIn(bill).map(({ payment_methods = [] }) => payment_methods.map(({ method }) => method));
  const countOf = (way: string | undefined) => Math.max(...lists.map((list) => list.filter((method) => method === way).length));
  return [...new Set(lists.flat())].reduce((count, way) => count + countOf(way), 0);
}

/** A bill has names of its own for cards and for credit that was given. */
const billed: Record<string, string> = { ssl: "online", bonus: zelvoCredit };
const wayOf = (name: string) => billed[name.toLowerCase()] ?? name.toLowerCase();

/** What a bill has got, less what it lists as paid in another way. A way that isn't known may be this one. */
export function paidBy(method: string, bill: Bill): number {
  const payments = billsIn(bill).flatMap(({ payment_methods = [] }) => payment_methods);
  const isOther = (way: string) => way !== method && (hasOwnPlace(way) || gatewayTitle(way) !== "");
  return payments.reduce((paid, { method: name = "", amount = 0 }) => (isOther(wayOf(name)) ? paid - amount : paid), bill.paid ?? 0);
}

const costOf = ({ total = Infinity, grand_total = 0 }: Bill) => Math.max(total, grand_total);

/** What a bill will have got beyond its cost once all that is due is paid, such as the interest of an earlier payment. */
export function extraOn(bill: Bill): number {
  const { paid = 0, due = 0, total = 0 } = bill;
  const cost = billsIn(bill).reduce((sum, one) => sum + costOf(one), 0);
  return Math.max(0, paid + due - Math.max(cost, total));
}

interface Visit extends Pick<Bill, "status" | "category_name"> {
  cost: number;
  /** When it needs another time. */
  late?: Job;
}

/** A job is read only for what its bill doesn't tell. Nothing when nobody answers for one whose time had come. */
async function visitsOf({ jobIds, unpaid = [], paidAt }: OrderMoney, bill: Bill, { hasArrived = false }): Promise<Visit[] | undefined> {
  const visits = await Promise.all(
    jobIds.map(async (jobId): Promise<Visit | undefined> => {
      const own = (bill.orders ? bill.orders[jobId] : bill) ?? {};
      const { status, category_name } = own;
      const visit = { status, category_name, cost: costOf(own) };
      const waited = hasArrived && unpaid.find(({ id }) => id === jobId);
      const mayBeLate = waited && paidAt && DateTimeUtils.hasBegun(waited.schedule_date, waited.preferred_time, paidAt);
      if (status && !mayBeLate) return visit;
      const reply = await patientAnswerOf(() => new OrderDetailsRepository().getOrderDetail({ jobId }));
      const job = reply.ok ? reply.data.job : undefined;
      if (!job) return mayBeLate && isUnknown(reply) ? undefined : visit;
      return { ...visit, status: job.status || status, late: mayBeLate && isPaidTooLate(job, paidAt) ? job : undefined };
    }),
  );
  return visits.every((visit) => visit !== undefined) ? visits : undefined;
}

/**
 * Whether so much more than the orders cost is another payment, though the bill seems to list only one. If somebody has paid some of
 * several orders, the surplus is what these orders owed. A bank's interest stays far below a third of the amount.
 */
function isAnother(surplus: number, { amount, duesBefore = [] }: OrderMoney): boolean {
  if (duesBefore.length < 2) return surplus >= amount;
  const sums = duesBefore.reduce((all, due) => new Set([...all, ...[...all].map((sum) => sum + due)]), new Set([0]));
  return surplus > amount / 3 || [...sums].some((sum) => Math.abs(sum - surplus) <= rounding);
}

function arrived(money: OrderMoney, bill: Bill, visits: readonly Visit[]): News {
  const { amount, paymentsBefore = 0, extraBefore = 0 } = money;
  const { paid = 0, total = 0 } = bill;
  const cancelled = visits.filter(isCancelled);
  const cost = visits.reduce((sum, visit) => (isCancelled(visit) ? sum : sum + visit.cost), 0);
  // The common bill may charge for a delivery that no job's own has.
  const surplus = paid - (cancelled.length ? cost : Math.max(cost, total) + extraBefore);
  // Whatever a bank adds to one payment, such as its interest, is no second one.
  const isOnlyOne = paymentsOn(bill) - paymentsBefore === 1 && !isAnother(surplus, money);
  const giveBack = (whom: string, sum: number) =>
    callUs(cancelledTitle, `Nobody will come${whom}. ${taka(sum)} have arrived for it. Please call us to get them back.`);
  if (cancelled.length === visits.length) return giveBack("", Math.max(surplus, amount));
  if (surplus > rounding && cancelled.length) return giveBack(` for ${namesOf(cancelled)}`, surplus);
  if (surplus > rounding && !isOnlyOne) {
    return callUs(twiceTitle, `An earlier payment has arrived, too: ${taka(surplus)} more than your order costs. Please call us to get them back.`);
  }
  const late = visits.flatMap((visit) => visit.late ?? []);
  return late.length ? lateNews(late) : { message: "Your last payment has arrived." };
}

function lateNews(jobs: readonly Job[]): News {
  const title = "Your appointment has passed";
  const message = `Your payment has arrived, but too late for ${namesOf(jobs)}. It stays valid:`;
  if (!jobs.every(canMove)) return callUs(title, `${message} please call us for another time.`);
  if (jobs.length > 1) {
    const toDo = { title, button: "View orders", go: goToOrders };
    return { message: `${message} please choose another time for each, under Get Support on its page.`, toDo };
  }
  const toDo = { title, button: "Choose another time", go: () => goToOrder(jobs[0]?.id, { choosesTime: true }) };
  return { message: `${message} please choose another time.`, toDo };
}

const twiceTitle = "Your order is paid twice";

export const callUs = (title: string, message: string): News => ({
  message,
  toDo: { title, button: "Call us", go: () => void LaunchUtils.sendCall(hotline) },
});
