import { useState } from "react";

/** From here on a quantity is typed, not stepped. */
export const MAX_QUANTITY = 10_000;

export interface QuantityProps {
  /** Absent shows nothing and counts as 0. */
  quantity?: number;
  minQuantity: number;
  /** `fallback` is the quantity to return to when the new one takes the order above its maximum amount. */
  onChanged: (quantity: number, fallback: number, check: { checkMaxOrderAmount: boolean }) => void;
  onDelete: () => void;
  onError?: (text: string) => void;
}

export interface Steps {
  increaseValue(): void;
  decreaseValue(): void;
  deleteButton(): void;
}

/** What the controls of a stepper do. Each new quantity is shown at once and then reported. */
export function stepping(props: QuantityProps, show: (quantity: number) => void): Steps {
  const { quantity = 0, minQuantity, onChanged, onDelete, onError } = props;
  return {
    increaseValue() {
      if (quantity < MAX_QUANTITY) {
        show(quantity + 1);
        onChanged(quantity + 1, quantity, { checkMaxOrderAmount: true });
      } else {
        onError?.("max value reached");
        show(MAX_QUANTITY);
      }
    },
    decreaseValue() {
      if (minQuantity < MAX_QUANTITY) {
        show(quantity - 1);
        onChanged(quantity - 1, 0, { checkMaxOrderAmount: false });
      } else {
        onError?.("min value reached");
        show(minQuantity);
      }
    },
    deleteButton() {
      show(0);
      onDelete();
    },
  };
}

/**
 * The quantity to show: the stepper's own last one until the owner draws it anew, then the owner's.
 * React keeps the props object through a drawing that the stepper itself asked for.
 */
export function useQuantity(props: QuantityProps): [number | undefined, (quantity: number) => void] {
  const [own, setOwn] = useState({ props, quantity: props.quantity });
  return [own.props === props ? own.quantity : props.quantity, (quantity) => setOwn({ props, quantity })];
}
