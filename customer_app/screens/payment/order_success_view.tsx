import checkIcon from "../../assets/svgs/ic_check_green.svg";
import { StepStrip } from "./order_step_view.tsx";
import { type PlacedOrder, getPaymentType, OrderCard } from "./order_card.tsx";
import { cashOnDelivery } from "./payment_methods.ts";

/** The order is placed, and how it is paid. */
export function OrderSuccessView(order: PlacedOrder) {
  const isCash = (order.paymentMethod ?? cashOnDelivery) === cashOnDelivery;
  return (
    <OrderCard
      {...order}
      picture={checkIcon}
      title="Congratulations"
      text={
        <>
          Order placed successfully by <strong>{getPaymentType(order.paymentMethod)}</strong>
        </>
      }
    >
      {isCash && (
        <StepStrip
          steps={[
            { label: "Order placed", state: "finished" },
            { label: "Pay online", state: "current" },
          ]}
        />
      )}
    </OrderCard>
  );
}
