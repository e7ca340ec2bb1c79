/*
 * Tells the customer that the order is canceled and offers two ways on: back leads to the order,
 * the button leads home.
 */
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../../assets/images/order_cancel_success.svg";
import { goHome, returnToOrder } from "../after_sales_ways.tsx";

export function CancelSuccessView({ jobId }: { jobId: number }) {
  // Replaces the usual step back, so the customer lands on the order and not on whichever screen
  // came before this one.
  useInsteadOfBack(() => returnToOrder(jobId));
  return (
    <Page appBar={<AppBar title="" elevation={0} />}>
      <StatusPage
        picture={picture}
        width={160}
        title="Order Canceled!"
        text="There are plenty of service providers waiting to serve you, hope to see you soon!"
      >
        <Button onTap={() => goHome("CancelSuccess", { isChanged: true })}>Back to Home</Button>
      </StatusPage>
    </Page>
  );
}
