/*
 * Puts a label and a checkbox on one line, inside a single label element.
 */
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";

interface TickRowProps {
  label: string;
  isTicked: boolean;
  /**
   * The row keeps no state, so the owner must hand the new value back as isTicked.
   */
  onChanged: (isTicked: boolean) => void;
}

/** "Same as …" over an address. */
export function TickRow({ label, isTicked, onChanged }: TickRowProps) {
  return (
    <label className="mb-4 flex items-center justify-between text-sm text-ink-soft">
      {label}
      <span className="-mr-3">
        <AnimatedCheckbox isChecked={isTicked} onChanged={onChanged} />
      </span>
    </label>
  );
}
