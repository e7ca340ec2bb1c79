/*
 * Confirms the new time and leads on, either to the payment that is still open or to the order.
 * The main button and the back gesture share `goOn`, so they end at the same place.
 */
import { useState } from "react";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../../assets/images/reschedule_success.svg";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { goHome, isForPayment, returnToOrder } from "../after_sales_ways.tsx";

export function RescheduleSuccessView({ jobId }: { jobId?: number }) {
  // State keeps the answer of the first render, so text, button and way back agree for as long as
  // the screen is open.
  const [isToBePaid] = useState(isForPayment);
  // `jobId` matters only when nothing is to be paid; the payment screen is already among the open
  // ones and is returned to.
  const goOn = () => (isToBePaid ? NavigationUtil.popUntil("OrderPaymentView") : returnToOrder(jobId));
  useInsteadOfBack(goOn);
  return (
    <StatusPage
      picture={picture}
      width={160}
      title="Rescheduled Successfully"
      text={
        isToBePaid
          ? "Please pay now. Nobody comes before that."
          : "Your service provider will contact you soon or you can also contact him/her from order details."
      }
    >
      <Button onTap={goOn}>{isToBePaid ? "Continue payment" : "Order Details"}</Button>
      <Button kind="plain" onTap={() => goHome("RescheduleSuccess", { isChanged: true })}>
        Back to Home
      </Button>
    </StatusPage>
  );
}
