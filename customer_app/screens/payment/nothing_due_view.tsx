/*
 * Picks one notice for a bill that asks for nothing; the first reason that holds wins, so the
 * order of the checks matters.
 */
import { StatusPage } from "toolkit/ui/status_page.tsx";
import cancelledPicture from "../../assets/images/order_cancel_success.svg";
import paidPicture from "../../assets/images/payment_success.svg";
import type { Bill } from "../../models/bills_response.ts";
import { hasOpenPrice } from "../../utils/order_total.ts";
import { cancelledTitle, isCancelled } from "../../utils/unpaid_visits.ts";

/** Why the payment of placed orders has nothing to offer. */
export function NothingDueView({ bill }: { bill: Bill }) {
  // Goes first: a cancelled bill with an open price would otherwise promise an inspection.
  if (isCancelled(bill)) {
    return <StatusPage picture={cancelledPicture} width={160} title={cancelledTitle} text="Nobody will come, and there is nothing to pay." />;
  }
  // Goes before bill.paid, as something may be paid while the price is still to come, and that
  // order isn't paid yet.
  if (hasOpenPrice(bill)) return <StatusPage title="There is nothing to pay yet" text="The price follows after the inspection." />;
  if (bill.paid) return <StatusPage picture={paidPicture} width={160} title="This order is paid" text="There is nothing left to pay." />;
  return <StatusPage title="There is nothing to pay" text="Your order shows how it stands." />;
}
