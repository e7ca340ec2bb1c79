import { DottedDivider } from "../global_widget/dotted_divider.tsx";
import { type Figure, Rows } from "./figures.tsx";
import { PaperPage } from "./paper_page.tsx";

interface TransactionPaperProps {
  /** The kind of transaction. */
  name: string;
  /** With its currency sign. */
  amount: string;
  isCredit?: boolean;
  status?: { text: string; colour: string };
  charge: string;
  rows: Figure[];
  /** Under the rows, with its label. */
  reference?: Figure;
}

/** A transaction of the past: to read, to share, to ask about. */
export function TransactionPaper({ name, amount, isCredit, status, charge, rows, reference }: TransactionPaperProps) {
  return (
    <PaperPage title="Transaction Details" shareText="Check out this screenshot!">
      <div className="flex flex-col items-center py-4">
        <h2 className="font-medium">{name}</h2>
        <p className={`mt-1 text-[32px]/[40px] font-semibold ${isCredit ? "text-success" : "text-danger"}`}>{amount}</p>
        {status && <p className={`mt-1 rounded-full px-3 py-1 text-xs ${status.colour}`}>{status.text}</p>}
        <p className="mt-1 text-xs text-ink-muted">Charge: {charge}</p>
      </div>
      <DottedDivider className="my-4" />
      <Rows rows={rows} />
      {reference && (
        <>
          <DottedDivider className="my-4" />
          <h3 className="text-sm text-ink-muted">{reference.label}</h3>
          <p className="mt-1 text-sm break-words">{reference.value}</p>
        </>
      )}
    </PaperPage>
  );
}
