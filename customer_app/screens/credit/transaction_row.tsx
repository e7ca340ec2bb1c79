/*
 * Draws a credit transaction as a tappable row, and supplies the title and time that the detail
 * page shows too. Whether money came in or went out is decided in one place, isCredit(), and the
 * title, colour and icon all follow from it. A tap hands the same transaction object on to the
 * detail page.
 */
import { formatAmount } from "toolkit/amounts.ts";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Picture } from "toolkit/ui/picture.tsx";
import inIcon from "../../assets/images/credit.svg";
import typeIcon from "../../assets/images/credit_type.svg";
import outIcon from "../../assets/images/debit.svg";
import type { Transactions } from "../../models/credit_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CreditDetailView } from "../screens.tsx";

/**
 * The match is exact, capital letter included; any other type, or none, is treated as money going
 * out.
 */
export const isCredit = ({ type }: Transactions) => type === "Credit";
/**
 * Credit gets a fixed title, and the rest show their log text, which may be missing.
 */
export const titleOf = (transaction: Transactions) => (isCredit(transaction) ? "Zelvo Credit Added" : transaction.log);
/**
 * Callers choose only the output pattern. The input must look like "2024-05-01 08:00:00", and a
 * missing time is passed on as an empty string.
 */
export const timeOf = ({ created_at = "" }: Transactions, pattern: string) =>
  DateTimeUtils.formattedDate(created_at, "yyyy-MM-dd HH:mm:ss", pattern);

/** One movement of the credit. A tap shows more of it. */
export function TransactionRow({ transaction }: { transaction: Transactions }) {
  // A missing amount is shown as 0. valid_till is printed just as it came, without formatting, and
  // has no badge when empty.
  const { amount = 0, valid_till } = transaction;
  const isIn = isCredit(transaction);
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3 px-4 py-3 text-left active:bg-surface"
      onClick={() => void NavigationUtil.goToNextScreen(<CreditDetailView transaction={transaction} />)}
    >
      <img src={typeIcon} alt="" width={32} height={32} />
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-2">
          <span className="min-w-0 flex-1 text-sm font-medium break-words">{titleOf(transaction)}</span>
          <span className={`flex items-center gap-1 font-semibold whitespace-nowrap ${isIn ? "text-success" : "text-danger"}`}>
            <Picture file={isIn ? inIcon : outIcon} color="currentColor" width={10} height={10} />
            {formatAmount(amount)}
          </span>
          <RowArrow />
        </span>
        <span className="mt-0.5 flex flex-wrap items-center gap-x-2 gap-y-0.5 text-xs whitespace-nowrap text-ink-muted">
          {timeOf(transaction, "h:mm a MMM dd, yyyy")}
          {valid_till && <span className="rounded bg-surface-strong px-1.5 py-0.5 text-[10px]">Valid till:{valid_till}</span>}
        </span>
      </span>
    </button>
  );
}
