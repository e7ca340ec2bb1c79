/*
 * Shows the first two transactions of the shared history on the home, with a way to the full list.
 * The section stays away while there is nothing to tell, but a failed load brings it up with a
 * retry.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { find } from "../../global_binding/shared.ts";
import { Card } from "../../global_widget/card.tsx";
import { NotLoadedLine } from "../../global_widget/not_loaded.tsx";
import { TransactionHistoryController } from "../transaction_history/transaction_history_controller.ts";
import { TransactionRow } from "../transaction_history/transaction_row.tsx";

export const RecentTransactionWidget = observer(function RecentTransactionWidget({ onShowAll }: { onShowAll: () => void }) {
  // getAllTransactionHistory is called without its object in the retry, so it must stay bound to
  // the controller.
  const { transactionHistoryList, hasFailed, getAllTransactionHistory } = find(TransactionHistoryController);
  // The list may be undefined before it is loaded; that counts as empty here. If a load fails with
  // rows already known, they stay and the line speaks of the "newest transactions" only.
  const latest = transactionHistoryList?.slice(0, 2) ?? [];
  if (!latest.length && !hasFailed) return null;
  return (
    <section>
      <div className="mb-2 flex items-center justify-between">
        <h2 className="font-semibold">Recent transactions</h2>
        <Button kind="plain" size="small" onTap={onShowAll}>
          view all
        </Button>
      </div>
      <Card>
        {hasFailed && <NotLoadedLine what={latest.length ? "newest transactions" : "transactions"} onRetry={() => void getAllTransactionHistory()} />}
        {latest.map((transaction, at) => (
          <TransactionRow key={transaction.id ?? at} transaction={transaction} />
        ))}
      </Card>
    </section>
  );
});
