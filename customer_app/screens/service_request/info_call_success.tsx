/*
 * Confirms a request to be called and offers the way home. The service request form puts this page
 * in its own place once the request is accepted, so the filled-in form isn't left underneath.
 */
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../assets/images/payment_success.svg";
import { goHome } from "../support/after_sales_ways.tsx";

export function InfoCallSuccessView() {
  return (
    <Page appBar={<AppBar title="" elevation={0} />}>
      <StatusPage picture={picture} title="Request Successful" text="We will call you within 30 minutes to confirm your order">
        <Button onTap={() => goHome("InfoCallSuccess")}>Back to Home</Button>
      </StatusPage>
    </Page>
  );
}
