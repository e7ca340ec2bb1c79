/*
 * Shows the result of an order that was placed and paid together, with two ways on: to the orders
 * or home. The close icon, the second button and the way back all end in `goHome` with the same
 * screen name, which replaces the pages below. What isn't `from` or `jobIds` goes on to
 * OrderSuccessView as it came.
 */
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import cancelIcon from "../../assets/svgs/cancel.svg";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { SubmitButtonWithDebounce } from "../../widgets/submitbutton.tsx";
import type { PaymentOrigin } from "./order_payment.ts";
import type { PlacedOrder } from "./order_card.tsx";
import { OrderSuccessView } from "./order_success_view.tsx";
import { goHome, useBackHome } from "./payment_result_view.tsx";
import { viewOrders } from "./view_orders.tsx";

interface PaymentFirstSuccessProps extends PlacedOrder {
  /** Where the payment was opened from. */
  from: PaymentOrigin;
  jobIds?: readonly number[];
}

/** An order was placed and paid in one go. */
export function PaymentFirstSuccessView({ from, jobIds = [], ...order }: PaymentFirstSuccessProps) {
  // PaymentResult gives the same name when it shows a success, so the landing page can't tell the
  // two screens apart by it.
  useBackHome("PaymentSuccessView");
  const close = () => goHome("PaymentSuccessView");
  const leading = (
    <IconButton label="Close" onTap={close}>
      <img src={cancelIcon} alt="" width={24} height={24} />
    </IconButton>
  );
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Transaction overview", { elevation: 0, leading })}
      bottom={
        <div className="flex gap-3 bg-white p-4">
          <Button kind="outlined" className="min-w-0 flex-1" onTap={() => void viewOrders({ from, jobIds })}>
            View orders
          </Button>
          <div className="min-w-0 flex-1">
            <SubmitButtonWithDebounce text="Go to home" onTap={close} />
          </div>
        </div>
      }
    >
      <OrderSuccessView {...order} />
    </Page>
  );
}
