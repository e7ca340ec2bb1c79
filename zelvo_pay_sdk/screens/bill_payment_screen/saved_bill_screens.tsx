/*
 * Lets a customer pay a saved bill again or give it another name. openSavedBill chooses one of two
 * paying screens by the bill's type. Each shows the stored details read-only, asks for at most the
 * one thing that differs this time (an amount or a month) and hands it with the bill to the
 * controller's paySavedBill. The renaming screen is opened separately and closes itself once the
 * controller reports success.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { pickMonth } from "toolkit/month_picker.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { sumOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { Card } from "../../global_widget/card.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { amountFault, required } from "./bill_form.ts";
import type { BillPaymentController } from "./bill_payment_controller.tsx";
import type { BillInfo } from "./bill_records.ts";
import { billerOf } from "./biller.ts";
import { BillerCard } from "./biller_card.tsx";

interface SavedBillProps {
  controller: BillPaymentController;
  bill: BillInfo;
}

/** Opens a saved bill to pay it again. */
export function openSavedBill({ controller, bill }: SavedBillProps): void {
  // A missing billType becomes the text "undefined", which doesn't contain "PREPAID", so such a
  // bill gets the postpaid screen. The match is case-sensitive and finds the word anywhere in the
  // type.
  const isPrepaid = String(bill.info.billType).includes("PREPAID");
  const Screen = isPrepaid ? SavedPrepaidBillAmountEntryScreen : SavedPostpaidBillScreen;
  controller.open(<Screen controller={controller} bill={bill} />);
}

const hintOf = (label: string) => `${label} লিখুন`;

/**
 * Null and undefined show as an empty field, while a 0 stays "0", because ?? replaces only those
 * two.
 */
function FixedField({ label, value }: { label: string; value: unknown }) {
  return <TextField label={label} hint={hintOf("Bill Information")} value={String(value ?? "")} readOnly />;
}

function SavedPrepaidBillAmountEntryScreen({ controller, bill }: SavedBillProps) {
  const [amount, setAmount] = useState("");
  const [isChecked, setIsChecked] = useState(false);
  const fault = amountFault(amount);
  const { bill_mobno, sourceNumber } = bill.info;
  // sourceNumber steps in only when bill_mobno is null or undefined. An empty bill_mobno is kept
  // and shows an empty field; the field is left out only when the result is undefined.
  const mobile = bill_mobno ?? sourceNumber;
  const next = () => {
    // The fault is worked out on each render, but shown only from the first press of Next on. The
    // flag is therefore set before the fault is tested, or a refused press would give no reason.
    setIsChecked(true);
    if (!fault) void controller.paySavedBill(bill, { amount });
  };
  return (
    <StepPage title="Edit Information" button="Next" isReady onContinue={next}>
      <BillerCard info={bill.info} />
      <Card className="space-y-5 pt-5">
        {mobile !== undefined && <FixedField label="Mobile Number" value={mobile} />}
        <FixedField label="Bill Information" value={bill.billNumber} />
        <TextField
          label="Amount (Taka)"
          hint={hintOf("Amount (Taka)")}
          inputMode="numeric"
          autoComplete="off"
          reads={sumOf}
          value={amount}
          error={isChecked ? fault : undefined}
          onChanged={setAmount}
        />
      </Card>
    </StepPage>
  );
}

function SavedPostpaidBillScreen({ controller, bill }: SavedBillProps) {
  const { navigator } = useEntry();
  const [month, setMonth] = useState("");
  const [isChecked, setIsChecked] = useState(false);
  // This one answer decides both whether the month field appears and whether Next insists on a
  // month, so the customer is never held up by a field that isn't there.
  const asksForMonth = billerOf(bill.info.keyword).picks === "month";
  // A picker that gives nothing leaves the month chosen before in place.
  const pick = async () => setMonth((await pickMonth(navigator)) ?? month);
  const next = () => {
    setIsChecked(true);
    // A bill without a month is paid with no changes at all. Where a month is asked for and still
    // empty, neither branch runs, and the press only brings up the error below the field.
    if (!asksForMonth) void controller.paySavedBill(bill, {});
    else if (month) void controller.paySavedBill(bill, { bll_period: month });
  };
  return (
    <StepPage title="Edit Information" button="Next" isReady onContinue={next}>
      <BillerCard info={bill.info} />
      <Card className="space-y-5 pt-5">
        <FixedField label="Bill Information" value={bill.billNumber} />
        {asksForMonth && (
          <TextField
            label="Bill Year-Month"
            hint={hintOf("Bill Year-Month")}
            value={month}
            error={isChecked && !month ? required : undefined}
            readOnly
            onClick={() => void pick()}
          />
        )}
      </Card>
    </StepPage>
  );
}

export const UpdateSavedBillNameScreen = observer(function UpdateSavedBillNameScreen({ controller, bill }: SavedBillProps) {
  const { navigator, entry } = useEntry();
  // A bill without a name starts with an empty field. Unlike on the paying screens, the error is
  // then there at once, since it depends on the text alone.
  const [name, setName] = useState(bill.name ?? "");
  const save = async () => {
    // The blank test comes first, so a name of spaces sends no request. " Home " is sent as
    // "Home". If the controller answers with something falsy, the screen stays open with the typed
    // text.
    if (name.trim() && (await controller.updateSavedBill(bill, { name: name.trim() }))) navigator.close(entry);
  };
  return (
    <StepPage
      title="Edit Billers"
      otherButton={<PrimaryButton text="Cancel" isPrimaryButton={false} onTap={() => navigator.close(entry)} />}
      button="Save"
      isReady
      onContinue={() => void save()}
    >
      <h2 className="font-semibold">Payments</h2>
      <BillerCard info={bill.info} />
      <Card className="pt-5">
        <TextField
          label="Reference name"
          hint="Enter reference name"
          value={name}
          error={name.trim() ? undefined : required}
          onChanged={setName}
        />
      </Card>
    </StepPage>
  );
});
