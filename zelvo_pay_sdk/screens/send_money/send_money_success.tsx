/*
 * Shows the receipt of a transfer from texts that the caller has already worked out, together with
 * the balance from the shared controller.
 */
import { observer } from "mobx-react-lite";
import { find } from "../../global_binding/shared.ts";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";

interface SendMoneySuccessProps {
  amountSent: string;
  fee: string;
  totalAmount: string;
  toNumber: string;
  toAccount: string;
  transactionId: string;
}

export const SendMoneySuccess = observer(function SendMoneySuccess(props: SendMoneySuccessProps) {
  // The note is left out when the balance is missing and shows "…" while it isn't fresh, so an old
  // figure is never passed off as the balance after the payment. Being an observer, the page swaps
  // the dots for the amount by itself.
  const { balance, isFresh, isMissing } = find(BalanceController);
  return (
    <TransactionSuccessPage
      headline="Send money successful"
      note={isMissing ? undefined : `Available Balance now ৳${isFresh ? balance : "…"}`}
      figures={[
        { label: "Amount sent", value: `৳${props.amountSent}` },
        { label: "Fee", value: `৳${props.fee}` },
        { label: "Total amount", value: `৳${props.totalAmount}` },
      ]}
      rows={[
        { label: "To number", value: props.toNumber },
        { label: "TRX ID", value: props.transactionId, copies: props.transactionId },
        { label: "To account", value: props.toAccount },
      ]}
    />
  );
});
