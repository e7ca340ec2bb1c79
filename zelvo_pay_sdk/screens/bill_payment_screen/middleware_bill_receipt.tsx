/*
 * Shows the receipt for a prepaid meter, either straight after the payment or from the history.
 * Both pages reduce their record to the same values, namely the partner's answer, the amount paid,
 * the charge and an id, and `rowsOf` makes the lines from them. The token stands below in
 * `MeterToken`, and `shareTextOf` puts it into a sentence to pass on. The page after a payment
 * also raises an alert and leads back to the wallet's home, which the history page doesn't do.
 */
import { useEffect } from "react";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { toNonNullDouble } from "toolkit/model.ts";
import { CopyButton } from "toolkit/ui/copy_button.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { Figure } from "../../money/figures.tsx";
import { PaperPage } from "../../money/paper_page.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { PaidAmount, sumRow } from "./bill_receipt_parts.tsx";
import type { PaidPrepaidBill, PartnerResponse, UtilityBillHistoryPayload } from "./bill_records.ts";

const title = "Bill Payment Information";

/** The end of a payment for a meter. */
export function PrepaidBillSuccess({ bill }: { bill: PaidPrepaidBill }) {
  const { totalPaidAmount = "", chargeAmount, zpayTransactionId, biller_trx_id, data: partner } = bill;
  // Back does the same as the page's close button, so neither returns to the steps of a payment
  // that is over.
  useInsteadOfBack(returnToWalletHome);
  // In an effect, so that a redraw doesn't raise the alert again. It would come back only for a
  // different amount.
  useEffect(() => {
    void CustomAlertPopUp.successAlert(`${totalPaidAmount} Taka has been paid successfully.`, { title: "Bill Payment Successful" });
  }, [totalPaidAmount]);
  return (
    <PaperPage title={title} onClose={returnToWalletHome} shareText={shareTextOf(partner)}>
      <PaidAmount
        amount={totalPaidAmount}
        rows={rowsOf({ partner, paid: totalPaidAmount, charge: chargeAmount, id: zpayTransactionId ?? biller_trx_id })}
      >
        {partner && <MeterToken token={partner.tokens ?? ""} />}
      </PaidAmount>
    </PaperPage>
  );
}

/** The same, looked up in the history. */
export function NewMiddlewareBillHistoryDetailsScreen({ item }: { item: UtilityBillHistoryPayload }) {
  // The token box is left out here when the token is missing or empty. Straight after a payment it
  // is drawn whenever there is a partner's answer, even one without a token.
  const { totalPaidAmount, chargeAmount, Zpay_trxid, partner_res: partner, Status } = item;
  const paid = String(totalPaidAmount ?? "");
  return (
    <PaperPage title={title} shareText={shareTextOf(partner)}>
      <PaidAmount amount={paid} status={Status} rows={rowsOf({ partner, paid, charge: String(chargeAmount), id: Zpay_trxid })}>
        {partner?.tokens && <MeterToken token={partner.tokens} />}
      </PaidAmount>
    </PaperPage>
  );
}

const shareTextOf = ({ meter_number = "", tokens = "" }: PartnerResponse = {}) => `Your token for Meter: ${meter_number} is ${tokens}`;

/**
 * A name that isn't listed is shown as the partner sent it: "VAT" turns into "Vat", while "Demand"
 * would stay "Demand".
 */
const feeTitles: Record<string, string> = { VAT: "Vat", "Energy Amount": "Energy Cost", Zpay_trxid: "Transaction ID" };

interface Paid {
  partner: PartnerResponse | undefined;
  paid: string;
  charge: string | undefined;
  id: string | undefined;
}

/**
 * The defaults let a missing partner's answer through: it counts as one without fees, and the
 * charge and the id can still give their lines. "Total Paid" depends on the convenience fee, so a
 * fee of "5" brings it and "0" leaves it out.
 */
function rowsOf({ partner: { fees = [], ...partner } = {}, paid, charge, id }: Paid): Figure[] {
  const { meter_number = "", convenience_fee = "" } = partner;
  // The place in the list decides, not the name: of five fees the fifth is dropped, and the one at
  // index 2 gets `always`. A different order from the partner would move that mark to another fee.
  const feeRows = fees.slice(0, 4).flatMap(({ name = "", amount }, at) =>
    // The third one is the rebate, which lowers the bill.
    sumRow(feeTitles[name] ?? name, amount, { always: at === 2 }),
  );
  return [
    ...feeRows,
    ...sumRow("Energy Cost", partner.energy_amount),
    ...sumRow("Service Charge", charge),
    ...(toNonNullDouble(convenience_fee) > 0 ? sumRow("Total Paid", paid, { always: true }) : []),
    ...(toNonNullDouble(meter_number) > 0 ? [{ label: "Meter Number", value: meter_number }] : []),
    ...(id ? [{ label: "Transaction ID", value: id, copies: id, copied: `${id} successfully copied` }] : []),
  ];
}

/** What is typed into the meter. */
function MeterToken({ token }: { token: string }) {
  // A token made of blanks gets no button, as `trim` leaves an empty string. The text that is
  // shown and copied is the untrimmed one.
  return (
    <div className="mt-4 w-full rounded-xl bg-surface-strong p-3 text-center">
      <p className="text-xs text-ink-muted">Meter Token</p>
      <div className="mt-1 flex items-center justify-center gap-2 font-semibold">
        <span className="min-w-0 break-words">{token}</span>
        {token.trim() && (
          <CopyButton text={token} label="Meter Token" onCopied={() => ZPayToastHelper.showMessage(`${token} successfully copied`)} />
        )}
      </div>
    </div>
  );
}
