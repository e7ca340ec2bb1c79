/*
 * Shows the wallet's transactions that are still in progress. The screen owns its own Loaded list
 * instead of using the shared history controller, so the list lives only as long as the screen.
 * The repository gives an empty list when there is nothing pending and undefined when the reply
 * can't be read, which keeps "No transactions found" apart from a failed load.
 */
import { useState } from "react";
import { Loaded } from "toolkit/loaded.ts";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useFresh } from "toolkit/view_state.ts";
import nothingHere from "../../assets/nothing_here.svg";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { WaitingPicture } from "../../global_widget/pictures.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";
import { type PendingTrxHistoryResData, TransactionHistoryRepository } from "./transaction_history_repository.ts";

/** What the wallet's services still work on. */
export function PendingTransactionHistoryScreen() {
  // The function given to useState runs on the first render only, so later renders keep the same
  // list. Created directly in the body, it would be replaced by an unloaded one each time.
  const [pending] = useState(() => new Loaded(() => TransactionHistoryRepository.middlewarePendingTrxHistoryGet()));
  useFresh(pending.load);
  return (
    <Page appBar={<NewAppbar title="Pending transactions" />} className="px-4">
      <LoadedView of={pending} what="transactions">
        {(list) =>
          list.length ? (
            list.map((transaction, at) => <PendingTransaction key={transaction.id ?? at} {...transaction} />)
          ) : (
            <StatusPage picture={nothingHere} height={120} title="No transactions found" />
          )
        }
      </LoadedView>
    </Page>
  );
}

/**
 * Every field may be missing in the reply, so each has a default: no type gives an empty title,
 * and no amount is shown as 0.
 */
function PendingTransaction({ transactionType = "", amount = 0, createdAt = "" }: PendingTrxHistoryResData) {
  // The type is trimmed before its underscores become spaces, so " cash_out " reads "CASH OUT".
  return (
    <div className="flex items-center gap-3 border-b border-surface-strong py-3.5">
      <WaitingPicture size={40} />
      <div className="min-w-0 flex-1">
        <p className="flex justify-between gap-2 text-sm font-semibold">
          <span className="min-w-0 break-words">{transactionType.trim().replaceAll("_", " ").toUpperCase()}</span>
          <span className="shrink-0 text-warning">{formatAmountWithLeftSideSymbol(amount)}</span>
        </p>
        <p className="mt-1 flex flex-wrap justify-between gap-x-2 text-xs text-ink-muted">
          <span>Transaction Under Progress</span>
          <span>{ZPayDateTimeUtils.formattedDateFromDateTime(createdAt, "dd MMM yyyy")}</span>
        </p>
      </div>
    </div>
  );
}
