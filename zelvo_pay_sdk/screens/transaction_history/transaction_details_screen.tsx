/*
 * Shows one transaction as a receipt and keeps it up to date while it is open. It starts from the
 * side it was given, has the shared controller reload the history, and switches to the fresh line
 * once the list holds one with the same id.
 */
import { observer } from "mobx-react-lite";
import { useFresh } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import { TransactionPaper } from "../../money/transaction_paper.tsx";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";
import { SideOf } from "./transaction.ts";
import { TransactionHistoryController } from "./transaction_history_controller.ts";

/**
 * Completed has no entry, so status 0, like a missing one, gives undefined and no label is passed
 * on.
 */
const statuses: Record<number, { text: string; colour: string }> = {
  2: { text: "Pending", colour: "bg-warning/10 text-warning" },
  8: { text: "Failed", colour: "bg-danger/10 text-danger-strong" },
};

/** One transaction as a receipt. */
export const TransactionDetailsScreen = observer(function TransactionDetailsScreen({ side: atFirst }: { side: SideOf }) {
  const history = find(TransactionHistoryController);
  useFresh(history.getAllTransactionHistory);
  // Without an id others may look the same.
  const newer = atFirst.transaction.id && history.transactionHistoryList?.find((one) => one.id === atFirst.transaction.id);
  // A line that is no longer among the latest ones, or has no id, keeps the side it was opened
  // with.
  const side = newer ? new SideOf(newer, history.msisdn) : atFirst;
  const { id, amount, fee, commission, reference, status } = side.transaction;
  // For a bank transfer the fund row is looked up from the reference, as the wallet names don't
  // tell the bank.
  return (
    <TransactionPaper
      name={side.paymentName}
      amount={`৳${amount.toFixed(2)}`}
      isCredit={side.isCredit}
      status={statuses[status ?? 0]}
      charge={`৳${fee.toFixed(2)}`}
      rows={[
        {
          label: `Fund ${side.isCredit ? "source" : "destination"}`,
          value: side.isWithBank ? history.getDesName(reference) : side.otherName,
        },
        { label: "Account Number", value: side.otherNumber },
        ...(id ? [{ label: "Transaction ID", value: id, copies: id, copied: "Transaction id successfully copied" }] : []),
        { label: "Commission", value: formatAmountWithLeftSideSymbol(commission) },
        { label: "Date & time", value: side.moment },
      ]}
      reference={reference ? { label: "Notes / Reference Number", value: reference } : undefined}
    />
  );
});
