import { isUnknown } from "toolkit/answer.ts";
import { taka } from "toolkit/amounts.ts";
import type { News } from "toolkit/news.tsx";
import { type Begun, isOlder, type Stand, Unfinished } from "toolkit/unfinished.ts";
import type { Bill } from "../models/bills_response.ts";
import type { CheckTransactionResponse } from "../models/check_transaction_response.ts";
import type { CommonPostResponse } from "../models/common_post_response.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { answerOf, patientAnswerOf } from "../repository/answer_of.ts";
import { OrderDetailsRepository } from "../repository/order_details_repository.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { notNoted, type Reply, success } from "../repository/reply.ts";
import { hotline, LaunchUtils } from "../utils/launch_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { canMove, isPaidTooLate, namesOf } from "../utils/unpaid_visits.ts";
import { goToCredit, goToOrder, goToOrders, goToPayment } from "./ways.tsx";

/** Of placed jobs, or of a voucher. Its id is the marketplace's own, by which it can be asked for as often as one likes. */
export interface Payment {
  customerId: string;
  by: "credit" | "gateway";
  amount: number;
  jobIds?: readonly number[];
  /** Of these, those that nobody comes to before. */
  unpaid?: readonly number[];
  giftCardId?: number;
  /** The customer has done their part: they wait to hear that it has arrived. */
  isMade?: boolean;
}
export type OpenPayment = Payment & Begun;

const payments = new Unfinished("payment");

/** To be awaited before the call or the page that may take the money. */
export async function beginPayment(transactionId: string, payment: Omit<Payment, "customerId">): Promise<Reply<OpenPayment>> {
  const customerId = (await signedIn())?.id ?? "";
  return payments.begin({ ...payment, id: transactionId, customerId }).then(success, () => notNoted);
}

export const noteMade = ({ id }: OpenPayment): Promise<void> => payments.update({ id, isMade: true });

/** Credit is spent at once, or not at all. A gateway may tell the marketplace late. */
export const mayComeLate = (payment: Begun): boolean => (payment as OpenPayment).by === "gateway";

/** The customer has paid on a gateway's page, and waits to hear of it. */
export const isAwaited = (payment: Begun): boolean => mayComeLate(payment) && (payment as OpenPayment).isMade === true && !payment.isWaived;

/** Those for a voucher that the customer who is signed in has begun. */
export async function paymentsForVoucher(giftCardId: number): Promise<OpenPayment[]> {
  const customerId = (await signedIn())?.id;
  return (await payments.all()).filter((payment) => payment.giftCardId === giftCardId && payment.customerId === customerId);
}

/** A gateway's notice can be late by a day, the call that spends the credit by ten minutes. */
const isSettled = (payment: OpenPayment) => isOlder(payment, payment.by === "gateway" ? 24 * 60 : 10);

/** The credit is spent by the first call, and pays the bill with the second: that one can be repeated, and tells. */
export async function carryOn(payment: OpenPayment): Promise<Stand> {
  const repository = new PaymentRepository();
  const { id: transactionId, by } = payment;
  const ask = () => (by === "credit" ? repository.validate({ transactionId }) : repository.checkTransaction({ transactionId }));
  const reply = await patientAnswerOf<CommonPostResponse | CheckTransactionResponse>(ask);
  if (reply.ok) {
    const late = await paidTooLate(payment, "info" in reply.data ? reply.data.info?.created_at : undefined);
    return late ? { is: "done", news: await arrived(payment, late) } : { is: "unknown" };
  }
  if (isUnknown(reply)) return { is: "unknown" };
  return isSettled(payment) ? { is: "not done", news: await missed(payment) } : { is: "not so far" };
}

/** The visits that need another time. Nothing when nobody answers for them. */
async function paidTooLate({ unpaid = [] }: OpenPayment, paidAt: string | undefined): Promise<Job[] | undefined> {
  if (!paidAt) return [];
  const replies = await Promise.all(unpaid.map((jobId) => patientAnswerOf(() => new OrderDetailsRepository().getOrderDetail({ jobId }))));
  if (replies.some(isUnknown)) return undefined;
  // With a date that can't be read nothing counts as late.
  return replies.flatMap((reply) => (reply.ok && reply.data.job) || []).filter((job) => isPaidTooLate(job, new Date(paidAt)));
}

function lateNews(jobs: readonly Job[]): News {
  const title = "Your appointment has passed";
  const message = `Your payment has arrived, but too late for ${namesOf(jobs)}. It stays valid:`;
  if (!jobs.every(canMove)) {
    const toDo = { title, button: "Call us", go: () => void LaunchUtils.sendCall(hotline) };
    return { message: `${message} please call us for another time.`, toDo };
  }
  if (jobs.length > 1) {
    const toDo = { title, button: "View orders", go: goToOrders };
    return { message: `${message} please choose another time for each, under Get Support on its page.`, toDo };
  }
  const toDo = { title, button: "Choose another time", go: () => goToOrder(jobs[0]?.id, { choosesTime: true }) };
  return { message: `${message} please choose another time.`, toDo };
}

async function arrived({ giftCardId, isWaived, jobIds = [] }: OpenPayment, late: readonly Job[]): Promise<News> {
  if (giftCardId) return { message: "Your voucher is paid, and its credit is yours." };
  // Another one went beside it.
  const bill = isWaived ? await billOf(jobIds) : undefined;
  const surplus = (bill?.paid ?? 0) - (bill?.total ?? Infinity);
  if (!(surplus > 0)) return late.length ? lateNews(late) : { message: "Your last payment has arrived." };
  const message = `An earlier payment has arrived, too: ${taka(surplus)} more than your order costs. Please call us to get them back.`;
  return { message, toDo: { title: "Your order is paid twice", button: "Call us", go: () => void LaunchUtils.sendCall(hotline) } };
}

async function billOf(jobIds: readonly number[]): Promise<Bill | undefined> {
  const reply = await answerOf(() => new PaymentRepository().getBills({ jobIds }));
  return reply.ok ? reply.data.bill : undefined;
}

/** Only for who waits for it, and has something left to pay. */
async function missed({ by, amount, isMade, isWaived, jobIds, giftCardId }: OpenPayment): Promise<News | undefined> {
  if (!isMade || isWaived) return undefined;
  const title = "Your payment hasn’t arrived";
  const message = `We haven’t received the ${taka(amount)} that you paid`;
  if (!jobIds) {
    const toDo = { title, button: "View credit", go: goToCredit };
    return giftCardId ? { message: `${message} for a voucher. If your account was charged, please call us.`, toDo } : undefined;
  }
  const bill = await billOf(jobIds);
  if (bill && !((bill.due ?? 0) > 0)) return undefined;
  const toDo = { title, button: "See the bill", go: () => goToPayment(jobIds) };
  if (by === "credit") return { message: "Your credit wasn’t used, and the bill is still open.", toDo };
  return { message: `${message}, and the bill is still open. If your account was charged, please call us.`, toDo };
}
