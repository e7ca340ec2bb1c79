import { isUnknown } from "toolkit/answer.ts";
import { taka } from "toolkit/amounts.ts";
import { askAgain } from "toolkit/ask_again.ts";
import type { News } from "toolkit/news.tsx";
import { type Begun, type Heard, isOlder, noteYes, type Said, type Stand, takeStep, Unfinished } from "toolkit/unfinished.ts";
import type { PaidOrders } from "zelvo_pay_sdk/index.ts";
import type { CheckTransactionResponse } from "../models/check_transaction_response.ts";
import { patientAnswerOf } from "../repository/answer_of.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { isNone, notNoted, type Reply, success } from "../repository/reply.ts";
import { zelvoCredit } from "../screens/payment/payment_methods.ts";
import { DateTimeUtils } from "../utils/date_time_utils.ts";
import { hotline } from "../utils/launch_utils.ts";
import { signedIn } from "../utils/signed_in.ts";
import { callUs, endOfPayment } from "./end_of_payment.ts";
import { goToCredit, goToPayment } from "./ways.tsx";

/** Of placed jobs, or of a voucher. Its id is the marketplace's own. */
export interface Payment extends Partial<PaidOrders> {
  customerId: string;
  by: "credit" | "gateway";
  amount: number;
  /** The customer's credit before, as long as the call that takes it has had no answer. */
  creditBefore?: number;
  /** What other payments have taken of it since, by their ids. */
  takenSince?: Record<string, number>;
  /** That call has had a yes. */
  hasLeft?: boolean;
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

/** The call that takes the credit is answered. */
export async function noteAnswered(payment: OpenPayment, { ok: hasLeft }: Reply<unknown>): Promise<OpenPayment> {
  await payments.update({ id: payment.id, creditBefore: undefined, hasLeft });
  if (hasLeft) await claimCredit(payment);
  return { ...payment, creditBefore: undefined, hasLeft };
}

/** The marketplace has the money of a gateway. */
export const noteArrived = (payment: OpenPayment, { info }: CheckTransactionResponse) => noteYes(payment, info?.created_at);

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

export const carryOn = (payment: OpenPayment): Promise<Stand> => (payment.by === "credit" ? standOfCredit : standAtGateway)(payment);

async function standAtGateway(payment: OpenPayment): Promise<Stand> {
  const { id: transactionId, jobIds, yes } = payment;
  if (!yes) {
    const reply = await patientAnswerOf(() => new PaymentRepository().checkTransaction({ transactionId }));
    if (reply.ok) return standAtGateway(await noteArrived(payment, reply.data));
    if (isUnknown(reply)) return { is: "unknown", isAbandoned: !payment.isMade };
    if (!isSettled(payment)) return { is: "not so far" };
    const news = missed(payment);
    return jobIds && news ? endOfPayment({ ...payment, jobIds, said: "no", missed: news }) : { is: "not done", news };
  }
  if (!jobIds) return { is: "done", news: { message: "Your voucher is paid, and its credit is yours." } };
  // With a date that is missing or can't be read nothing counts as late.
  return endOfPayment({ ...payment, jobIds, said: "yes", paidAt: yes.words ? DateTimeUtils.momentOf(yes.words) : undefined });
}

/** The credit is taken by one call, and pays the bill with this one. */
export function validate(payment: OpenPayment, way?: string): Promise<Heard | undefined> {
  const send = async (): Promise<Said | undefined> => {
    const reply = await new PaymentRepository().validate({ transactionId: payment.id });
    if (reply.ok) await claimCredit(payment);
    return isUnknown(reply) ? undefined : { is: reply.ok ? "yes" : "no" };
  };
  return askAgain(() => takeStep(payment, send, way), Boolean);
}

/** Credit that this one has taken is no sign that an earlier payment has taken it. */
async function claimCredit({ id, customerId, amount, begunMs }: OpenPayment): Promise<void> {
  for (const other of await payments.all()) {
    if (other.id === id || other.customerId !== customerId || other.begunMs > begunMs || other.creditBefore === undefined) continue;
    await payments.update({ id: other.id, takenSince: { ...other.takenSince, [id]: amount } });
  }
}

async function standOfCredit(payment: OpenPayment): Promise<Stand> {
  const { jobIds = [], takenSince = {} } = payment;
  const creditBefore = payment.creditBefore && Object.values(takenSince).reduce((rest, sum) => rest - sum, payment.creditBefore);
  const endOf = async (heard: Heard | undefined, gone = 0): Promise<Stand> => {
    if (!heard) return { is: "unknown" };
    const hasLeft = gone ? "maybe" : payment.hasLeft;
    const news = gone ? missedCredit(gone) : missed(payment);
    const stand = await endOfPayment({ ...payment, jobIds, said: heard.is, paidAt: new Date(heard.sentMs), missed: news, hasLeft }, zelvoCredit);
    // Where the service's own yes got lost, the bill has given it.
    if (stand.is === "done") await claimCredit(payment);
    return stand;
  };
  const first = await endOf(await validate(payment));
  if (first.is !== "not done" || creditBefore === undefined) return first;

  // The call that takes the credit may have been overtaken. Credit that has gone since would pay nothing without a validation.
  const reply = await patientAnswerOf(() => new PaymentRepository().getZelvoCredit());
  if (!reply.ok && !isNone(reply)) return { is: "unknown" };
  const credit = (reply.ok && reply.data.settings?.credit) || 0;
  const gone = creditBefore - credit;
  const last = gone === 0 ? first : await endOf(await validate(payment, `with ${credit} left`), gone >= payment.amount ? gone : 0);
  if (last.isLost) return (await mayBeTakenSince(payment)) ? { is: "unknown" } : last;
  return last.is === "not done" && !isSettled(payment) ? { is: "not so far" } : last;
}

/** A later payment may have the credit that this one misses: what became of that is found out first. */
async function mayBeTakenSince({ id, customerId }: OpenPayment): Promise<boolean> {
  const all = await payments.all();
  const later = all.slice(all.findIndex((one) => one.id === id) + 1);
  return later.some((other) => other.customerId === customerId && other.creditBefore !== undefined && !other.yes);
}

/** Nobody has said that this payment took it: another phone may have spent it. */
const missedCredit = (gone: number): News =>
  callUs(
    "Your order isn’t paid",
    `${taka(gone)} of your credit are gone, and this order didn’t get them. If they haven’t paid for something else, please call us at ${hotline}.`,
  );

/** Only for who waits for it, or is without it. */
function missed({ by, amount, hasLeft, isMade, isWaived, jobIds, giftCardId }: OpenPayment): News | undefined {
  if (hasLeft) return callUs("Your order isn’t paid", `${taka(amount)} have left your credit, but your order didn’t get them. Please call us at ${hotline}.`);
  if (!isMade || isWaived) return undefined;
  const title = "Your payment hasn’t arrived";
  const message = `We haven’t received the ${taka(amount)} that you paid`;
  if (!jobIds) {
    const toDo = { title, button: "View credit", go: goToCredit };
    return giftCardId ? { message: `${message} for a voucher. If your account was charged, please call us.`, toDo } : undefined;
  }
  const toDo = { title, button: "See the bill", go: () => goToPayment(jobIds) };
  if (by === "credit") return { message: "Your credit wasn’t used, and the bill is still open.", toDo };
  return { message: `${message}, and the bill is still open. If your account was charged, please call us.`, toDo };
}
