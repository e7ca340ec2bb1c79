/*
 * Splits a bill between the credit and the customer, and words the result twice: as a line and as
 * the last rows of a bill. Both go through creditShare, so they name the same sums, and both show
 * nothing when it gives undefined.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { totalText } from "../../utils/order_total.ts";
import type { OrderPayment } from "./order_payment.ts";
import { zelvoCredit } from "./payment_methods.ts";

/** What the chosen credit takes of the bill, and what it leaves to be paid. Nothing while another method is chosen. */
export function creditShare({ choice, payableAmount }: OrderPayment) {
  const { credit = 0, selectedMethodName } = choice;
  // Negated so that an undefined or NaN amount is turned away just as 0 is.
  if (selectedMethodName !== zelvoCredit || !(payableAmount > 0)) return undefined;
  // With a credit of 300, a bill of 500 gives used 300 and due 200; with a credit of 800, it gives
  // 500 and 0.
  const used = Math.min(credit, payableAmount);
  return { used, due: payableAmount - used };
}

/** The same in a line. */
export const CreditNote = observer(function CreditNote({ payment }: { payment: OrderPayment }) {
  const share = creditShare(payment);
  if (!share) return null;
  return (
    <>
      <span className="whitespace-nowrap">{taka(share.used)} will be used</span>,{" "}
      <span className="inline-block">{whatIsLeft(share.due, payment)}</span>
    </>
  );
});

function whatIsLeft(due: number, { isPrepaid, hasOpenPrice }: OrderPayment): string {
  // Comes before isPrepaid, or a bill that is covered whole would ask for 0 online.
  if (!(due > 0)) return hasOpenPrice ? "only the price after inspection stays due" : "nothing stays due";
  return isPrepaid ? `then pay ${taka(due)} online` : `${taka(due)} stays due`;
}

/** The same as the end of a bill. */
export function CreditRows({ payment }: { payment: OrderPayment }) {
  const share = creditShare(payment);
  if (!share) return null;
  const { isPrepaid, hasOpenPrice } = payment;
  // No sum can be paid online before the price is known, so even a prepaid order then reads "Stays
  // due".
  const isOnlyPriceLeft = hasOpenPrice && !(share.due > 0);
  return (
    <dl className="mt-4 flex flex-col gap-3 rounded-lg border border-line p-4 text-sm">
      <div className="flex justify-between gap-4 text-ink-soft">
        <dt>From Zelvo Credit</dt>
        <dd className="shrink-0">{taka(share.used)}</dd>
      </div>
      <div className="flex justify-between gap-4 font-semibold">
        <dt>{isPrepaid && !isOnlyPriceLeft ? "Then to pay online" : "Stays due"}</dt>
        <dd>{isPrepaid && !isOnlyPriceLeft ? taka(share.due) : totalText(share.due, hasOpenPrice)}</dd>
      </div>
    </dl>
  );
}
