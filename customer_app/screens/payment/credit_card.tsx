import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import background from "../../assets/images/zelvo_credit_light.svg";
import type { Payments } from "../../models/payment_methods_response.ts";
import { formatAmount } from "toolkit/amounts.ts";
import { MethodCard } from "./method_card.tsx";
import { zelvoCredit } from "./payment_methods.ts";

interface CreditCardProps {
  balance: number;
  selectedPayment: Payments | undefined;
  onTap: (payment: Payments) => void;
}

/** The marketplace credit. */
export function CreditCard({ balance, selectedPayment, onTap }: CreditCardProps) {
  const isSelected = selectedPayment?.method_name === zelvoCredit;
  return (
    <MethodCard
      background={background}
      logo={<span className="text-sm font-bold text-violet-600">ZC</span>}
      title="My Zelvo Credit"
      text={formatAmount(balance)}
      isSelected={isSelected}
      mark={<SelectionIcon selected={isSelected} />}
      onTap={() => onTap({ name: "Zelvo Credit", asset: "zelvo_credit", method_name: zelvoCredit })}
    />
  );
}
