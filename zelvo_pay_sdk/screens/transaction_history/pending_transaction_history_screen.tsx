import { useEffect, useState } from "react";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import nothingHere from "../../assets/nothing_here.svg";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { WaitingPicture } from "../../global_widget/pictures.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";
import { type PendingTrxHistoryResData, TransactionHistoryRepository } from "./transaction_history_repository.ts";

/** What the wallet's services still work on. */
export function PendingTransactionHistoryScreen() {
  const [pending, setPending] = useState<PendingTrxHistoryResData[] | "loading" | undefined>("loading");
  useEffect(() => {
    if (pending === "loading") void TransactionHistoryRepository.middlewarePendingTrxHistoryGet().then(setPending);
  }, [pending]);
  return (
    <Page appBar={<NewAppbar title="Pending transactions" />} className="px-4">
      {pending === "loading" ? (
        <LoadingView />
      ) : !pending ? (
        <NotLoaded what="transactions" onRetry={() => setPending("loading")} />
      ) : !pending.length ? (
        <StatusPage picture={nothingHere} height={120} title="No transactions found" />
      ) : (
        pending.map(({ id, transactionType = "", amount = 0, createdAt = "" }) => (
          <div key={id} className="flex items-center gap-3 border-b border-surface-strong py-3.5">
            <WaitingPicture size={40} />
            <div className="min-w-0 flex-1">
              <p className="flex justify-between gap-2 text-sm font-semibold">
                <span className="truncate">{transactionType.trim().replaceAll("_", " ").toUpperCase()}</span>
                <span className="text-warning">{formatAmountWithLeftSideSymbol(amount)}</span>
              </p>
              <p className="mt-1 flex justify-between gap-2 text-xs text-ink-muted">
                <span>Transaction Under Progress</span>
                <span>{ZPayDateTimeUtils.formattedDateFromDateTime(createdAt, "dd MMM yyyy")}</span>
              </p>
            </div>
          </div>
        ))
      )}
    </Page>
  );
}
