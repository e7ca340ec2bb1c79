/*
 * Lists the ways to pay as one radio group: a row for each online method, then cash on delivery,
 * with a banner below when the bill can be paid in parts. It holds no state: the selection comes
 * in with the props and a tap goes out through `onPaymentSelected`, so a row looks chosen only
 * once the parent renders again.
 */
import type { Ref } from "react";
import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import partialPaymentPicture from "../../assets/images/partial_payment_background.svg";
import type { Payments } from "../../models/payment_methods_response.ts";
import { methodPicture } from "./known_methods.ts";
import { PayOnDelivery } from "./pay_on_delivery.tsx";

interface PaymentMethodViewProps {
  /**
   * Matched with the rows by `name`, so a rebuilt list keeps its mark. `method_name` wouldn't do:
   * the card and instalment rows carry that of the gateway.
   */
  selectedPayment: Payments | undefined;
  isPartialPayable: boolean | undefined;
  isOrderPlaced: boolean;
  /** The wallet or the credit is offered above. */
  hasPreferredMethods: boolean;
  paymentMethods: readonly Payments[];
  codCard: Ref<HTMLDivElement>;
  codPayment: Payments | undefined;
  onPaymentSelected: (payment: Payments) => void;
}

export function PaymentMethodView(props: PaymentMethodViewProps) {
  const { paymentMethods, selectedPayment, onPaymentSelected } = props;
  // Once the order is placed, cash is dropped even if the parent still passes it. What follows
  // tests this variable and not the prop: with no online methods either, nothing is rendered,
  // heading and banner included.
  const codPayment = props.isOrderPlaced ? undefined : props.codPayment;
  if (!paymentMethods.length && !codPayment) return null;
  return (
    <section className="pt-4" aria-labelledby="payment-methods">
      <h2 id="payment-methods" className="px-4 text-sm font-bold">
        {props.hasPreferredMethods ? "Other" : "Available"} payment methods
      </h2>
      <div className="py-3" role="radiogroup" aria-labelledby="payment-methods">
        {paymentMethods.map((payment, at) => (
          <MethodRow
            key={payment.name ?? at}
            payment={payment}
            isSelected={payment.name === selectedPayment?.name}
            hasLine={!props.isOrderPlaced || at < paymentMethods.length - 1}
            onTap={() => onPaymentSelected(payment)}
          />
        ))}
        {codPayment && (
          <PayOnDelivery ref={props.codCard} codPayment={codPayment} selectedPayment={selectedPayment} onTap={onPaymentSelected} />
        )}
      </div>
      {props.isPartialPayable && <PartialPaymentBanner />}
    </section>
  );
}

interface MethodRowProps {
  payment: Payments;
  isSelected: boolean;
  /**
   * Before the order is placed every row has a line below it. Afterwards the last goes without: of
   * three rows, those at 0 and 1 keep theirs.
   */
  hasLine: boolean;
  onTap: () => void;
}

function MethodRow({ payment, isSelected, hasLine, onTap }: MethodRowProps) {
  // A message of blanks trims to an empty string and, like a missing one, gives no second line.
  const discount = payment.discount_message?.trim();
  return (
    <button
      type="button"
      role="radio"
      aria-checked={isSelected}
      className="block w-full px-6 text-left active:bg-surface"
      onClick={onTap}
    >
      <span className={`flex items-center gap-[13px] py-3 ${hasLine ? "border-b border-surface-strong" : ""}`}>
        <img src={methodPicture(payment.asset)} alt="" className="h-8 w-10 shrink-0 rounded-lg object-cover" />
        <span className="min-w-0 flex-1">
          <span className="block text-sm font-medium">{payment.name}</span>
          {discount && <span className="mt-0.5 block text-xs text-ink-muted">{discount}</span>}
        </span>
        <SelectionIcon selected={isSelected} />
      </span>
    </button>
  );
}

function PartialPaymentBanner() {
  return (
    <div
      className="mx-4 mb-4 rounded-lg bg-cover bg-center p-4"
      style={{ backgroundImage: `url("${partialPaymentPicture}")` }}
    >
      <p className="font-semibold">Pay using multiple payment methods!</p>
      <p className="mt-1 text-xs/[1.5]">You can now pay your bill using different payment methods for a single order.</p>
    </div>
  );
}
