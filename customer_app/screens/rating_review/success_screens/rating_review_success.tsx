/*
 * Thanks the customer after a rating, with an apology and a way to call the hotline for 1 to 3,
 * and a plain thank-you for 4 to 5. Both pages register `leave` as their answer to going back, so
 * back and the home button end in the same place.
 */
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import sadPicture from "../../../assets/images/rating_123.svg";
import gladPicture from "../../../assets/images/rating_45.svg";
import { hotline, LaunchUtils } from "../../../utils/launch_utils.ts";
import { goHome } from "../../support/after_sales_ways.tsx";

/**
 * One function serves both pages and both ways out, so `goHome` gets the same name each time.
 */
const leave = () => goHome("RatingReviewSuccess");

export function RatingReviewSuccessFor1To3() {
  useInsteadOfBack(leave);
  return (
    <StatusPage
      picture={sadPicture}
      title="Thank you for your feedback"
      text={`We want to apologize for your bad experience. Call us at ${hotline}, we will try to solve your problem.`}
    >
      <Button onTap={leave}>Back to Home</Button>
      <Button kind="plain" onTap={() => void LaunchUtils.sendCall(hotline)}>
        Contact US
      </Button>
    </StatusPage>
  );
}

export function RatingReviewSuccessFor4To5() {
  useInsteadOfBack(leave);
  return (
    <StatusPage
      picture={gladPicture}
      title="Thank you for your feedback"
      text="By making your voice heard, you help us improve services."
    >
      <Button onTap={leave}>Back to Home</Button>
    </StatusPage>
  );
}
