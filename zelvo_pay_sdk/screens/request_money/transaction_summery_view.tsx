import { realText } from "toolkit/model.ts";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import type { RequestMoneyProvider } from "./request_money_provider.tsx";
import type { RequestMoneySuccess } from "./request_money_repository.ts";
import { StatusChip } from "./status_chip.tsx";

interface SummeryProps {
  request: RequestMoneyProvider;
  /** The first of the requests: a group gets one for each member. */
  made: RequestMoneySuccess;
}

export function TransactionSummeryView({ request, made }: SummeryProps) {
  const { transactionId, originalAmount, requestExpiredDate, createdAt } = made;
  const valid = ZPayDateTimeUtils.formattedDateFromDateTime(requestExpiredDate, "h:mm a  d MMM, yyyy");
  const names = request.members.map(({ name }) => name).join(", ");
  return (
    <TransactionSuccessPage
      title="Transaction summery"
      headline="Request money successfully done!"
      note={`Valid till ${valid}`}
      button="Back to home"
      figures={[
        { label: "Total Amount & charge", value: originalAmount === undefined ? "৳0.00" : `৳${realText(originalAmount)}` },
        { label: "Status", value: <StatusChip status={made.status} /> },
      ]}
      rows={[
        { label: "Requesting to", value: request.group ? `${request.title}: ${names}` : names },
        ...(request.group ? [] : [{ label: "Number", value: request.members[0]?.msisdn }]),
        { label: "Transaction ID", value: transactionId ?? "N/A", copies: transactionId },
        { label: "Reference name", value: made.note ?? "" },
        { label: "Date & time", value: ZPayDateTimeUtils.formattedDateFromDateTime(createdAt, "d MMM, yyyy ∙ h:mm a") },
      ]}
    />
  );
}
