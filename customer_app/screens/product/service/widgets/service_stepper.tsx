/*
 * Connects the number button to a `QuantityStepping` and to the totals of the order. It keeps no
 * state of its own.
 */
import type { Service } from "../../../../models/service_list_response.ts";
import { ElegantNumberButton } from "../../../../widgets/elegantnumberbutton.tsx";
import { minQuantityOf, type QuantityStepping } from "../../../orderjourney/change_quantity.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";

interface ServiceStepperProps {
  service: Service;
  quantity: number;
  /**
   * Owned by the caller, so it survives when the stepper disappears at quantity zero.
   */
  stepping: QuantityStepping;
}

/**
 * Handed over as a function, so the totals are read when the button asks for them, not when it is
 * rendered.
 */
function orderTotals() {
  const { discountedTotal, isAboveMaxOrderAmount } = PriceDataManager.instance.selectedTotals;
  return { total: discountedTotal, isAboveMaximum: isAboveMaxOrderAmount };
}

/** How many of a service, or of one of its answers, are in the cart. */
export function ServiceStepper({ service, quantity, stepping }: ServiceStepperProps) {
  return (
    <ElegantNumberButton
      quantity={quantity}
      minQuantity={minQuantityOf(service)}
      onChanged={stepping.onChanged}
      onDelete={stepping.onDelete}
      onEditSheet={stepping.onEditSheet}
      getTotals={orderTotals}
    />
  );
}
