import placeholder from "../assets/images/service_place_holder.png";
import { Shimmer } from "./shimmer.tsx";

interface AddButtonProps {
  text: string;
  onTap: () => void;
  isLoading?: boolean;
}

/** The small pill on service cards: "ADD", "Next", "Get Quotation". */
export function AddButton({ text, onTap, isLoading = false }: AddButtonProps) {
  if (isLoading) return <AddButtonPlaceholder />;
  return (
    <button
      type="button"
      className="h-8 min-w-20 rounded-lg bg-primary px-3 text-xs font-medium text-white active:brightness-90"
      onClick={onTap}
    >
      {text}
    </button>
  );
}

/** Stands in for the pill and covers the quantity stepper while the cart is being changed. */
export function AddButtonPlaceholder() {
  return (
    <span role="progressbar" aria-label="Loading" className="block h-8 w-full min-w-[100px] overflow-hidden rounded-2xl bg-[#F3F4F6]">
      <Shimmer picture={placeholder} />
    </span>
  );
}
