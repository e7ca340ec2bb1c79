/*
 * Shows a single credit transaction as a list of labelled values. The transaction is handed in
 * whole by the caller, so nothing is loaded here, and its title and time come from the same
 * helpers as the row in the list.
 */
import { Page } from "toolkit/ui/page.tsx";
import typeIcon from "../../assets/images/credit_type.svg";
import type { Transactions } from "../../models/credit_response.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { timeOf, titleOf } from "./transaction_row.tsx";

/** One movement of the credit. */
export function CreditDetailView({ transaction }: { transaction: Transactions }) {
  // The labels double as React keys, so they must stay distinct. A value that is missing leaves
  // its label with an empty cell.
  const rows = [
    ["ID", transaction.id],
    ["Type", transaction.type],
    ["Time", timeOf(transaction, "h:mm a, dd/MM/yyyy")],
    ["Details", titleOf(transaction)],
  ] as const;
  return (
    <Page appBar={CommonAppBar.getAppBar("Transaction Details", { elevation: 0 })} className="px-4">
      <img src={typeIcon} alt="" width={64} height={64} className="mx-auto my-6" />
      <dl className="divide-y divide-line text-sm">
        {rows.map(([label, value]) => (
          <div key={label} className="flex gap-2 py-3.5">
            <dt className="w-[84px] shrink-0 text-ink-muted">{label}</dt>
            <dd className="min-w-0 flex-1 break-words">{value}</dd>
          </div>
        ))}
      </dl>
    </Page>
  );
}
