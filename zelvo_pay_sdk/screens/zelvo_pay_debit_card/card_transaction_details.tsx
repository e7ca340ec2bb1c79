/*
 * Fetches one card transaction by its id and lays it out as a receipt. A small state object asks
 * the repository and turns the reply into either details or a failure. The component reads both to
 * choose between the loading view, an error view whose retry runs the same request again, and the
 * paper with its rows.
 */
import { observer } from "mobx-react-lite";
import { toNonNullDouble } from "toolkit/model.ts";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState } from "toolkit/view_state.ts";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { TransactionPaper } from "../../money/transaction_paper.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";
import type { CardTransaction, CardTrxDetailsModelData } from "./card_models.ts";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

/**
 * Looked up by the status text of the reply. A missing status, or one not listed, finds nothing,
 * and the paper then gets no status.
 */
const statuses: Record<string, { text: string; colour: string }> = {
  pending: { text: "Pending", colour: "bg-warning/10 text-warning" },
  success: { text: "Success", colour: "bg-success/10 text-success" },
  failed: { text: "Failed", colour: "bg-danger/10 text-danger-strong" },
};

class Details {
  details: CardTrxDetailsModelData | undefined = undefined;
  hasFailed = false;
  private readonly id: string;

  constructor(id: string) {
    this.id = id;
    observeState(this);
  }

  /**
   * The flag is cleared before the request, so that a retry shows the loading view again and not
   * the old error.
   */
  async initState(): Promise<void> {
    this.hasFailed = false;
    const reply = await ZelvoPayCardRepository.getCardTransactionDetails(this.id);
    // A refused reply and a successful one without data both end as undefined, and so as a
    // failure. Otherwise the screen would go on loading with nothing to wait for.
    this.details = reply.ok && reply.data.issuccess ? reply.data.data : undefined;
    this.hasFailed = !this.details;
  }
}

/** What was paid with the card, as a receipt. */
export const CardTransactionDetails = observer(function CardTransactionDetails({ transaction }: { transaction: CardTransaction }) {
  const state = useViewState(() => new Details(transaction.id ?? ""));
  if (!state.details) {
    return (
      <Page appBar={<NewAppbar title="Transaction Details" />}>
        {state.hasFailed ? <ErrorView onRetry={() => void state.initState()} /> : <LoadingView />}
      </Page>
    );
  }
  const { channel = "", amount, transactionFee, description, zpayWalletNumber, zpayTransactionId: id, ...rest } = state.details;
  return (
    <TransactionPaper
      name={channel}
      amount={withTwoDecimals(amount)}
      status={statuses[rest.status ?? ""]}
      charge={withTwoDecimals(transactionFee)}
      rows={[
        { label: "Fund description", value: description },
        { label: "Wallet number", value: zpayWalletNumber },
        ...(id ? [{ label: "Transaction ID", value: id, copies: id, copied: "Transaction id successfully copied" }] : []),
        { label: "Total ", value: formatAmountWithLeftSideSymbol(toNonNullDouble(rest.totalAmount ?? "")) },
        { label: "Date & time", value: ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(rest.createdAt) },
      ]}
      reference={rest.retrievalRefNum ? { label: "Reference no", value: rest.retrievalRefNum } : undefined}
    />
  );
});

/** Only the sign for what is no number. */
function withTwoDecimals(amount = ""): string {
  // Blank text is tested first because Number("") is 0, and a missing fee would read as ৳0.00. So
  // "12.5" gives ৳12.50, while "" and "abc" give ৳ alone.
  return amount.trim() && Number.isFinite(Number(amount)) ? `৳${Number(amount).toFixed(2)}` : "৳";
}
