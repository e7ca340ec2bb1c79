import { observer } from "mobx-react-lite";
import { clock } from "toolkit/clock.ts";
import { formatDate, inDhaka } from "toolkit/dates.ts";
import { find } from "../../global_binding/shared.ts";
import type { Figure } from "../../money/figures.tsx";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { formatAmountWithoutHundredSymbol } from "../../utils/number_formatter_util.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import type { MerchantPaymentController } from "./merchant_payment_controller.tsx";
import { type AmlResForPaymentAndPassThroughData, type PaidTransaction, textOf, transactionIdOf } from "./merchant_payment_repository.ts";

/** Nothing stands behind the sign for a sum that is missing: on a receipt, ৳0 would say that nobody has paid. */
const shownPaid = (amount = "") => `৳${formatAmountWithoutHundredSymbol(amount)}`;
export const shown = (amount: string | number | undefined) => shownPaid(String(amount || 0));

/** A moment by the clock in Dhaka, wherever the phone is: "5 March 2024, 04:30 PM". Now, for a text that is none. */
export function formatUtcToDRT(source: string): string {
  const parsed = new Date(source);
  const moment = Number.isNaN(parsed.getTime()) ? clock.now() : parsed;
  return formatDate(inDhaka(moment), "d MMMM yyyy, hh:mm a");
}

function transactionRow(paid: PaidTransaction): Figure[] {
  const id = transactionIdOf(paid);
  return id ? [{ label: "Transaction ID", value: id, copies: id, copied: "Copied to clipboard" }] : [];
}

interface WalletReceiptProps {
  charge: AmlResForPaymentAndPassThroughData;
  paid: PaidTransaction;
  /** A shop of another institution goes by its name: it has no wallet here. */
  shop?: string;
}

export function MerchantMoneySuccess({ charge, paid, shop }: WalletReceiptProps) {
  return (
    <TransactionSuccessPage
      title="Transaction Completed"
      headline="Payment Success"
      figures={[
        { label: "Amount", value: shownPaid(charge.Amount) },
        { label: "Charge", value: shownPaid(charge.ChargeAmount) },
        { label: "Total amount", value: shownPaid(charge.ConvertedAmount) },
      ]}
      rows={[
        { label: "Payment account", value: shop ?? charge.DestinationMsisdn ?? "" },
        { label: "Transfer With", value: "Zelvo Pay" },
        { label: "Date & Time", value: formatUtcToDRT(textOf(paid, "settlementDate")) },
        ...transactionRow(paid),
      ]}
    />
  );
}

interface PassThroughReceiptProps {
  visit: MerchantPaymentController;
  paid: PaidTransaction;
}

export const MerchantMoneyPassThroughSuccess = observer(function MerchantMoneyPassThroughSuccess({ visit, paid }: PassThroughReceiptProps) {
  // The one from before the payment would look as if the money had not come.
  const { isFresh, taka: balance } = find(BalanceController);
  return (
    <TransactionSuccessPage
      title="Transaction Completed"
      headline="Payment Success"
      figures={[
        { label: "Add money", value: shown(visit.passThroughAmount) },
        { label: "Charge", value: shown(visit.charge) },
        { label: "Money in", value: shown(visit.cashInAmount) },
      ]}
      rows={[
        { label: "Merchant payment", value: `৳${visit.payAmount.toFixed(2)}` },
        ...(isFresh && balance !== undefined ? [{ label: "Current balance", value: `৳${balance.toFixed(2)}` }] : []),
        { label: "Transfer With", value: visit.sources.selected?.way.featureGateway?.keyword ?? "" },
        { label: "Date & Time", value: formatUtcToDRT(textOf(paid, "createdAt")) },
        ...transactionRow(paid),
      ]}
    />
  );
});
