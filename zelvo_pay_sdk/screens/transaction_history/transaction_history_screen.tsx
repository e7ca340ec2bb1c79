/*
 * Lays out the wallet's activity page as two tabs, one for transactions and one for money
 * requests. The selected tab lives in TransactionHistoryController, so a tap calls show and the
 * observer redraws from the changed state. The transaction list reads its rows, loading flag and
 * failure flag from that same controller, and asks it for fresh data when it appears. From here
 * the customer can also go on to the pending transactions and to the statement request.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useFresh } from "toolkit/view_state.ts";
import nothingHere from "../../assets/nothing_here.svg";
import { find } from "../../global_binding/shared.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { DocumentIcon, HistoryIcon } from "../../global_widget/icons.tsx";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { RequestHistorySingleListView, StatementScreenv2 } from "../screens.tsx";
import { PendingTransactionHistoryScreen } from "./pending_transaction_history_screen.tsx";
import { TransactionHistoryController } from "./transaction_history_controller.ts";
import { TransactionRow } from "./transaction_row.tsx";

/** The wallet's second page: what has come and gone. */
export const TransactionHistoryScreen = observer(function TransactionHistoryScreen() {
  const history = find(TransactionHistoryController);
  const { tab } = history;
  const pending = (
    <IconButton label="Pending transactions" onTap={() => void ZPayNavigationUtil.goToNextScreen(<PendingTransactionHistoryScreen />)}>
      <HistoryIcon />
    </IconButton>
  );
  // The tab that isn't selected is not mounted at all. Going to the money requests and back
  // therefore mounts Transactions anew, together with its useFresh call.
  return (
    <div className="pt-safe flex h-full flex-col bg-white">
      <header className="flex h-14 shrink-0 items-center justify-between pr-2 pl-4">
        <h1 className="text-lg font-semibold">Activity</h1>
        {pending}
      </header>
      <div role="tablist" className="flex gap-5 px-4">
        <Tab text="Transactions" isSelected={tab === "transactions"} onTap={() => history.show("transactions")} />
        <Tab text="Money requests" isSelected={tab === "requests"} onTap={() => history.show("requests")} />
      </div>
      <main className="relative min-h-0 flex-1">{tab === "transactions" ? <Transactions /> : <RequestHistorySingleListView />}</main>
    </div>
  );
});

/**
 * Keeps no state of its own: the look and aria-selected both follow isSelected. The unselected tab
 * has a transparent border of the same width, so the text doesn't shift when the selection moves.
 */
function Tab({ text, isSelected, onTap }: { text: string; isSelected: boolean; onTap: () => void }) {
  return (
    <button
      type="button"
      role="tab"
      aria-selected={isSelected}
      className={`h-11 flex-1 border-b-2 font-medium ${isSelected ? "border-primary text-primary" : "border-transparent text-ink-muted"}`}
      onClick={onTap}
    >
      {text}
    </button>
  );
}

const Transactions = observer(function Transactions() {
  const history = find(TransactionHistoryController);
  // The method is handed over without its controller, so it must keep working when it isn't called
  // as history.getAllTransactionHistory().
  useFresh(history.getAllTransactionHistory);
  const { transactionHistoryList: list, isLoading, hasFailed } = history;
  const retry = () => void history.getAllTransactionHistory();
  // The list is undefined until something has been loaded, and content is then settled by the
  // branches below. A transaction without an id falls back to its position as the key.
  let content: ReactNode = list?.map((transaction, at) => <TransactionRow key={transaction.id ?? at} transaction={transaction} />);
  // Not failed and not loading is the state before the first request has begun, and it counts as
  // loading so that no error flashes up. A retry after a failure shows the loading view again as
  // well, because isLoading is enough by itself.
  if (!list && (isLoading || !hasFailed)) content = <LoadingView />;
  else if (!list) {
    content = <NotLoaded what="transactions" onRetry={retry} />;
  } else if (!list.length) {
    content = (
      <StatusPage
        picture={nothingHere}
        height={120}
        title="No transactions found"
        text="You haven’t made any transaction on Zelvo Pay in last 90 days"
      />
    );
  }
  // When a refresh fails but an older list is there, the list stays and a retry line goes above
  // it. The full NotLoaded view is kept for having no list, so the two never appear together.
  return (
    <div className="h-full overflow-y-auto px-4 pb-28">
      <button
        type="button"
        className="my-3 flex w-full items-center gap-3 text-left font-medium text-primary active:opacity-60"
        onClick={() => void ZPayNavigationUtil.goToNextScreen(<StatementScreenv2 />)}
      >
        <span className="flex size-10 items-center justify-center rounded-full bg-surface-strong text-ink-soft">
          <DocumentIcon size={20} />
        </span>
        <span className="flex-1">Statement Request</span>
        <ChevronRightIcon size={16} />
      </button>
      {list && hasFailed && <RetryLine onRetry={retry} />}
      {content}
    </div>
  );
});
