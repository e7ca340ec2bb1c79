/*
 * Places two equal tiles side by side below the safe area and a fixed gap, and passes their taps
 * to the owner.
 */
import Wallet from "../../assets/pngs/zelvopay_logo_new.svg?react";
import Services from "../../assets/pngs/services_new.svg?react";
import { TopServicesIcon } from "./top_services_icon.tsx";

interface AllTopServicesProps {
  onTapServices: () => void;
  onTapWallet: () => void;
  isServicesHighlighted?: boolean;
}

/** The two halves of the app. Leaves room above them for the location bar. */
export function AllTopServices({ onTapServices, onTapWallet, isServicesHighlighted = false }: AllTopServicesProps) {
  // The tiles size their text in cqw, which is measured against the grid marked as container, so
  // that class has to stay with its padding.
  return (
    <div className="pt-safe">
      <div className="h-[78px]" />
      <div className="@container grid grid-cols-2 gap-4 px-5 pb-3">
        <TopServicesIcon text="Services" Picture={Services} isHighlighted={isServicesHighlighted} onTap={onTapServices} />
        <TopServicesIcon text="Zelvo Pay" Picture={Wallet} isBeta onTap={onTapWallet} />
      </div>
    </div>
  );
}
