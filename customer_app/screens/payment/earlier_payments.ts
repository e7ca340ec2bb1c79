import { type Begun, carryOn, finish, isBeingTold, paymentsOf, type Stand, standOf, standSoon, waive } from "toolkit/unfinished.ts";
import type { Bill } from "../../models/bills_response.ts";
import type { OrderPayment } from "./order_payment.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { showPaid } from "./payment_outcome.tsx";

type Earlier = Stand & { begun: Begun };

/** What has become of the payments that were made before for the same orders, by whatever means, and whose end the customer hasn't heard. */
export type EarlierPayments = Awaited<ReturnType<typeof earlierPayments>>;

export async function earlierPayments(jobIds: readonly number[]) {
  const payments = await standsOf(jobIds);
  const those = (is: Stand["is"]) => payments.filter((payment) => payment.is === is).map(({ begun }) => begun);
  // Where the money is then, the customer hears as anywhere else.
  if (those("not done").length) void carryOn();
  return {
    arrived: those("done"),
    /** What they have left to do, though it has arrived. */
    left: payments.find(({ is, news }) => is === "done" && news?.toDo)?.news,
    /** Nobody can say so far. */
    unknown: those("unknown"),
    /** Why not, when only a wallet that the customer isn't signed in to knows of one. */
    walletToAsk: payments.find(({ is, news }) => is === "unknown" && news)?.news?.message,
    /** They haven't been heard of, and may still come. */
    open: those("not so far"),
    /** They have taken the customer's money in vain. */
    lost: payments.filter(({ isLost }) => isLost),
  };
}

async function standsOf(jobIds: readonly number[]): Promise<Earlier[]> {
  const begun = (await paymentsOf(jobIds)).filter(({ isWaived }) => !isWaived);
  return Promise.all(begun.map((one) => standNow(one, jobIds)));
}

/** A yes may come while somebody waits. After it the bill is waited for as long as it takes, as any that the page reads. */
async function standNow(asked: Begun, jobIds: readonly number[]): Promise<Earlier> {
  const stand = asked.yes ? undefined : await standSoon(asked);
  if (stand && stand.is !== "unknown") return { begun: asked, ...stand };
  const begun = (await paymentsOf(jobIds)).find(({ id }) => id === asked.id) ?? asked;
  return { begun, ...(begun.yes ? await standOf(begun) : (stand ?? { is: "unknown" })) };
}

/** The customer reads on the payment page that they have paid after all. `before` is the bill without it. */
export async function tellArrived(payment: OrderPayment, { arrived, left }: EarlierPayments, before: Bill): Promise<void> {
  for (const begun of arrived) await finish(begun);
  payment.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
  await payment.choice.loadCredit();
  const paid = arrived.reduce((sum, { amount = 0 }) => sum + amount, 0);
  if (!left || !arrived.some(isBeingTold)) showPaid(payment, paid, before, left);
  payment.choice.select(undefined);
}

/** The customer wants to pay, though nobody can tell what became of them. They go on beside the new one. */
export async function waiveEarlier(jobIds: readonly number[]): Promise<void> {
  for (const { begun } of await standsOf(jobIds)) await waive(begun);
}
