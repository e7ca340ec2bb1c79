import { Button } from "toolkit/ui/button.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import placeholder from "../assets/images/service_place_holder.svg";

interface AddButtonProps {
  text: string;
  onTap: () => void;
  isLoading?: boolean;
  disabled?: boolean;
}

/** The small pill on service cards: "ADD", "Next", "Get Quotation". */
export function AddButton({ text, onTap, isLoading = false, disabled = false }: AddButtonProps) {
  if (isLoading) return <AddButtonPlaceholder className="w-[100px]" />;
  return (
    <Button size="small" disabled={disabled} onTap={onTap}>
      {text}
    </Button>
  );
}

/** Stands in for the pill and covers the quantity stepper while the cart is being changed. */
export function AddButtonPlaceholder({ className = "" }: { className?: string }) {
  return (
    <span
      role="progressbar"
      aria-label="Loading"
      className={`block h-8 overflow-hidden rounded-2xl bg-surface-strong ${className}`}
    >
      <Shimmer picture={placeholder} />
    </span>
  );
}
