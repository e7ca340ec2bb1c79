/*
 * Thanks the customer for a complaint and leads on, either to its details or back to the order.
 * Both ways back go through returnToOrder, so the order is refreshed whichever is used.
 */
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../../../assets/images/complain_success.svg";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { SupportFeedbackView } from "../../../screens.tsx";
import { returnToOrder } from "../../after_sales_ways.tsx";

/**
 * The reply to a complaint may lack an id. The button for the details is then left out, as they
 * can't be opened without it.
 */
export function ComplainPostSuccessView({ jobId, complainId }: { jobId: number; complainId: number | undefined }) {
  const goBack = () => returnToOrder(jobId);
  // Plain back would lead to the list from which the complaint was just sent.
  useInsteadOfBack(goBack);
  return (
    <StatusPage
      picture={picture}
      title="Thank You!"
      text="Thanks for valuable feedback. We will get in touch with you shortly."
    >
      {complainId !== undefined && (
        <Button
          onTap={() =>
            void NavigationUtil.goToNextScreen(<SupportFeedbackView jobId={jobId} complainId={complainId} source="from OrderDetail" />)
          }
        >
          View issue details
        </Button>
      )}
      <Button kind="plain" onTap={goBack}>
        Back to order details
      </Button>
    </StatusPage>
  );
}
