/*
 * Draws the steps of paying a credit card bill: amount, PIN, summary and receipt. The pages keep
 * no state of their own; they read the visit they are given, and its road. The amount page opens
 * the PIN page itself, and from there the road takes over. The summary is handed to the road when
 * the visit is created, and the receipt is built once the payment has been answered. The first
 * three are observers, so they redraw as the visit changes.
 */
import { observer } from "mobx-react-lite";
import { formatDate, inDhaka } from "toolkit/dates.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { ZPayCommonWebView } from "../../global_widget/common_webview.tsx";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { SuccessPicture, WaitingPicture } from "../../global_widget/pictures.tsx";
import { SecurePaymentBadge } from "../../global_widget/secure_payment_badge.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { AmountField } from "../../money/amount_field.tsx";
import type { Figure } from "../../money/figures.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { WalletBalance } from "../../money/wallet_balance.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import type { CreditCardBill } from "./credit_card_bill.tsx";

const title = "Credit card bill";

/**
 * Shared by the steps before payment, so the card looks alike on each. Only the PIN page passes a
 * value; a gateway without an icon gets an empty image address.
 */
function CardOf({ visit: { way, card }, name = "Visa Credit card", value }: { visit: CreditCardBill; name?: string; value?: string }) {
  return (
    <TransferToOrAddFromWidget
      caption="Payment to"
      image={way.featureGateway?.icon ?? ""}
      title={name}
      subtitle={card.maskedCardNumber}
      value={value}
    />
  );
}

/**
 * The button depends on isAmountValid and not on the hint, since an empty amount shows no hint and
 * still must not continue.
 */
export const CreditCardBillPayment = observer(function CreditCardBillPayment({ visit }: { visit: CreditCardBill }) {
  const { amountText, amountError, isAmountValid } = visit;
  // Built on each render but opened only when the link is tapped.
  const terms = <ZPayCommonWebView title="Terms & conditions" address={`${FlavourConfig.text("zelvo_pay_web_url")}terms-conditions`} />;
  return (
    <StepPage
      title={title}
      actions={<SecurePaymentBadge />}
      button="Continue"
      isReady={isAmountValid}
      onContinue={() => void ZPayNavigationUtil.goToNextScreen(<CreditCardPaymentPinInputScreen visit={visit} />)}
    >
      <CardOf visit={visit} />
      <AmountField
        amount={amountText}
        onChanged={visit.setAmount}
        hint={amountError}
        isWrong={amountError !== ""}
      >
        <p className="mt-2 text-center text-sm text-ink-muted">
          <WalletBalance />
        </p>
      </AmountField>
      <div className="flex gap-2 text-xs/[1.6] text-ink-muted">
        <span className="shrink-0">
          <InfoIcon size={18} />
        </span>
        <p>
          Card issuing bank may take up to 3 working days to update payment. by proceeding, you are agreeing to the{" "}
          <TextLink onTap={() => void ZPayNavigationUtil.goToNextScreen(terms)}>Terms & conditions</TextLink>
        </p>
      </div>
    </StepPage>
  );
});

/**
 * Shows the typed amount without a charge, because the charge check takes the PIN and cannot run
 * before this step. The button waits for a complete PIN, then goToReview leads on to the summary.
 */
const CreditCardPaymentPinInputScreen = observer(function CreditCardPaymentPinInputScreen({ visit }: { visit: CreditCardBill }) {
  const { road, amountText } = visit;
  return (
    <StepPage title={title} button="Continue" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <CardOf visit={visit} value={`৳${amountText}`} />
      <PinBox road={road} />
    </StepPage>
  );
});

/**
 * Used by both the summary and the receipt, so the customer sees the same three figures before and
 * after paying. The payment is the text as typed, while the total has two decimals: "40" with a
 * charge of 10 ends in "৳50.00". Charge and total are read from the road, so its charge must still
 * be there when the receipt is drawn.
 */
const figuresOf = ({ amountText, charge, total }: CreditCardBill): Figure[] => [
  { label: "Payment", value: `৳${amountText}` },
  { label: "Charge", value: `৳${charge}` },
  { label: "Total amount", value: `৳${total}` },
];

/**
 * The new balance is worked out from the balance that came with the charge, not from the one the
 * amount page checks against.
 */
export const CreditCardBillPaymentSummary = observer(function CreditCardBillPaymentSummary({ visit }: { visit: CreditCardBill }) {
  return (
    <ReviewPage
      title={title}
      road={visit.road}
      caption="To complete your request"
      figures={figuresOf(visit)}
      rows={[{ label: "New Balance", value: `৳${visit.newBalance}` }]}
    >
      <CardOf visit={visit} name="Visa Credit Card" />
    </ReviewPage>
  );
});

interface CreditCardBillPaymentSuccessProps {
  /**
   * Kept for the figures, which are computed from it when the receipt is drawn.
   */
  visit: CreditCardBill;
  /** The bank has the money, and will take a while. */
  isPending: boolean;
  walletNumber: string;
  /**
   * Empty if the gateway's answer had no id.
   */
  transactionId: string;
  /**
   * Taken from the clock after the gateway has answered, not from the answer itself.
   */
  paidAt: Date;
}

/**
 * A plain component, as its own props are settled once the payment is answered. isPending changes
 * only the picture and the headline. The time is shown as in Dhaka, six hours ahead of UTC, so a
 * payment at 18:30 UTC on 31 January reads 1 February, 12:30 AM.
 */
export function CreditCardBillPaymentSuccess({ visit, isPending, walletNumber, transactionId, paidAt }: CreditCardBillPaymentSuccessProps) {
  return (
    <TransactionSuccessPage
      title="Payment Completed"
      picture={isPending ? <WaitingPicture size={72} /> : <SuccessPicture size={72} />}
      headline={isPending ? "Payment Pending" : "Payment success"}
      figures={figuresOf(visit)}
      rows={[
        { label: "Payment account", value: walletNumber },
        { label: "Transfer With", value: "Zelvo Pay" },
        { label: "Date & Time", value: formatDate(inDhaka(paidAt), "d MMMM yyyy, hh:mm a") },
        ...(transactionId ? [{ label: "Transaction ID", value: transactionId, copies: transactionId, copied: "Copied to clipboard" }] : []),
      ]}
    />
  );
}
