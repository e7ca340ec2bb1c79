import { type RefObject, useEffect, useRef, useState } from "react";
import { taka, toPrecision } from "toolkit/amounts.ts";
import { toNonNullInt } from "toolkit/model.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { wholeNumberOf } from "toolkit/typed.ts";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { SubmitButtonWithDebounce } from "./submitbutton.tsx";

export interface OrderTotals {
  /** The discounted sum of all selected cart lines. */
  total: number;
  /** The order is above the maximum amount of its category. */
  isAboveMaximum: boolean;
}

interface QuantitySheetProps {
  initial: number;
  minQuantity: number;
  /** The last number typed, kept by the stepper from one opening to the next. */
  enteredRef: RefObject<number>;
  getTotals: () => OrderTotals;
  onTyped: (quantity: number, fallback: number) => void;
}

/** Takes a quantity by the keyboard and reports it with every key. Closes with true once it is accepted. */
export function QuantitySheet({ initial, minQuantity, enteredRef, getTotals, onTyped }: QuantitySheetProps) {
  const { navigator, entry } = useEntry();
  const [text, setText] = useState(String(initial));
  const [total, setTotal] = useState(() => getTotals().total);
  const field = useRef<HTMLInputElement>(null);
  const quantity = toNonNullInt(text);
  const isValid = quantity > 0 && quantity >= minQuantity;

  useEffect(() => {
    if (initial > 0 && initial >= minQuantity) enteredRef.current = initial;
    field.current?.focus({ preventScroll: true });
    // oxlint-disable-next-line react-hooks/exhaustive-deps -- what the sheet opened with
  }, []);

  const type = (digits: string) => {
    if (digits === text) return;
    setText(digits);
    const fallback = Math.max(enteredRef.current, minQuantity);
    enteredRef.current = toNonNullInt(digits);
    onTyped(enteredRef.current, fallback);
    const totals = getTotals();
    setTotal(totals.total);
    if (totals.isAboveMaximum) navigator.close(entry, true);
  };

  return (
    <SheetFrame title="Order Quantity">
      <div className="flex flex-col gap-4 px-4 pt-3 pb-4">
        <TextField
          ref={field}
          label="Give Quantity"
          inputMode="numeric"
          maxLength={9}
          reads={wholeNumberOf}
          value={text}
          error={text && !isValid ? `Order at least ${Math.max(1, minQuantity)}` : undefined}
          onChanged={type}
        />
        <p className="font-semibold">Total {taka(toPrecision(total, 0))}</p>
        <SubmitButtonWithDebounce text="ADD" disabled={!isValid} onTap={() => navigator.close(entry, true)} />
      </div>
    </SheetFrame>
  );
}
