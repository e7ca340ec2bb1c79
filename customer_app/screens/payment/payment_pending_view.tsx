/*
 * Shows a placed order as an OrderCard with ordering finished and paying online current; picture,
 * title and text follow the spread, so they win over order fields of those names.
 */
import pendingIcon from "../../assets/svgs/pending_payment.svg";
import { StepStrip } from "./order_step_view.tsx";
import { type PlacedOrder, OrderCard } from "./order_card.tsx";

/** The order waits for its online payment. */
export function PaymentPendingView(order: PlacedOrder) {
  return (
    <OrderCard {...order} picture={pendingIcon} title="Order pending!" text="Waiting for successful payment confirmation">
      <StepStrip
        steps={[
          { label: "Order initiated", state: "finished" },
          { label: "Pay online", state: "current" },
        ]}
      />
    </OrderCard>
  );
}
