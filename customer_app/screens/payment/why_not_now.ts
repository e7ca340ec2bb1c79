import { finish, lostFor, waive } from "toolkit/unfinished.ts";
import { mayComeLate } from "../../deeds/payments.ts";
import type { BillClearResponse } from "../../models/bill_clear_response.ts";
import { patientAnswerOf } from "../../repository/answer_of.ts";
import type { BillClearRequest } from "../../repository/payment_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { isMissed, missedText } from "../../utils/unpaid_visits.ts";
import { askBeforeRepeating } from "./ask_before_repeating.tsx";
import type { Confirmed, OrderPayment } from "./order_payment.ts";
import { OrderPaymentStatus } from "./order_payment_status.ts";
import { showPaidAlready } from "./payment_outcome.tsx";
import type { Reading } from "./payment_page.ts";

/** Why nothing can be paid now, in this order, each with what the customer is told. */
const reasons: readonly { isSo: (now: Now) => boolean; tell: (now: Now) => void }[] = [
  {
    // Nobody can say what is due, or whether it is paid already. The page tells that.
    isSo: ({ found }) => found.state !== "ready",
    tell: ({ payment, found }) => {
      payment.page.state = found.state;
      if (found.state === "unclear") uncover(payment);
    },
  },
  {
    // An earlier payment has arrived, and they are reading so. Or they have gone elsewhere.
    isSo: ({ payment, found }) => found.earlier.arrived.length > 0 || !payment.context.mounted,
    tell: () => {},
  },
  {
    // Something was added to the order, their other phone has paid, or nobody will come any more.
    isSo: ({ payment, confirmed }) => payment.bill.due !== confirmed.bill.due,
    tell: tellNewBill,
  },
  {
    // The time to be paid for has passed. The page says so, but not under one on which an amount or instalments are chosen.
    isSo: ({ payment }) => payment.missed !== undefined,
    tell: ({ payment }) => payment.context.isSeen || payment.page.tell(missedText(payment.missed!)),
  },
  {
    isSo: ({ payment, confirmed }) => confirmed.credit !== undefined && confirmed.credit !== payment.choice.credit,
    tell: ({ payment }) => payment.page.tell("Your credit has changed. Please check it again."),
  },
];

/** What the customer has confirmed, and what has been found out since. */
interface Now {
  payment: OrderPayment;
  confirmed: Confirmed;
  found: Reading;
}

export const billChanged = "Your bill has changed. Please check it again.";

function tellNewBill({ payment, confirmed }: Now): void {
  if (payment.due > 0) return payment.page.tell(billChanged);
  if ((payment.bill.paid ?? 0) <= (confirmed.bill.paid ?? 0)) return uncover(payment);
  payment.changePaymentStatus(OrderPaymentStatus.paymentSuccess);
  showPaidAlready(payment);
}

/** Back to the page from one on which an amount or instalments are chosen. */
function uncover({ context: { navigator, entry, mounted, isSeen } }: OrderPayment): void {
  if (mounted && !isSeen) navigator.popUntil((one) => one === entry);
}

/** Whether something stops what was confirmed. Then the customer has heard it. */
export function isStopped(now: Now): boolean {
  const reason = reasons.find(({ isSo }) => isSo(now));
  reason?.tell(now);
  return reason !== undefined;
}

/**
 * Where each payment begins: the marketplace is told how the orders will be paid. Gives nothing when there is a reason against it,
 * and when the customer turns back.
 */
export async function begin<T>(payment: OrderPayment, confirmed: Confirmed, clear: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> {
  if (!(await Network.instance.checkNetworkWithToast())) return undefined;
  for (let saysUnpaid = false; ; ) {
    const found = await payment.page.lookAnew(confirmed);
    if (!found || isStopped({ payment, confirmed, found })) return undefined;
    const { lost, open } = found.earlier;
    // They read it in the question.
    for (const { begun, ...stand } of lost) await finish(begun, stand);
    const [inVain] = await lostFor(payment.jobIds);
    const late = open.filter(mayComeLate);
    const doubt = inVain ? { ...payOnceMore, message: inVain.lost } : late.length && !saysUnpaid ? paidAlready : undefined;
    if (!doubt) {
      for (const one of late) await waive(one);
      return payment.page.unlessLeft(clear);
    }
    const word = await askBeforeRepeating(payment.context, doubt);
    if (!word) return undefined;
    // Whatever they say, it may have arrived meanwhile.
    if (!inVain) saysUnpaid = word === "repeat";
    else if (word === "repeat") await finish(inVain);
  }
}

const payOnceMore = { title: "Pay once more?", repeatText: "Pay once more" };
const paidAlready = {
  title: "Have you paid already?",
  message: "We haven’t heard of your last online payment yet. If you made it, wait a moment and check again, so that you don’t pay twice.",
  repeatText: "I haven’t paid yet",
};

/** `begin` for all ways but the wallet, with a part of the bill or instalments for those that have any. */
export const clearBill = (payment: OrderPayment, confirmed: Confirmed, more: Pick<BillClearRequest, "amount" | "emiMonths"> = {}) =>
  begin<BillClearResponse>(payment, confirmed, () => {
    return payment.repository.billClear({ jobIds: payment.jobIds, method: confirmed.method.method_name ?? "", ...more });
  });

/** To be asked right before money leaves: her other phone may have paid meanwhile. Gives what stands in the way. */
export async function whyNotNow({ repository, jobIds }: OrderPayment, confirmed: Confirmed): Promise<string | undefined> {
  const reply = await patientAnswerOf(() => repository.getBillAndUnpaid({ jobIds }));
  if (!reply.ok) return reply.message;
  const { bill, unpaid } = reply.data;
  const missed = unpaid.find(isMissed);
  return missed ? missedText(missed) : bill.due === confirmed.bill.due ? undefined : billChanged;
}

/** For a page that asks for what was due. A bill that can't be read says nothing. */
export async function hasNewBill({ repository, jobIds, bill: { due: asked } }: OrderPayment): Promise<boolean> {
  const reply = await patientAnswerOf(() => repository.getBills({ jobIds }));
  const due = reply.ok ? reply.data.bill?.due : undefined;
  return due !== undefined && due !== asked;
}
