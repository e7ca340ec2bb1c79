import { taka } from "toolkit/amounts.ts";
import { clock } from "toolkit/clock.ts";
import type { News } from "toolkit/news.tsx";
import { type Begun, isOlder, paymentsOf, type Stand, standOf, Unfinished } from "toolkit/unfinished.ts";
import type { Bill } from "../models/bills_response.ts";
import type { Job } from "../models/order_details_responses/job_details_response.ts";
import { answerOf } from "../repository/answer_of.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { isNone } from "../repository/reply.ts";
import { signedIn } from "../utils/signed_in.ts";
import { canMove, isCancelled, isMissed, missedText, missedTitle, waitingText } from "../utils/unpaid_visits.ts";
import { isAwaited, mayComeLate } from "./payments.ts";
import { goToOrder, goToPayment, isAtPayment } from "./ways.tsx";

/** Placed to be paid at once: nobody comes before that. */
export interface UnpaidOrder {
  customerId: string;
  /** The jobs that it was placed as. */
  placed: readonly number[];
  /** In which run of the app the customer has seen that it waits for its payment. */
  seenIn?: string;
}

const unpaid = new Unfinished("unpaid order");
const thisRun = crypto.randomUUID();

/** A phone that can't write it down still lists the order as one that waits for its payment. */
export async function awaitPayment(placed: readonly number[], { isSeen }: { isSeen: boolean }): Promise<void> {
  const customerId = (await signedIn())?.id ?? "";
  if (placed.length) await unpaid.begin({ customerId, placed, seenIn: isSeen ? thisRun : undefined }).catch(() => {});
}

/** Whoever has seen the order wait for its payment isn't told before the app is opened again, or an hour later and elsewhere. */
export async function carryOn({ placed: jobIds, seenIn, begunMs }: UnpaidOrder & Begun): Promise<Stand> {
  if ((seenIn === thisRun && clock.nowMs() - begunMs < 60 * 60_000) || isAtPayment()) return { is: "not so far" };
  // What the customer has paid comes first: it may be all. If it never arrives, its own news leads to the bill.
  let isUnclear = false;
  let wasAtBank = false;
  for (const payment of await paymentsOf(jobIds)) {
    const { is, news, isAbandoned } = await standOf(payment);
    if (is === "not done" && news) return { is: "done" };
    if (is === "not so far" && isAwaited(payment)) return { is: "not so far" };
    if (payment.isWaived) continue;
    // The app may have ended on a bank's page: only the customer knows whether they have paid there.
    wasAtBank ||= isAbandoned || (is === "not so far" && mayComeLate(payment));
    if (is !== "unknown" || isAbandoned) continue;
    // It may stay so for ever, and nobody comes meanwhile.
    if (!isOlder(payment, 60)) return { is: "not so far" };
    isUnclear = true;
  }
  const reply = await answerOf(() => new PaymentRepository().getBillAndUnpaid({ jobIds }));
  if (!reply.ok) return { is: isNone(reply) ? "done" : "unknown" };
  const { bill, unpaid } = reply.data;
  if (!((bill.due ?? 0) > 0) || isCancelled(bill)) return { is: "done" };
  const waiting = waitingText(unpaid, jobIds.length);
  const missed = unpaid.find(isMissed);
  const news = isUnclear ? unclearNews(waiting, jobIds) : missed ? missedNews(missed, jobIds) : unpaidNews(bill, waiting, jobIds);
  const message = wasAtBank && !isUnclear ? `${news.message} ${mayStillArrive}` : news.message;
  return { is: "not done", news: { ...news, message, jobIds } };
}

const mayStillArrive = "If you have paid already, your money may still arrive, and you don’t need to pay again.";

/** Whoever has paid isn't asked to do so once more. */
function unclearNews(waiting = "", jobIds: readonly number[]): News {
  const message = `Your order is placed, but we don’t know yet whether your money has moved. ${waiting}`.trim();
  return { message, toDo: { title: "Your payment isn’t confirmed yet", button: "See the bill", go: () => goToPayment(jobIds) } };
}

function missedNews(job: Job, jobIds: readonly number[]): News {
  const way = canMove(job)
    ? { button: "Choose another time", go: () => goToPayment(jobIds, { choosesTime: true }) }
    : { button: "View order", go: () => goToOrder(job.id) };
  return { message: missedText(job), toDo: { title: missedTitle, ...way } };
}

function unpaidNews({ due = 0, paid = 0 }: Bill, waiting = "", jobIds: readonly number[]): News {
  const [title, message] =
    paid > 0
      ? ["Your order isn’t fully paid yet", `${taka(paid)} have arrived, and ${taka(due)} are still to be paid.`]
      : ["Your order isn’t paid yet", `It is placed, and ${taka(due)} are due.`];
  return { message: `${message} ${waiting}`.trim(), toDo: { title, button: "Pay now", go: () => goToPayment(jobIds) } };
}
