import { useLayoutEffect, useRef } from "react";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { AddButtonPlaceholder } from "./add_button.tsx";
import { type OrderTotals, QuantitySheet } from "./quantity_sheet.tsx";
import { StepperRow } from "./stepper_row.tsx";
import { MAX_QUANTITY, type QuantityProps, stepping, useQuantity } from "./stepping.ts";

interface ElegantNumberButtonProps extends QuantityProps {
  /** The totals of the cart as they are when called; shown where a large quantity is typed. */
  getTotals: () => OrderTotals;
  /** True when the edit sheet has opened, false when it was left without a result. */
  onEditSheet?: (isOpen: boolean) => void;
  isLoading?: boolean;
  disable?: boolean;
}

/** The quantity of a service, an option or a cart line. From 10000 up it is typed instead of stepped. */
export function ElegantNumberButton(props: ElegantNumberButtonProps) {
  const [quantity, setQuantity] = useQuantity(props);
  const { minQuantity, isLoading = false, disable = false } = props;
  const isTyped = (quantity ?? 0) >= MAX_QUANTITY;

  // The sheet lies elsewhere on the screen, yet reports to whoever owns the stepper by then.
  const latest = useRef({ props, setQuantity });
  useLayoutEffect(() => void (latest.current = { props, setQuantity }));
  const entered = useRef(0);

  const showCustomDialog = async () => {
    const sheet = (
      <QuantitySheet
        initial={quantity ?? minQuantity}
        minQuantity={minQuantity}
        enteredRef={entered}
        getTotals={() => latest.current.props.getTotals()}
        onTyped={(typed, fallback) => {
          latest.current.setQuantity(typed);
          latest.current.props.onChanged(typed, fallback, { checkMaxOrderAmount: true });
        }}
      />
    );
    const opening = setTimeout(() => latest.current.props.onEditSheet?.(true), 100);
    const isDone = await NavigationUtil.navigatorKey.show("sheet", sheet);
    clearTimeout(opening);
    if (!isDone) setTimeout(() => latest.current.props.onEditSheet?.(false), 200);
  };

  return (
    <div className="relative w-fit">
      <StepperRow
        quantity={quantity}
        canDecrease={!isTyped && (quantity ?? 0) > minQuantity}
        steps={stepping({ ...props, quantity }, setQuantity)}
        onEdit={isTyped ? () => void showCustomDialog() : undefined}
        disabled={disable}
      />
      {isLoading && (
        <div className="absolute inset-0">
          <AddButtonPlaceholder />
        </div>
      )}
    </div>
  );
}
