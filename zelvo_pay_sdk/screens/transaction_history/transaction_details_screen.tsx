import { observer } from "mobx-react-lite";
import { find } from "../../global_binding/shared.ts";
import { type Figure, Rows } from "../../money/figures.tsx";
import { PaperPage } from "../../money/paper_page.tsx";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";
import { DottedDivider } from "../../widgets/dotted_divider.tsx";
import type { SideOf } from "./transaction.ts";
import { TransactionHistoryController } from "./transaction_history_controller.ts";

/** One transaction as a receipt. */
export const TransactionDetailsScreen = observer(function TransactionDetailsScreen({ side }: { side: SideOf }) {
  const { id, amount, fee, commission, reference, status } = side.transaction;
  const rows: Figure[] = [
    {
      label: `Fund ${side.isCredit ? "source" : "destination"}`,
      value: side.isWithBank ? find(TransactionHistoryController).getDesName(reference) : side.otherName,
    },
    { label: "Account Number", value: side.otherNumber },
    ...(id ? [{ label: "Transaction ID", value: id, copies: id }] : []),
    { label: "Commission", value: formatAmountWithLeftSideSymbol(commission) },
    { label: "Date & time", value: side.moment },
  ];
  return (
    <PaperPage title="Transaction Details" shareText="Check out this screenshot!">
      <div className="flex flex-col items-center py-4">
        <h2 className="font-medium">{side.paymentName}</h2>
        <p className={`mt-1 text-[32px]/[40px] font-semibold ${side.isCredit ? "text-success" : "text-danger"}`}>
          ৳{amount.toFixed(2)}
        </p>
        {status === 2 && <p className="mt-1 rounded-full bg-warning/10 px-3 py-1 text-xs text-warning">Pending</p>}
        {status === 8 && <p className="mt-1 rounded-full bg-danger/10 px-3 py-1 text-xs text-danger">Failed</p>}
        <p className="mt-1 text-xs text-ink-muted">Charge: ৳{fee.toFixed(2)}</p>
      </div>
      <DottedDivider className="my-4" />
      <Rows rows={rows} />
      {reference && (
        <>
          <DottedDivider className="my-4" />
          <h3 className="text-sm text-ink-muted">Notes / Reference Number</h3>
          <p className="mt-1 text-sm break-words">{reference}</p>
        </>
      )}
    </PaperPage>
  );
});
