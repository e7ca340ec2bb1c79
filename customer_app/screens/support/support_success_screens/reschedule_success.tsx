import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../../assets/images/reschedule_success.svg";
import { goHome, returnToOrder } from "../after_sales_ways.tsx";

export function RescheduleSuccessView({ jobId }: { jobId?: number }) {
  useInsteadOfBack(() => returnToOrder(jobId));
  return (
    <StatusPage
      picture={picture}
      width={160}
      title="Rescheduled Successfully"
      text="Your service provider will contact you soon or you can also contact him/her from order details."
    >
      <Button onTap={() => returnToOrder(jobId)}>Order Details</Button>
      <Button kind="plain" onTap={() => goHome("RescheduleSuccess", { isChanged: true })}>
        Back to Home
      </Button>
    </StatusPage>
  );
}
