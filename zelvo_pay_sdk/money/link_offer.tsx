import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";

interface LinkOfferProps {
  text: string;
  isTaken: boolean;
  onChanged: (isTaken: boolean) => void;
}

/** Offers to keep the account of a payment for the next one. */
export function LinkOffer({ text, isTaken, onChanged }: LinkOfferProps) {
  return (
    <label className="flex items-center text-sm">
      <AnimatedCheckbox isChecked={isTaken} onChanged={onChanged} />
      {text}
    </label>
  );
}
