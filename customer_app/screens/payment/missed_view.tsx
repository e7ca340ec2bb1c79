/*
 * Tells the customer that one of the orders has missed its time, and offers another time where
 * canMove allows one.
 */
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../assets/svgs/pending_payment.svg";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { canMove, missedText, missedTitle } from "../../utils/unpaid_visits.ts";
import type { OrderPaymentViewState } from "./order_payment_view.tsx";

/** Why placed orders can't be paid: the time of this one has come before. */
export function MissedView({ state, job }: { state: OrderPaymentViewState; job: Job }) {
  // The length of payment.jobIds decides on the second button: with two orders the other can still
  // be paid, with one nothing would be left to pay.
  const { payment, chooseAnotherTime } = state;
  return (
    <StatusPage picture={picture} width={96} title={missedTitle} text={missedText(job)}>
      {canMove(job) && (
        <Button size="medium" onTap={() => void chooseAnotherTime()}>
          Choose another time
        </Button>
      )}
      {payment.jobIds.length > 1 && (
        <Button kind="plain" size="medium" onTap={() => void payment.leaveOut(job)}>
          Pay without it
        </Button>
      )}
    </StatusPage>
  );
}
