/*
 * Draws the cash row of a list of payment methods as a radio button, with notes below it while it
 * is chosen. It keeps no state: the parent says which payment is selected, and a tap only reports
 * the cash payment back.
 */
import type { Ref } from "react";
import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import icon from "../../assets/svgs/ic_cod.svg";
import type { Payments } from "../../models/payment_methods_response.ts";

/**
 * The texts also serve as keys of the list items, so no two may be the same.
 */
const notes = [
  "You can pay online after placing the order",
  "You can also pay online upon receiving the service or product, or pay in cash to our partner",
];

interface PayOnDeliveryProps {
  /**
   * Goes on to the outermost element, which gives the parent a handle on the row and its notes
   * together.
   */
  ref: Ref<HTMLDivElement>;
  codPayment: Payments;
  selectedPayment: Payments | undefined;
  /**
   * Called on every tap, also when cash is selected already.
   */
  onTap: (payment: Payments) => void;
}

/** Cash on delivery; once chosen, it says what paying later means. */
export function PayOnDelivery({ ref, codPayment, selectedPayment, onTap }: PayOnDeliveryProps) {
  // Compared by name and not by object, so the row stays selected when the methods are loaded anew
  // as other objects.
  const isSelected = selectedPayment?.name === codPayment.name;
  return (
    <div ref={ref} className="scroll-mb-3">
      <button
        type="button"
        role="radio"
        aria-checked={isSelected}
        className="flex w-full items-center gap-[13px] px-6 py-3 text-left active:bg-surface"
        onClick={() => onTap(codPayment)}
      >
        <img src={icon} alt="" className="h-8 w-10 shrink-0 rounded-lg" />
        <span className="min-w-0 flex-1">
          <span className="block text-sm font-medium">{codPayment.name}</span>
          <span className="block text-xs text-ink-muted">{codPayment.description}</span>
        </span>
        <SelectionIcon selected={isSelected} />
      </button>
      {isSelected && (
        <ul className="mx-6 mb-3 flex flex-col gap-1 rounded-lg bg-surface p-3 text-xs/[1.5] text-ink-soft">
          {notes.map((note) => (
            <li key={note} className="flex gap-2">
              <span aria-hidden="true">•</span>
              {note}
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
