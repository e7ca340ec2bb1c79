import type { ReactNode } from "react";
import { toNonNullDouble } from "toolkit/model.ts";
import { DottedDivider } from "../../global_widget/dotted_divider.tsx";
import { type Figure, Rows } from "../../money/figures.tsx";
import { formatAmountWithLeftSideSymbol } from "../../utils/number_formatter_util.ts";

/** A sum of money; none when it is nothing, unless it is shown `always`. */
export function sumRow(label: string, amount = "", { always = false } = {}): Figure[] {
  const sum = toNonNullDouble(amount);
  return always || sum > 0 ? [{ label, value: formatAmountWithLeftSideSymbol(sum) }] : [];
}

/** 1 paid, 2 failed, any other pending. */
export function lookOf(status: number | undefined): [name: string, colour: string] {
  if (status === 1) return ["Success", "bg-success/10 text-success"];
  return status === 2 ? ["Failed", "bg-danger/10 text-danger-strong"] : ["Pending", "bg-warning/10 text-warning"];
}

interface PaidAmountProps {
  amount: string;
  status?: number;
  rows: Figure[];
  /** Between the amount and the rows. */
  children?: ReactNode;
}

/** The middle of a bill's receipt. */
export function PaidAmount({ amount, status, rows, children }: PaidAmountProps) {
  const [name, colour] = lookOf(status);
  return (
    <>
      <div className="flex flex-col items-center py-4">
        <h2 className="font-medium">Paid Amount</h2>
        <p className="mt-1 text-[32px]/[40px] font-semibold">৳{amount}</p>
        {status !== undefined && <p className={`mt-2 rounded-full px-3 py-1 text-xs font-medium ${colour}`}>{name}</p>}
        {children}
      </div>
      <DottedDivider className="my-4" />
      <Rows rows={rows} />
    </>
  );
}
