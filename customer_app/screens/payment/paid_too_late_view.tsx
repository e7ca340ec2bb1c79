import type { News } from "toolkit/news.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../../assets/svgs/pending_payment.svg";
import { goHome, useBackHome } from "./payment_result_view.tsx";

/** Drawn in the place of a success: the payment has arrived, but the time that it was for has passed, or it isn't owed any more. */
export function PaidTooLateView({ message, toDo: { title, button, go } }: Required<Pick<News, "message" | "toDo">>) {
  useBackHome("PaymentSuccessView");
  return (
    <StatusPage picture={picture} width={96} title={title} text={message}>
      <Button once onTap={go}>
        {button}
      </Button>
      <Button kind="plain" onTap={() => goHome("PaymentSuccessView")}>
        Back to Home
      </Button>
    </StatusPage>
  );
}
