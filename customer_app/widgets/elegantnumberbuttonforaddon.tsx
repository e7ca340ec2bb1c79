import { StepperRow } from "./stepper_row.tsx";
import { type QuantityProps, stepping, useQuantity } from "./stepping.ts";

/** The quantity of an add-on. It can be lowered to 1, below the add-on's own minimum. */
export function ElegantNumberButton(props: QuantityProps & { fillWidth?: boolean }) {
  const [quantity, setQuantity] = useQuantity(props);
  return (
    <StepperRow
      quantity={quantity}
      canDecrease={(quantity ?? 0) > 1}
      steps={stepping({ ...props, quantity }, setQuantity)}
      fillWidth={props.fillWidth}
    />
  );
}
