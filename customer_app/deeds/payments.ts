import { isUnknown } from "toolkit/answer.ts";
import { taka } from "toolkit/amounts.ts";
import type { News } from "toolkit/news.tsx";
import { type Begun, isOlder, type Stand, Unfinished } from "toolkit/unfinished.ts";
import type { Bill } from "../models/bills_response.ts";
import { answerOf, patientAnswerOf } from "../repository/answer_of.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { notNoted, type Reply, success } from "../repository/reply.ts";
import { hotline, LaunchUtils } from "../utils/launch_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { goToCredit, goToPayment } from "./ways.tsx";

/** Of placed jobs, or of a voucher. Its id is the marketplace's own, by which it can be asked for as often as one likes. */
interface Payment {
  customerId: string;
  by: "credit" | "gateway";
  amount: number;
  jobIds?: readonly number[];
  giftCardId?: number;
  /** The customer has done their part: they wait to hear that it has arrived. */
  isMade?: boolean;
}
export type OpenPayment = Payment & Begun;

const payments = new Unfinished<Payment>("payment");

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
  const reply = await patientAnswerOf<unknown>(ask);
  if (reply.ok) return { is: "done", news: await arrived(payment) };
  if (isUnknown(reply)) return { is: "unknown" };
  return isSettled(payment) ? { is: "not done", news: await missed(payment) } : { is: "not so far" };
}

async function arrived({ giftCardId, isWaived, jobIds = [] }: OpenPayment): Promise<News> {
  if (giftCardId) return { message: "Your voucher is paid, and its credit is yours." };
  // Another one went beside it.
  const bill = isWaived ? await billOf(jobIds) : undefined;
  const surplus = (bill?.paid ?? 0) - (bill?.total ?? Infinity);
  if (!(surplus > 0)) return { message: "Your last payment has arrived." };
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
