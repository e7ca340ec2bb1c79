/*
 * Draws the part of an order's page that deals with money. The job decides what is there: an
 * inspection service gets a note on top, and its bill stays out until the job has a price. Within
 * the bill, billState words the strip with the total and BillsView lays out the payments. Taps on
 * the payments, the download and the promo code go back to the page's state, which does the work.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { Button } from "toolkit/ui/button.tsx";
import duePicture from "../../assets/images/bill_due.svg";
import editIcon from "../../assets/images/edit.svg";
import totalPicture from "../../assets/images/checkout_total_bill.svg";
import downloadIcon from "../../assets/images/download_invoice.svg";
import inspectionIcon from "../../assets/images/inspection_note.svg";
import type { Bill } from "../../models/bills_response.ts";
import type { Job } from "../../models/order_details_responses/job_details_response.ts";
import { hasOpenPrice, totalText } from "../../utils/order_total.ts";
import { FromWhere } from "../../widgets/bills_data.ts";
import { BillsView } from "../../widgets/bills_view.tsx";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { billState } from "./bill_state.ts";
import type { OrderDetailsViewState } from "./order_details_view.tsx";
import { Section } from "./section.tsx";

interface BillSectionProps {
  state: OrderDetailsViewState;
  bill: Bill;
  job: Job | undefined;
}

export const BillSection = observer(function BillSection({ state, bill, job }: BillSectionProps) {
  // Only the number 1 counts. Without a job this is false, so the bill is drawn, but without the
  // download button and the promo row.
  const isInspected = job?.is_inspection_service === 1;
  // A missing price and the number 0 both count as none: an inspection service then shows its note
  // alone.
  const hasPrice = Boolean(job?.price);
  // Reading the flag here, inside the observer, is what redraws the section after togglePaidWith
  // has changed it. Both kinds of bill get the same pair.
  const paidWith = { isActive: state.isPaidWithExpanded, callback: state.togglePaidWith };
  return (
    <>
      {isInspected && <QuotationNote hasPrice={hasPrice} />}
      {(!isInspected || hasPrice) && (
        <Section title="Bill & Payment">
          <TotalBill bill={bill} job={job} />
          {bill.isRentCar === 0
            ? BillsView.payment(bill, FromWhere.NORMAL_ORDER_DETAIL, paidWith)
            : BillsView.carRentalOrderDetail(bill, paidWith)}
          {job && (
            <Button
              kind="outlined"
              size="medium"
              className="mt-4 w-full"
              icon={<img src={downloadIcon} alt="" width={18} height={18} />}
              onTap={state.download}
            >
              {job.status === "Served" ? "Download Invoice" : "Download Quotation"}
            </Button>
          )}
          {job?.can_add_promo === 1 && <PromoRow onTap={() => void state.addPromo()} />}
        </Section>
      )}
    </>
  );
});

function QuotationNote({ hasPrice }: { hasPrice: boolean }) {
  return (
    <div className="mb-4 flex gap-3 rounded-lg bg-chosen p-3 text-white">
      <img src={inspectionIcon} alt="" width={32} height={32} className="shrink-0" />
      <div>
        <h2 className="text-sm font-semibold">Customized Quotation!</h2>
        <p className="mt-1 text-xs/[1.5]">
          {hasPrice
            ? "Our service provider will confirm the price after inspection. Inspection fee is only applicable if you choose not to take the service after the inspection."
            : "Our service provider will provide a quotation after assessing your requirements."}
        </p>
      </div>
    </div>
  );
}

function TotalBill({ bill, job }: { bill: Bill; job: Job | undefined }) {
  // Anything but "Due" takes the picture of the total and the success colour, so "৳350 paid" looks
  // just like "Paid".
  const state = billState(job, bill);
  // Missing amounts count as 0. The rest is named only once a part is paid: paid 300 and due 200
  // add "(Due ৳200)", paid 0 and due 500 add nothing.
  const { total = 0, paid = 0, due = 0 } = bill;
  // Only the strip goes away here. The payments and the buttons below it stay.
  if (!state) return null;
  return (
    <p
      className="mb-3 flex min-h-[54px] items-center gap-2 rounded-xl px-3 py-2"
      style={{ background: `url("${state === "Due" ? duePicture : totalPicture}") center / cover` }}
    >
      <span>
        Total Bill <strong>{totalText(total, hasOpenPrice(bill))}</strong>
        {paid > 0 && due > 0 && (
          <>
            {" "}
            <span className="text-sm whitespace-nowrap text-ink-soft">(Due {taka(due)})</span>
          </>
        )}
      </span>
      <span className={`rounded px-1.5 py-0.5 text-[10px] whitespace-nowrap text-white ${state === "Due" ? "bg-danger" : "bg-success"}`}>{state}</span>
    </p>
  );
}

function PromoRow({ onTap }: { onTap: () => void }) {
  return (
    <div className="mt-4 flex items-center justify-between">
      <h3 className="text-sm font-semibold">Promo Code</h3>
      <Button kind="plain" size="small" className="-mr-2 text-sm" icon={<img src={editIcon} alt="" width={20} height={20} />} onTap={onTap}>
        {OrderDataManager.instance.selectedPromotion ? "Change" : "Add"}
      </Button>
    </div>
  );
}
