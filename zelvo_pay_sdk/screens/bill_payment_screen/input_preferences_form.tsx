/*
 * Collects what a biller needs to know and leaves the values, the checks and the wish to save the
 * bill to a `BillForm`. The page draws one text field for each entry of `form.inputFields`. Typed
 * text and picked values both go into the form through `updateInputPreference`, and the observer
 * components read them back from there. Faults are shown only while `form.isChecked` holds, and
 * the button at the bottom hands over to `form.next()`.
 */
import { observer } from "mobx-react-lite";
import type { HTMLAttributes } from "react";
import { pickMonth } from "toolkit/month_picker.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { Switch } from "toolkit/ui/switch.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { useViewState } from "toolkit/view_state.ts";
import type { FeatureGateway, InputFields } from "../../core/feature_manager/feature_manager_repository.ts";
import { Card } from "../../global_widget/card.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { BillForm, readerOf } from "./bill_form.ts";
import type { BillPaymentController } from "./bill_payment_controller.tsx";
import { BillerCard } from "./biller_card.tsx";

/** All other fields get the ordinary one. */
const keyboards = new Map<string | undefined, HTMLAttributes<HTMLInputElement>["inputMode"]>([
  ["number", "numeric"],
  ["phone", "tel"],
  ["email", "email"],
]);

interface InputPreferencesFormProps {
  controller: BillPaymentController;
  gateway: FeatureGateway;
}

/** What a biller wants to know before a bill is found or paid. */
export const InputPreferencesForm = observer(function InputPreferencesForm({ controller, gateway }: InputPreferencesFormProps) {
  const form = useViewState(() => new BillForm(controller, gateway));
  // `isReady` is fixed to true, so a fault in a field doesn't keep the button from calling
  // `form.next()`.
  return (
    <StepPage title={controller.selectedCategory?.nameEn ?? ""} button="Next" isReady onContinue={() => void form.next()}>
      <BillerCard info={form.inputPreferences} />
      <Card className="space-y-5 pt-5">
        {form.inputFields.map((field) => (
          <BillsTextFields key={field.fieldName} form={form} field={field} />
        ))}
        <SaveBill form={form} />
      </Card>
    </StepPage>
  );
});

const BillsTextFields = observer(function BillsTextFields({ form, field }: { form: BillForm; field: InputFields }) {
  const { navigator } = useEntry();
  const { fieldName = "", fieldLabel = "", placeholder, fieldType, isReadOnly } = field;
  const picker = form.pickerOf(field);
  // A "month" picker opens the month picker, and any other kind opens the sheet of bill types.
  // Both are awaited here, so the field changes only after the choice is made.
  const pick = async () => {
    const picked = picker === "month" ? await pickMonth(navigator) : await navigator.show("sheet", <BillTypes />);
    // Only a string is stored. Any other result leaves the field as it was.
    if (typeof picked === "string") form.updateInputPreference(fieldName, picked);
  };
  // A field with a picker is read-only for the keyboard, so its value changes only through `pick`.
  // For an ordinary field `picker && ...` gives undefined and a tap does nothing more than focus.
  // A `fieldType` of "phone" gets the input mode "tel", while one that isn't in `keyboards` gets
  // none.
  return (
    <TextField
      label={fieldLabel}
      hint={placeholder}
      value={form.inputPreferences[fieldName] ?? ""}
      error={form.isChecked ? form.faultOf(field) : undefined}
      inputMode={keyboards.get(fieldType)}
      autoComplete="off"
      reads={readerOf(field)}
      readOnly={isReadOnly || picker !== undefined}
      onClick={picker && (() => void pick())}
      onChanged={(text) => form.updateInputPreference(fieldName, text)}
    />
  );
});

/**
 * Closes its own entry with the code "M" and not with the word on the button. That code is what
 * `pick` receives, so the screen says Meter here and the inputs hold "M".
 */
function BillTypes() {
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame title="Bill Type">
      <button type="button" className="w-full px-4 pt-2 pb-8 text-left active:bg-black/5" onClick={() => navigator.close(entry, "M")}>
        Meter
      </button>
    </SheetFrame>
  );
}

/**
 * For a bill that is saved already a line of text takes the place of the checkbox, so it can't be
 * marked for saving again here. The name and the reminder appear once the box is ticked, and a
 * prepaid bill gets the name alone.
 */
const SaveBill = observer(function SaveBill({ form }: { form: BillForm }) {
  if (form.billAlreadySaved) return <p className="text-sm text-success">✓ Bill Information Already Saved</p>;
  return (
    <div>
      <label className="flex items-center text-sm">
        <AnimatedCheckbox isChecked={form.saveBillInfo} onChanged={form.toggleSaveBill} />
        Save Bill Information
      </label>
      {form.saveBillInfo && (
        <div className="mt-4 flex items-start gap-3">
          <TextField
            className="flex-1"
            label="Reference name"
            hint="Enter reference name"
            value={form.referenceName}
            error={form.isChecked ? form.nameFault : undefined}
            onChanged={form.setReferenceName}
          />
          {!form.isPrepaid && (
            <div className="flex flex-col items-center gap-1 pt-1 text-xs">
              <Switch label="Reminder" isOn={form.hasReminder} onChanged={form.toggleReminder} />
              Reminder
            </div>
          )}
        </div>
      )}
    </div>
  );
});
