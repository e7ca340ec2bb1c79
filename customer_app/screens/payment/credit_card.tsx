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

const logo = <span className="text-sm font-bold text-violet-600">ZC</span>;
const title = "My Zelvo Credit";

/** The marketplace credit. */
export function CreditCard({ balance, selectedPayment, onTap }: CreditCardProps) {
  const isSelected = selectedPayment?.method_name === zelvoCredit;
  return (
    <MethodCard
      background={background}
      logo={logo}
      title={title}
      text={formatAmount(balance)}
      isSelected={isSelected}
      mark={<SelectionIcon selected={isSelected} />}
      onTap={() => onTap({ name: "Zelvo Credit", asset: "zelvo_credit", method_name: zelvoCredit })}
    />
  );
}

/** Nobody knows how much there is. */
export function LostCreditCard({ onRetry }: { onRetry: () => void }) {
  const again = <span className="shrink-0 text-sm font-semibold text-primary">Try Again</span>;
  return <MethodCard background={background} logo={logo} title={title} text="Couldn’t be loaded" mark={again} onTap={onRetry} />;
}
