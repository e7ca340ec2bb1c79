/*
 * Two cards for the marketplace credit: one with the balance, which can be chosen, and one for a
 * balance that couldn't be loaded, which only offers another try. Both fill MethodCard with the
 * same logo and title, so they look like one method. The first observes payment.choice and keeps
 * no state: a tap shows only through what onTap changes there.
 */
import { observer } from "mobx-react-lite";
import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import background from "../../assets/images/zelvo_credit_light.svg";
import type { Payments } from "../../models/payment_methods_response.ts";
import { formatAmount } from "toolkit/amounts.ts";
import { CreditNote } from "./credit_share.tsx";
import { MethodCard } from "./method_card.tsx";
import type { OrderPayment } from "./order_payment.ts";
import { zelvoCredit } from "./payment_methods.ts";

interface CreditCardProps {
  payment: OrderPayment;
  onTap: (payment: Payments) => void;
}

const logo = <span className="text-sm font-bold text-violet-600">ZC</span>;
const title = "My Zelvo Credit";

/** The marketplace credit, and what it will pay. */
export const CreditCard = observer(function CreditCard({ payment, onTap }: CreditCardProps) {
  // An undefined credit counts as 0 here, so this card can't tell it from an empty balance;
  // LostCreditCard says that instead.
  const { credit = 0, selectedMethodName } = payment.choice;
  const isSelected = selectedMethodName === zelvoCredit;
  return (
    <MethodCard
      background={background}
      logo={logo}
      title={title}
      text={formatAmount(credit)}
      note={isSelected && <CreditNote payment={payment} />}
      isSelected={isSelected}
      mark={<SelectionIcon selected={isSelected} />}
      onTap={() => onTap({ name: "Zelvo Credit", asset: "zelvo_credit", method_name: zelvoCredit })}
    />
  );
});

/** Nobody knows how much there is. */
export function LostCreditCard({ onRetry }: { onRetry: () => void }) {
  const again = <span className="shrink-0 text-sm font-semibold text-primary">Try Again</span>;
  return <MethodCard background={background} logo={logo} title={title} text="Couldn’t be loaded" mark={again} onTap={onRetry} />;
}
