/*
 * Lists the saved bills, first as a short card and then on a page where they can be renamed,
 * deleted or given a reminder. The lists come from `controller.filteredSavedBills`, and every
 * change goes back through the controller, so nothing is stored here. `MyOrganizations` opens the
 * managing page, whose cards reuse the same row. A tap on a row leads to `openSavedBill` in both
 * places.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { PencilIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Switch } from "toolkit/ui/switch.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { Card } from "../../global_widget/card.tsx";
import { NotLoadedLine } from "../../global_widget/not_loaded.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { TrashIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import type { BillPaymentController } from "./bill_payment_controller.tsx";
import type { BillInfo } from "./bill_records.ts";
import { billNumberOf } from "./biller.ts";
import { openSavedBill, UpdateSavedBillNameScreen } from "./saved_bill_screens.tsx";

/** The first saved bills, over everything that can be paid. */
export const MyOrganizations = observer(function MyOrganizations({ controller }: { controller: BillPaymentController }) {
  // The `billInfo!` further down relies on this list holding only entries that have a `billInfo`.
  // `SavedBillRow` takes `info` from it at once and would throw without it.
  const { filteredSavedBills: bills } = controller;
  // The length is asked first, so bills that are at hand are shown even while
  // `areSavedBillsMissing` is set. The offer to load again appears only when there is nothing else
  // to show.
  if (!bills.length && controller.areSavedBillsMissing) {
    return (
      <Card>
        <NotLoadedLine what="saved bills" onRetry={() => void controller.loadSavedBills()} />
      </Card>
    );
  }
  // Nothing is missing and nothing is left to list, so the card takes up no room at all.
  if (!bills.length) return null;
  // The count beside Manage is that of the whole filtered list and not of the rows drawn: with
  // five bills two rows appear and the link says "Manage (5)".
  return (
    <Card>
      <div className="mb-2 flex justify-between">
        <h2 className="font-semibold">My Organizations</h2>
        <TextLink className="text-sm" onTap={() => controller.open(<ManageMyOrganizationScreen controller={controller} />)}>Manage ({bills.length})</TextLink>
      </div>
      <div className="divide-y divide-line">
        {bills.slice(0, 2).map(({ id, billInfo }) => (
          <SavedBillRow key={id} controller={controller} bill={billInfo!} caption="Customer No: " />
        ))}
      </div>
    </Card>
  );
});

/**
 * `SavedBillCard` takes these as well but hands no caption on, so on the managing page the number
 * stands alone.
 */
interface SavedBillRowProps {
  controller: BillPaymentController;
  bill: BillInfo;
  /** Before the number. */
  caption?: string;
}

function SavedBillRow({ controller, bill, caption = "" }: SavedBillRowProps) {
  // The values in `info` aren't known to be strings, so the icon and the operator's name go
  // through `String`. The `?? ""` before it keeps the word "undefined" off the screen.
  const { info, name, lastPaidDate } = bill;
  // Worked out from `info` in the same way as when a paid bill is looked up among the saved ones.
  // If it comes out empty, its line is left out.
  const number = billNumberOf(info);
  return (
    <button type="button" className="flex w-full items-center gap-3 py-3 text-left active:bg-black/5" onClick={() => openSavedBill({ controller, bill })}>
      <CustomImageView image={String(info.operatorIcon ?? "")} className="size-10 rounded-full" />
      <span className="min-w-0 flex-1 text-xs text-ink-muted">
        {/* A name too long for the line sends the date to the next one. */}
        <span className="flex flex-wrap items-baseline justify-between gap-x-2">
          <span className="max-w-full text-sm font-semibold break-words text-ink">{name}</span>
          <span className="whitespace-nowrap">Last Payment: {ZPayDateTimeUtils.extractMonthYear(lastPaidDate)}</span>
        </span>
        {number && (
          <span className="block break-words">
            {caption}
            {number}
          </span>
        )}
        <span className="block">{String(info.operatorName ?? "")}</span>
      </span>
    </button>
  );
}

const ManageMyOrganizationScreen = observer(function ManageMyOrganizationScreen({ controller }: { controller: BillPaymentController }) {
  // Read from the controller and not handed in as a prop. The page is opened once as a ready
  // element, so a list passed to it then would still hold a bill that has been deleted since.
  const { filteredSavedBills: bills } = controller;
  return (
    <Page className="space-y-3 bg-surface-strong p-4" appBar={<NewAppbar title="Pay bill" />}>
      <h2 className="font-semibold">My Organizations</h2>
      {!bills.length && <p className="py-20 text-center text-ink-muted">No Data Found</p>}
      {bills.map(({ id, billInfo }) => (
        <SavedBillCard key={id} controller={controller} bill={billInfo!} />
      ))}
    </Page>
  );
});

const SavedBillCard = observer(function SavedBillCard({ controller, bill }: SavedBillRowProps) {
  // The keyword may be in any case and have more around it: "BILL_PREPAID" hides the reminder. A
  // missing keyword becomes the text "undefined", which doesn't contain "prepaid", so the reminder
  // is offered.
  const isPrepaid = String(bill.info.keyword).toLowerCase().includes("prepaid");
  // Waits for the dialog first. Without a yes the controller isn't called and the bill stays.
  const remove = async () => {
    if (await CustomAlertPopUp.showConfirmationDialog("সেভ করা বিলের তথ্যটি কি বাদ দিতে চান?")) await controller.deleteSavedBill(bill);
  };
  // The switch has no state of its own here. It shows `bill.hasReminder`, and a tap only sends the
  // wanted value to `updateSavedBill`, so what it shows follows the bill.
  return (
    <Card>
      <SavedBillRow controller={controller} bill={bill} />
      {!isPrepaid && (
        <div className="flex items-center justify-end gap-2 pb-3 text-xs text-ink-muted">
          Reminder:
          <Switch
            label={`Reminder for ${bill.name ?? ""}`}
            isOn={bill.hasReminder}
            onChanged={(hasReminder) => void controller.updateSavedBill(bill, { hasReminder })}
          />
        </div>
      )}
      <div className="-mx-4 -mb-2 flex border-t border-line px-2 pt-2">
        <Button
          kind="plain"
          size="medium"
          className="flex-1"
          icon={<PencilIcon size={18} />}
          onTap={() => controller.open(<UpdateSavedBillNameScreen controller={controller} bill={bill} />)}
        >
          Edit
        </Button>
        <Button kind="plain" size="medium" className="flex-1" icon={<TrashIcon size={18} />} onTap={() => void remove()}>
          Delete
        </Button>
      </div>
    </Card>
  );
});
