/*
 * Draws the footer of an order's page from the view state alone: the state says whether there is
 * something to pay, whether the banner about several payment methods shows, and where a tap leads.
 * Closing the banner goes through the state too, so nothing is remembered here.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import picture from "../../assets/images/partial_payment_background.svg";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { isMissed } from "../../utils/unpaid_visits.ts";
import type { OrderDetailsViewState } from "./order_details_view.tsx";

/** The way to pay, as long as something is due. */
export const PaymentBar = observer(function PaymentBar({ state }: { state: OrderDetailsViewState }) {
  // A due of undefined or 0 ends at `!job?.due`, one of -50 at the second test. The bill may still
  // be undefined, which only leaves out the banner.
  const { job, bill, showPartialPaymentBanner, screenState } = state;
  // While another job is on its way, the old one must not be paid.
  if (screenState !== ScreenStates.HAS_DATA || !job?.due || job.due < 0) return null;
  // A missed job loses the banner and gets another label, but its button calls the same
  // `navigateToPaymentScreen`.
  const isLate = isMissed(job);
  return (
    <footer className="shrink-0 border-t border-line bg-white">
      {bill?.is_partial_payable && showPartialPaymentBanner && !isLate && (
        <div className="relative py-3 pr-12 pl-4" style={{ background: `url("${picture}") center / cover` }}>
          <IconButton label="Close" className="absolute top-1 right-1" onTap={state.closePartialPaymentBanner}>
            <CloseIcon size={20} />
          </IconButton>
          <h2 className="text-sm font-semibold">Pay using multiple payment methods!</h2>
          <p className="mt-1 text-xs/[1.5]">You can now pay your bill using different payment methods for a single order.</p>
        </div>
      )}
      <div className="px-3 py-3">
        <Button once onTap={state.navigateToPaymentScreen}>
          {isLate ? "Choose another time" : "Proceed to pay"}
        </Button>
      </div>
    </footer>
  );
});
